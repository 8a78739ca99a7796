#pragma once

#include "platform/core/one.h"
#include "platform/gpu/solids.h"
#include "platform/scene/painter.h"
#include "platform/scene3d/particle_group.h"

namespace platform {

struct Target;

/// The solid objects over the 2D picture. The origin is the middle of the stage, with x to the right, y up,
/// and z away from the viewer. At z = 0 the units are those of the 2D stage.
class Scene3D : public Object {
 public:
  static inline One<Scene3D> ME;

  void addChild(Ref<ParticleGroup> group);
  void removeChild(const Ref<ParticleGroup>& group);
  int numChildren() const { return static_cast<int>(children_.size()); }

  /// Draws the scene into an area of the target. `area` is in pixels, and `stageSize` is the size of the 2D
  /// stage.
  void draw(const Target& target, const PixelRect& area, Point stageSize);

 private:
  static constexpr double EYE = 880;  ///< distance of the viewer's eye from the screen, in units of the stage

  std::vector<Ref<ParticleGroup>> children_;
  SolidPicture picture_;
};

}  // namespace platform
