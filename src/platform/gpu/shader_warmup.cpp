/*
 * Queues small drawing steps that differ in target, blending, smoothing and kind of texture, and
 * runs one per call of `next`. The constructor creates the textures and the queue, but drawing
 * waits for the window and the renderer that `next` passes on. The steps hold plain pointers to
 * this object and its pictures, so it must stay in place.
 */
#include "platform/gpu/shader_warmup.h"

#include "platform/gpu/draw_list.h"

namespace platform {

ShaderWarmup::ShaderWarmup() {
  // For software it matters whether a texture has smaller copies, and whether its width and height are powers of two.
  for (auto use : {GpuTexture::Use::PICTURE, GpuTexture::Use::SHEET}) {
    for (auto [width, height] : {std::pair{5, 5}, {8, 8}, {8, 5}, {5, 8}}) {
      pictures_.push_back(std::make_shared<GpuTexture>(width, height, use));
    }
  }
  // The queue runs in this order: 64 steps for the window, 7 for meshes, 64 for a texture, and 4
  // passes.
  addQuads(true);
  addMeshes();
  addQuads(false);
  using Kind = Gpu::Pass::Kind;
  for (auto kind : {Kind::KEEP, Kind::BLUR, Kind::TINT, Kind::UNDERLAY}) {
    const GpuTexture* picture = pictures_.front().get();
    steps_.push_back([kind, picture, this](const Target&, MeshRenderer&) {
      Gpu::ME->shade({.kind = kind, .picture = picture, .shape = picture}, *texture_);
    });
  }
}

void ShaderWarmup::addQuads(bool toWindow) {
  auto add = [&](const DrawMode& mode) {
    steps_.push_back([mode, toWindow, this](const Target& window, MeshRenderer&) {
      DrawList nothing;
      nothing.fill(mode, {});
      Gpu::ME->draw(nothing,
                    toWindow ? window : Target{texture_.get(), texture_->width(), texture_->height()});
    });
  };
  add({.blendMode = BlendMode::MULTIPLY});
  for (auto blendMode : {BlendMode::NORMAL, BlendMode::NONE, BlendMode::ADD}) {
    add({.blendMode = blendMode});
    for (const auto& picture : pictures_) {
      // Trilinear smoothing is left out for the others. So each of these blend modes gets 1 + 4 *
      // 2 + 4 * 3 = 21 steps.
      bool shrinks = picture->use() == GpuTexture::Use::SHEET;
      for (auto smoothing : {Smoothing::NONE, Smoothing::BILINEAR, Smoothing::TRILINEAR}) {
        if (shrinks || smoothing != Smoothing::TRILINEAR) {
          add({.texture = picture.get(), .smoothing = smoothing, .blendMode = blendMode});
        }
      }
    }
  }
}

void ShaderWarmup::addMeshes() {
  auto add = [&](const std::vector<MeshBatch>& meshes) {
    steps_.push_back([meshes, this](const Target&, MeshRenderer& renderer) {
      renderer.draw(meshes, {1, 1, 1, MeshRenderer::PART, MeshRenderer::PART}, 0, 0, *texture_);
    });
  };
  add({});
  for (const auto& picture : pictures_) {
    // meshes are always drawn with smaller copies, and their pictures are as wide as a power of two
    if (picture->use() != GpuTexture::Use::SHEET || picture->width() != 8) continue;
    for (const Material& material : {Material{.light = true}, Material{}, Material{.lineWidth = 1}}) {
      // All three corners of the mesh are at the origin, so the triangle has no area and colours
      // no pixel.
      add({{&mesh_, picture.get(), material, {MeshInstance{}}}});
    }
  }
}

bool ShaderWarmup::next(const Target& window, MeshRenderer& renderer) {
  if (steps_.empty()) return false;
  steps_.front()(window, renderer);
  // The call that runs the last step still returns true, and the one after it returns false.
  steps_.pop_front();
  return true;
}

}  // namespace platform
