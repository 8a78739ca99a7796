#pragma once

#include <cstdint>
#include <span>

#include "platform/gpu/damage.h"
#include "platform/gpu/gpu.h"
#include "platform/scene/leaves.h"
#include "platform/scene/painter.h"

namespace platform {

/// The picture below flying 3D objects, for software that draws in place of a graphics card. While something flies,
/// most of the window changes in each frame, but little of what lies below. So that is kept in a texture, and drawn
/// anew only where it has changed.
class Backdrop {
 public:
  explicit Backdrop(const Target& window);
  bool fits(const Target& window) const;
  /// Draws the layers where they are damaged, and returns what shows all of them.
  const Painter& update(std::span<const Painter* const> layers, std::uint32_t background,
                        const Damage& damage);

 private:
  Target target_;
  Image picture_;
  Painter painter_;
};

}  // namespace platform
