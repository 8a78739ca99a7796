/*
 * Chooses the set of pictures for a device and computes the stage they are laid out on.
 * `ScreenClass::of` picks a group by shape and diagonal, then the entry in it with the nearest
 * height, while `find` looks an entry up by its name and scale. Both hand out entries of the
 * constant tables below, so callers own nothing and the results stay valid. `LogicalStage::of`
 * combines the chosen entry with the device.
 */
#include "varlo/shell/screen_class.h"

#include <cmath>
#include <span>

#include "mob/context.h"

namespace varlo {

namespace {

constexpr double TABLET_SIZE = 7.8;  ///< diagonal in inches
constexpr double LONG_RATIO = 1.6;

// sorted by height
constexpr ScreenClass TABLETS[] = {{"M1", 1, 768, 1024}, {"M1", 2, 1536, 2048}, {"M1", 3, 2048, 2732}};
constexpr ScreenClass PHONES[] = {{"M2", 1, 320, 480}, {"M2", 2, 640, 960}};
constexpr ScreenClass LONG_SCREENS[] = {{"M3", 1, 640, 1136}, {"M3", 2, 750, 1334}, {"M3", 3, 1080, 1920}};

}  // namespace

std::string ScreenClass::id() const { return MobContext::idOf(baseAssetID, baseAssetScale); }

const ScreenClass& ScreenClass::of(const platform::Screen& device, double reduction, bool shortOfMemory) {
  double inches = std::hypot(device.width, device.height) / device.dpi;
  // Shape is tested before size, so a large screen of 1080 x 1920 (1.78) counts as long and never
  // as a tablet, whereas 768 x 1024 (1.33) goes on to the diagonal. The height must be the longer
  // side: turned around, 1920 x 1080 gives 0.56.
  bool isLong = double(device.height) / device.width >= LONG_RATIO;
  std::span<const ScreenClass> group = isLong                  ? std::span<const ScreenClass>(LONG_SCREENS)
                                       : inches >= TABLET_SIZE ? std::span<const ScreenClass>(TABLETS)
                                                               : std::span<const ScreenClass>(PHONES);
  if (shortOfMemory && group.data() == TABLETS) return TABLETS[0];
  auto distance = [&](const ScreenClass& one) {
    // For a phone 960 high, reduction 1 gives the distances 480 and 0, so scale 2 wins; reduction
    // 2 gives 0 and 960, so scale 1 wins.
    return int(std::abs(device.height - one.height * reduction));
  };
  const ScreenClass* nearest = &group.front();
  for (const auto& one : group) {  // of two classes that fit the device equally well, use the larger one
    if (distance(one) <= distance(*nearest)) nearest = &one;
  }
  return *nearest;
}

const ScreenClass* ScreenClass::find(std::string_view baseAssetID, int baseAssetScale) {
  for (auto group : {std::span<const ScreenClass>(TABLETS), {PHONES}, {LONG_SCREENS}}) {
    for (const auto& one : group) {
      if (one.baseAssetID == baseAssetID && one.baseAssetScale == baseAssetScale) return &one;
    }
  }
  return nullptr;
}

LogicalStage LogicalStage::of(const ScreenClass& pictures, const platform::Screen& device) {
  constexpr int WIDTH = 768;
  // The height is cut to a whole number, the scale factor is not: 640 x 1136 gives 1363 units, but
  // the factor divides by 1363.2.
  return {WIDTH,
          WIDTH * pictures.height / pictures.width,
          {device.width / double(WIDTH), device.height / (WIDTH * pictures.ratio())}};
}

}  // namespace varlo
