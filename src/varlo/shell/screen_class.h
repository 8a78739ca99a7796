#pragma once

#include <string_view>

#include "platform/app/app.h"
#include "varlo/base.h"

namespace varlo {

/// A kind of screen that pictures are made for.
struct ScreenClass {
  std::string_view baseAssetID;
  int baseAssetScale;
  int width;  ///< width of the screen that the pictures are made for
  int height;

  /// The pictures' pixels for one unit of the design.
  double offsetScale() const { return width / 768.; }
  double ratio() const { return double(height) / width; }

  /// The best class for a device, by shape, size and height.
  static const ScreenClass& of(const platform::Screen& device) { return of(device, 1, false); }
  /// The best class when pictures are shown at 1 / `reduction` of their size. With little memory, tablets use
  /// the smallest pictures.
  static const ScreenClass& of(const platform::Screen& device, double reduction, bool shortOfMemory);
  /// The class with these values, or null.
  static const ScreenClass* find(std::string_view baseAssetID, int baseAssetScale);
};

/// The size of the stage, in units of the design. The stage has the shape of the screen that the pictures are
/// made for, and is stretched to fill the device's screen.
struct LogicalStage {
  int width;
  int height;
  Point scaleFactor;  ///< the device's pixels for one unit of the design

  static LogicalStage of(const ScreenClass& pictures, const platform::Screen& device);
};

}  // namespace varlo
