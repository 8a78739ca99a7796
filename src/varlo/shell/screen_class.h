#pragma once

#include <string_view>

#include "platform/app/app.h"
#include "varlo/base.h"

namespace varlo {

/// A kind of screen for which pictures are made.
struct ScreenClass {
  std::string_view baseAssetID;
  int baseAssetScale;
  int width;  ///< of the screen that the pictures were drawn for
  int height;

  /// Pixels of the pictures for one unit of the design.
  double offsetScale() const { return width / 768.; }
  double ratio() const { return double(height) / width; }

  /// The one that suits a device best: by its shape and size, then by its height.
  static const ScreenClass& of(const platform::Screen& device) { return of(device, 1, false); }
  /// The same for pictures that are shown at a part of their size: 1 / `reduction`. Where memory is short, a tablet
  /// takes the plainest.
  static const ScreenClass& of(const platform::Screen& device, double reduction, bool shortOfMemory);
  /// Null when there is no such class.
  static const ScreenClass* find(std::string_view baseAssetID, int baseAssetScale);
};

/// How the stage lies on a device: as wide as the design, as high as the pictures' own screen, and stretched to
/// the device's.
struct LogicalStage {
  int width;
  int height;
  Point scaleFactor;  ///< pixels of the device for one unit

  static LogicalStage of(const ScreenClass& pictures, const platform::Screen& device);
};

}  // namespace varlo
