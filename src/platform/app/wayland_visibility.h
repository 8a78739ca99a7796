#pragma once

#include <memory>

struct wl_callback;
struct wl_display;
struct wl_surface;

namespace platform {

/// Finds out whether a Wayland desktop shows the window. No event tells there that the window was minimised. But
/// the desktop answers when it has shown a frame, and it shows none of a window that nobody can see.
class WaylandVisibility {
 public:
  WaylandVisibility(wl_display& display, wl_surface& surface) : display_(display), surface_(surface) {}
  WaylandVisibility(const WaylandVisibility&) = delete;  // the answers come to its address

  /// Call this before each frame is handed to the desktop.
  void expectFrame();
  /// Whether there was no frame for a second, because the picture stands still. The desktop has nothing to answer
  /// then, so hand it one all the same.
  bool idle() const;
  /// Whether the desktop keeps the last frame back, although it is awake: it has answered several questions since
  /// then. This also asks them, so call it in every turn.
  bool withheld();
  /// Whether the last frame should have been shown by now. On a busy computer, that may happen to any window.
  bool late() const { return frame_ && questions_ > 0; }

 private:
  struct Forget {
    void operator()(wl_callback* answer) const;
  };
  using Answer = std::unique_ptr<wl_callback, Forget>;  ///< null when it has come
  static void await(Answer& answer, wl_callback* asked);

  wl_display& display_;
  wl_surface& surface_;
  Answer frame_;
  Answer question_;
  int questions_ = 0;  ///< how many were asked since the frame was handed over
  double askedAt_ = 0;
};

}  // namespace platform
