/*
 * Renders the flying groups in square parts, each with its own texture, and lays these out as
 * images for a `Painter`. `paint` keeps the parts from frame to frame, and the picture is dropped
 * with the last group.
 */
#include "platform/scene3d/scene3d.h"

#include "platform/core/loop.h"
#include "platform/scene/leaves.h"
#include "platform/texture/texture.h"

namespace platform {

void Scene3D::addChild(Ref<ParticleGroup> group) { children_.push_back(std::move(group)); }

void Scene3D::removeChild(const Ref<ParticleGroup>& group) {
  // A group may be removed by a listener to its own event. So keep it alive until the end of the frame.
  Loop::ME->bury(group);
  std::erase(children_, group);
  if (children_.empty()) picture_ = nullptr;
}

const Painter& Scene3D::paint(const PixelRect& area, Point stageSize) {
  constexpr int SIZE = MeshRenderer::PART;
  std::vector<MeshBatch> meshes;
  for (bool lights : {false, true}) {
    for (const auto& child : children_) child->show(meshes, lights);
  }
  // The place of each part includes the corner of the area, so another area needs a new picture.
  if (!picture_ || picture_->area != area) {
    picture_ = std::make_unique<Picture>();
    picture_->area = area;
  }
  Camera camera{stageSize.x, stageSize.y, EYE, area.width, area.height};
  for (int y = 0; y < area.height; y += SIZE) {
    for (int x = 0; x < area.width; x += SIZE) {
      auto here = MeshRenderer::within(meshes, camera, x, y);
      auto& part = picture_->parts[{x, y}];
      // A part with nothing in it is hidden, not removed. Its old content does not show, and its
      // texture can be used again.
      if (part) part->visible(!here.empty());
      if (here.empty()) continue;
      if (!part) {
        part = std::make_shared<Image>(RenderTexture::create("solids", SIZE, SIZE));
        part->x(area.x + x);
        part->y(area.y + y);
        picture_->whole.addChild(part);
      }
      renderer_.draw(here, camera, x, y, *part->texture()->gpu());
    }
  }
  picture_->painter.paint(picture_->whole, {}, area);
  return picture_->painter;
}

}  // namespace platform
