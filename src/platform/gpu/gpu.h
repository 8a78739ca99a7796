#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/core/singleton.h"
#include "platform/scene/painter.h"

namespace platform {

class DrawList;
class GpuTexture;

/// Where to draw: the window, or a texture.
struct Target {
  const GpuTexture* texture = nullptr;  ///< null for the window
  int width = 0;
  int height = 0;
  bool operator==(const Target&) const = default;
};

/// The graphics card. Without a graphics context, drawing does nothing.
class Gpu : public Object {
 public:
  static inline Singleton<Gpu> ME;
  Gpu();
  ~Gpu() override;

  /// Call this when there is a new graphics context. Restores all textures.
  void contextCreated();
  void contextLost();
  bool ready() const { return state_ != nullptr; }
  /// How many graphics contexts have been created. With each new one, everything that was drawn into textures
  /// is lost.
  unsigned contexts() const { return contexts_; }

  std::string driver() const;
  /// Whether a program draws in place of a graphics card.
  bool isSoftware() const;
  std::string version() const;
  int largestTexture() const;

  /// Lets the driver begin a frame of the window. It takes the window's present size for it.
  void beginFrame();
  void clear(const Target& target, std::uint32_t color);
  void draw(const DrawList& list, const Target& target);

  /// The options of `shade`, which draws one texture into another of the same size with an effect. Each
  /// effect uses only some of them. The others keep their default values.
  struct Pass {
    enum class Kind : std::uint8_t { BLUR, TINT, UNDERLAY, KEEP };
    Kind kind = Kind::BLUR;
    const GpuTexture* picture = nullptr;
    /// Only for `UNDERLAY`, which makes a glow or a shadow: the shape of this texture is drawn in `color`,
    /// below `picture`.
    const GpuTexture* shape = nullptr;
    double x = 0, y = 0;      ///< for a blur: its size in pixels; for a glow or a shadow: its offset
    double amount = 0;        ///< for a tint: the change of brightness; for a glow or a shadow: its strength
    std::uint32_t color = 0;  ///< made by `tint`
  };
  void shade(const Pass& pass, const GpuTexture& into);

  /// Reads the pixels of an area: red first, top row first, with premultiplied alpha.
  std::vector<std::uint8_t> read(const Target& target, const PixelRect& area) const;

 private:
  struct State;
  std::unique_ptr<State> state_;
  unsigned contexts_ = 0;
};

}  // namespace platform
