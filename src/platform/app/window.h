#pragma once

#include <memory>
#include <optional>
#include <span>

#include "platform/app/app.h"
#include "platform/app/backdrop.h"
#include "platform/app/wayland_visibility.h"
#include "platform/gpu/damage.h"
#include "platform/gpu/gpu.h"
#include "platform/gpu/shader_warmup.h"
#include "platform/scene/layer.h"

struct SDL_Cursor;
struct SDL_Window;

namespace platform {

/// The window in which the phone's screen is shown, scaled to fit and centred. Only this class knows the
/// window's size.
class Window : public Surface {
 public:
  /// The options with which the next window opens.
  static inline App::Start start;
  /// The screen to simulate on this computer's display, so that pictures are as sharp as the window.
  static Screen screenForDisplay();
  /// Opens the window. Throws when there can be no window or no graphics in it.
  Window();
  ~Window() override;

  void request() override;
  void clear(std::uint32_t color = 0) override;
  void draw(Painter& painter, Stage& stage, const Rectangle& viewPort) override;
  void draw(Scene3D& scene, const Stage& stage, const Rectangle& viewPort) override;
  void present() override;
  Ref<Bitmap> capture() override;
  std::string driverInfo() const override;
  std::string profile() const override;
  void loseContext() override;
  void restoreContext() override;

  /// Called just before each frame is shown, to draw what lies above everything else.
  Callback<> drawAbove;
  /// Makes sure that the next frame is drawn, even when nothing in it is new. Call this when the window may
  /// have lost its content.
  void outdate() { last_ = {}; }
  /// The number of draw calls for the frame that is about to be shown.
  int drawCalls() const;
  /// Whether `present` was called since the last call of this function.
  bool wasPresented() { return std::exchange(presented_, false); }
  /// How many pictures a second the display shows; 0 when this is unknown.
  double refreshRate() const;
  /// Converts a position in the window, such as the mouse's, to pixels of the simulated phone's screen.
  Point toScreen(Point inWindow) const;
  Rectangle toWindow(const Rectangle& onScreen) const;
  /// Call this in every turn. When a Wayland desktop stops or begins to show the window, this sends the event that
  /// other desktops send.
  void watch();
  /// Uses this watch from now on; null where the system tells by itself when the window is minimised.
  void watchWith(std::unique_ptr<WaylandVisibility> visibility) { visibility_ = std::move(visibility); }
  /// Whether it is time for another frame. False when the player does not use the window, and has not yet seen the
  /// last one.
  bool wantsFrame() const { return hasFocus_ || !visibility_ || !visibility_->late(); }
  /// Shows the window again if it is minimised, and brings it to the front.
  void toFront();
  /// Shows a hand as the mouse pointer, for things that can be pressed.
  void showHand(bool on);

 private:
  void makeContext();
  /// Converts points of the simulated phone's screen to pixels of the window.
  Matrix frame() const;
  /// Returns where a part of the simulated phone's screen lies in the window, in whole pixels.
  PixelRect pixels(const Rectangle& onScreen) const;
  Target target() const;
  bool keepsPicture() const;
  Damage damage(std::span<const Painter* const> layers) const;
  void drawGathered(const Damage& damage);
  void warmUp();
  void useBackdrop();

  /// The values that describe a frame. If they are the same as for the last frame, the new frame differs from
  /// it only where the layers do.
  struct Frame {
    std::vector<const Painter*> layers;
    std::size_t belowSolids = 0;  ///< how many of the layers lie below 3D objects; 0 when nothing flies
    std::uint32_t color = 0;
    Target target;
    bool operator==(const Frame&) const = default;
  };
  Screen screen_;
  SDL_Window* window_ = nullptr;
  void* context_ = nullptr;
  SDL_Cursor* hand_ = nullptr;
  bool showsHand_ = false;
  bool presented_ = false;
  std::unique_ptr<WaylandVisibility> visibility_;
  bool hasFocus_ = false;  ///< these two are known only with `visibility_`
  bool hidden_ = false;
  Frame next_;  ///< the frame that is being put together; it is drawn only where it differs from the last one
  Frame last_;  ///< what the window shows
  Target target_;            ///< the window as it was in the last frame
  std::uint64_t shown_ = 0;  ///< the value of `GpuTexture::changes` when `last_` was drawn
  std::optional<Backdrop> backdrop_;
  std::optional<ShaderWarmup> warmup_;
  bool showsSomething_ = false;  ///< the first picture must not wait for a warm-up
  bool keepsPicture_ = false;
  /// False if the window must be cleared before the next drawing.
  bool cleared_ = true;
};

}  // namespace platform
