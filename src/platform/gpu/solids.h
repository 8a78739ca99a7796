#pragma once

#include <array>
#include <memory>
#include <span>
#include <vector>

namespace platform {

class GpuTexture;

// Solid things as the card draws them. x runs to the right, y up, z away from the eye.

/// One corner of a shape: its place, the way the surface looks there, and its place on the picture.
struct SolidCorner {
  float x = 0, y = 0, z = 0;
  float facingX = 0, facingY = 0, facingZ = 0;
  float u = 0, v = 0;
};

/// Triangles, three corners each, counter-clockwise as the eye sees their outside. They go to the card when they
/// are first drawn, and again after a loss of its context.
class GpuMesh {
 public:
  explicit GpuMesh(std::vector<SolidCorner> corners) : corners_(std::move(corners)) {}
  ~GpuMesh();
  GpuMesh(const GpuMesh&) = delete;

  const std::vector<SolidCorner>& corners() const { return corners_; }

  unsigned buffer() const;  ///< for the card's own code

 private:
  std::vector<SolidCorner> corners_;
  mutable unsigned buffer_ = 0;
  mutable unsigned context_ = 0;
};

using Rgb = std::array<float, 3>;  ///< each from 0 to 1

/// How the surface of a solid looks.
struct SolidLook {
  Rgb shade{0.5F, 0.5F, 0.5F};  ///< what remains of the picture on the side away from the light
  Rgb glint{};                  ///< the light that it throws back
  float sharpness = 20;         ///< of the glint
  Rgb line{};                   ///< the colour of the line around it
  float lineWidth = 0;          ///< in units of the shape; 0 is no line
  bool light = false;           ///< a light: it has no sides and is added to what lies behind it
};

/// Where one piece of a shape stands. Each row gives a coordinate: three factors and a distance.
struct SolidPlace {
  std::array<std::array<float, 4>, 3> rows{};
  float strength = 1;  ///< of a light
};

/// Many pieces of one shape.
struct Solids {
  const GpuMesh* mesh = nullptr;
  const GpuTexture* picture = nullptr;
  SolidLook look;
  std::vector<SolidPlace> places;
};

/// The eye looks at the middle of a plane of the given size, from the given distance.
struct Eye {
  double width = 0;
  double height = 0;
  double distance = 0;
};

/// A picture of solids, with smooth edges and nothing behind them.
class SolidPicture {
 public:
  SolidPicture();
  ~SolidPicture();

  /// Draws anew; the size is in pixels. Null while there is no context. Lights belong at the end of the list.
  const GpuTexture* draw(std::span<const Solids> solids, const Eye& eye, int width, int height);
  /// Gives the memory of the picture back until the next drawing.
  void rest();

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace platform
