#pragma once

#include <map>
#include <memory>
#include <utility>

#include "platform/core/singleton.h"
#include "platform/gpu/mesh_renderer.h"
#include "platform/scene/container.h"
#include "platform/scene/painter.h"
#include "platform/scene3d/particle_group.h"

namespace platform {

class Image;

/// The solid objects over the 2D picture. The origin is the middle of the stage, with x to the right, y up,
/// and z away from the viewer. At z = 0 the units are those of the 2D stage.
class Scene3D : public Object {
 public:
  static inline Singleton<Scene3D> ME;

  void addChild(Ref<ParticleGroup> group);
  void removeChild(const Ref<ParticleGroup>& group);
  int numChildren() const { return static_cast<int>(children_.size()); }

  /// Draws the scene, and returns what shows it in an area of the window. `area` is in pixels, and `stageSize` is
  /// the size of the 2D stage.
  const Painter& paint(const PixelRect& area, Point stageSize);
  /// What draws the scene.
  MeshRenderer& renderer() { return renderer_; }

 private:
  static constexpr double EYE = 880;  ///< distance of the viewer's eye from the screen, in units of the stage

  std::vector<Ref<ParticleGroup>> children_;
  MeshRenderer renderer_;
  /// What the window shows while something flies. It is made in parts, where there is something to see.
  struct Picture {
    PixelRect area;
    std::map<std::pair<int, int>, Ref<Image>> parts;  ///< by their places in the picture
    Container whole;
    Painter painter;
  };
  std::unique_ptr<Picture> picture_;
};

}  // namespace platform
