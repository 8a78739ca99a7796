#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/core/one.h"
#include "platform/scene/painter.h"

namespace platform {

class DrawList;
class GpuTexture;

/// What is drawn onto: the window, or a texture made for it.
struct Target {
  const GpuTexture* texture = nullptr;  ///< null is the window
  int width = 0;
  int height = 0;
};

/// The graphics card. It works between the creation of a context and its loss; outside, drawing does nothing.
class Gpu : public Object {
 public:
  static inline One<Gpu> ME;
  Gpu();
  ~Gpu() override;

  /// A context is there and current: textures come back.
  void contextCreated();
  void contextLost();
  bool ready() const { return state_ != nullptr; }
  /// How often a context was created: what was drawn into pictures before is lost.
  unsigned contexts() const { return contexts_; }

  std::string driver() const;
  std::string version() const;
  int largestTexture() const;

  void clear(const Target& target, std::uint32_t color);
  void draw(const DrawList& list, const Target& target);

  /// Shades one picture into another of the same size. What a pass does not need stays as it is here.
  struct Pass {
    enum class Kind : std::uint8_t { BLUR, TINT, UNDERLAY, KEEP };
    Kind kind = Kind::BLUR;
    const GpuTexture* picture = nullptr;
    const GpuTexture* shape = nullptr;  ///< underlay: whose alpha lies in the colour below the picture
    double x = 0, y = 0;                ///< blur: the reach in pixels; underlay: how far it is moved
    double amount = 0;                  ///< brightness, or the strength of an underlay
    std::uint32_t color = 0;            ///< made by `tint`
  };
  void shade(const Pass& pass, const GpuTexture& into);

  /// The pixels of an area, red first, top row first, alpha multiplied in.
  std::vector<std::uint8_t> read(const Target& target, const PixelRect& area) const;

 private:
  struct State;
  std::unique_ptr<State> state_;
  unsigned contexts_ = 0;
};

}  // namespace platform
