#pragma once

#include <array>
#include <memory>
#include <span>
#include <vector>

namespace platform {

class GpuTexture;

// Solid objects for the graphics card. x points to the right, y up, and z away from the eye.

/// A corner of a shape: its position, the direction of the surface, and the texture coordinates.
struct MeshVertex {
  float x = 0, y = 0, z = 0;
  float facingX = 0, facingY = 0, facingZ = 0;
  float u = 0, v = 0;
};

/// A shape made of triangles, whose corners are counter-clockwise when seen from outside. It is uploaded when
/// it is first drawn, and again after the graphics context was lost.
class GpuMesh {
 public:
  explicit GpuMesh(std::vector<MeshVertex> corners);
  ~GpuMesh();
  GpuMesh(const GpuMesh&) = delete;

  const std::vector<MeshVertex>& corners() const { return corners_; }
  float radius() const { return radius_; }  ///< the distance of the farthest corner from the shape's origin

  /// the id of the corners' buffer on the graphics card; used only by code in this folder
  unsigned buffer() const;

 private:
  std::vector<MeshVertex> corners_;
  float radius_ = 0;
  mutable unsigned buffer_ = 0;
  mutable unsigned context_ = 0;
};

using Rgb = std::array<float, 3>;  ///< each from 0 to 1

/// The surface of a mesh.
struct Material {
  Rgb shade{0.5F, 0.5F, 0.5F};  ///< brightness of the side that the light does not reach, from 0 to 1
  Rgb glint{};                  ///< colour of reflected light
  float sharpness = 20;         ///< sharpness of the glint
  Rgb line{};                   ///< colour of the outline
  float lineWidth = 0;          ///< width of the outline in units of the shape; 0 for none
  /// true for a light: it has no dark side, and its colours are added to those behind it
  bool light = false;
};

/// Places a piece in the scene. Each row computes one coordinate of a corner: it has a factor for each of the
/// corner's own coordinates x, y and z, and an offset.
struct MeshInstance {
  std::array<std::array<float, 4>, 3> rows{};
  float strength = 1;  ///< strength of a light
};

/// Solid objects that share a mesh, a texture and a material. Each has its own place.
struct MeshBatch {
  const GpuMesh* mesh = nullptr;
  const GpuTexture* picture = nullptr;
  Material material;
  std::vector<MeshInstance> instances;
};

/// Where solid objects are seen from. `distance` is the viewer's distance from the plane z = 0. `width` and
/// `height` are the size of the visible part of this plane. It fills a picture of `columns` by `rows` pixels.
struct Camera {
  double width = 0;
  double height = 0;
  double distance = 0;
  int columns = 0;
  int rows = 0;
};

/// Draws three-dimensional objects. The background is transparent, and the edges are smooth.
///
/// Smooth edges take much memory for each pixel. To get it for the whole screen would stop the game for a moment.
/// So the picture is drawn in square parts, one after the other in the same memory.
class MeshRenderer {
 public:
  /// The width and height of a part, in pixels. Software is slower with 512 and with 1024.
  static constexpr int PART = 768;

  MeshRenderer();
  ~MeshRenderer();

  /// Returns the objects that may be visible in the part whose first pixel is at `x` and `y`.
  static std::vector<MeshBatch> within(std::span<const MeshBatch> meshes, const Camera& camera, int x, int y);
  /// Draws that part into a texture of its size. Objects that glow (`Material::light`) must be at the end of
  /// the list, or the others would cover them. Does nothing without a graphics context.
  void draw(std::span<const MeshBatch> meshes, const Camera& camera, int x, int y, const GpuTexture& into);

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace platform
