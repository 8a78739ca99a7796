#pragma once

#include <memory>

#include "platform/app/app.h"
#include "platform/gpu/gpu.h"
#include "platform/scene/layer.h"

struct SDL_Cursor;
struct SDL_Window;

namespace platform {

/// The window in which the phone's screen is shown, scaled to fit and centred. Only this class knows its
/// size.
class Window : public Surface {
 public:
  /// What the next one opens with.
  static inline App::Start start;
  /// Throws when there can be no window or no graphics in it.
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
  std::int64_t totalGpuMemory() const override { return 0; }
  void loseContext() override;
  void restoreContext() override;

  /// Draws what lies above everything else, just before each picture is shown.
  Callback<> drawAbove;
  /// What the window shows may be lost: the next frame is drawn, also when nothing in it is new.
  void outdate() { last_ = {}; }
  /// What the frame that is about to be shown takes.
  int drawCalls() const;
  /// Whether something was shown since the last call.
  bool wasPresented() { return std::exchange(presented_, false); }
  /// How often the display shows a new picture; 0 when it does not say.
  double refreshRate() const;
  /// From the window's own coordinates to the screen's pixels.
  Point toScreen(Point inWindow) const;
  Rectangle toWindow(const Rectangle& onScreen) const;
  /// The pointer over something that can be pressed.
  void showHand(bool on);

 private:
  void makeContext();
  /// Pixels of the window for one of the screen, and where the screen's corner lies.
  Matrix frame() const;
  /// Where a part of the screen lies in the window, in whole pixels.
  PixelRect pixels(const Rectangle& onScreen) const;
  Target target() const;
  void drawGathered();

  /// Two frames look the same when this is the same and no layer differs.
  struct Frame {
    std::vector<const Painter*> layers;
    std::uint32_t color = 0;
    int width = 0;
    int height = 0;
    unsigned pictures = 0;  ///< how often any picture on the card had changed
    bool operator==(const Frame&) const = default;
  };
  Screen screen_;
  SDL_Window* window_ = nullptr;
  void* context_ = nullptr;
  SDL_Cursor* hand_ = nullptr;
  bool showsHand_ = false;
  bool presented_ = false;
  Frame next_;           ///< gathers until it is presented, so that nothing is drawn when nothing is new
  Frame last_;           ///< what the window shows
  bool cleared_ = true;  ///< drawing the next one has begun
};

}  // namespace platform
