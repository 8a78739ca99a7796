#pragma once

#include "platform/core/one.h"
#include "platform/gpu/solids.h"
#include "platform/scene/painter.h"
#include "platform/scene3d/particle_group.h"

namespace platform {

struct Target;

/// The solid things that are seen over the 2D picture. In the plane of the picture one unit is one unit of the
/// 2D stage, counted from its middle: x to the right, y up. z leads away from the eye.
class Scene3D : public Object {
 public:
  static inline One<Scene3D> ME;

  void addChild(Ref<ParticleGroup> group);
  void removeChild(const Ref<ParticleGroup>& group);
  int numChildren() const { return static_cast<int>(children_.size()); }

  /// Draws over an area of the target, in its pixels. The size is that of the 2D stage.
  void draw(const Target& target, const PixelRect& area, Point stageSize);

 private:
  static constexpr double EYE = 880;  ///< its distance from the picture

  std::vector<Ref<ParticleGroup>> children_;
  SolidPicture picture_;
};

}  // namespace platform
