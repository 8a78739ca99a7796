#include "platform/scene3d/scene3d.h"

#include "platform/core/loop.h"
#include "platform/gpu/draw_list.h"
#include "platform/gpu/gpu.h"

namespace platform {

void Scene3D::addChild(Ref<ParticleGroup> group) { children_.push_back(std::move(group)); }

void Scene3D::removeChild(const Ref<ParticleGroup>& group) {
  // A group may be removed by a listener to its own event. So keep it alive until the end of the frame.
  Loop::ME->bury(group);
  std::erase(children_, group);
  if (children_.empty()) picture_.rest();
}

void Scene3D::draw(const Target& target, const PixelRect& area, Point stageSize) {
  std::vector<Solids> solids;
  for (bool lights : {false, true}) {
    for (const auto& child : children_) child->show(solids, lights);
  }
  const GpuTexture* picture = picture_.draw(solids, {stageSize.x, stageSize.y, EYE}, area.width, area.height);
  if (!picture) return;
  DrawList list;
  list.fill({.texture = picture, .smoothing = Smoothing::BILINEAR, .clip = area}, area);
  Gpu::ME->draw(list, target);
}

}  // namespace platform
