#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <vector>

#include "platform/gpu/gpu.h"
#include "platform/gpu/gpu_texture.h"
#include "platform/gpu/mesh_renderer.h"

namespace platform {

/// Draws nothing in every way that pictures will be drawn.
///
/// The driver translates a program when something is first drawn with it. Software that draws in place of a graphics
/// card does so anew for each combination of blending, smoothing, target and kind of texture. On a new computer that
/// takes it up to 60 ms each, and a new screen may need several. So let them come one by one, before a player waits
/// for that screen.
class ShaderWarmup {
 public:
  ShaderWarmup();
  ShaderWarmup(const ShaderWarmup&) = delete;
  /// Call this once a turn, until it returns false.
  bool next(const Target& window, MeshRenderer& renderer);

 private:
  void addQuads(bool toWindow);
  void addMeshes();

  std::vector<std::shared_ptr<GpuTexture>> pictures_;
  std::shared_ptr<GpuTexture> texture_ = std::make_shared<GpuTexture>(8, 8, GpuTexture::Use::TARGET);
  GpuMesh mesh_{std::vector<MeshVertex>(3)};
  std::deque<std::function<void(const Target& window, MeshRenderer& renderer)>> steps_;
};

}  // namespace platform
