#pragma once

#include <string>
#include <string_view>

#include "platform/app/app.h"
#include "varlo/base.h"

namespace varlo {

/// A size of device screens. The app has a set of pictures for each of these sizes.
struct ScreenClass {
  std::string_view baseAssetID;
  int baseAssetScale;
  int width;  ///< width of the screen that the pictures are made for
  int height;

  /// Returns how many pixels the pictures have for one unit of the design. The design is 768 units wide.
  double offsetScale() const { return width / 768.; }
  double ratio() const { return double(height) / width; }
  /// The name in paths to pictures, such as "m1x2".
  std::string id() const;

  /// Returns the `ScreenClass` whose size is nearest to that of the device's screen.
  static const ScreenClass& of(const platform::Screen& device) { return of(device, 1, false); }
  /// Returns the `ScreenClass` whose size is nearest to that of the device's screen. A `reduction` above 1
  /// leads to smaller pictures. With `shortOfMemory`, tablets get the smallest ones.
  static const ScreenClass& of(const platform::Screen& device, double reduction, bool shortOfMemory);
  /// Returns the screen size for a kind of device ("M1" is a tablet) and the scale of its pictures. Null when
  /// there is none.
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
