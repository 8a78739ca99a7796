#include "platform/app/wayland_visibility.h"

#include <wayland-client.h>

#include "platform/core/clock.h"

namespace platform {

namespace {

/// In this time, in seconds, a desktop shows a frame, unless the computer is busy.
constexpr double TIME_TO_SHOW = 0.12;
/// A desktop that has answered so many requests (`wl_display_sync`), one after the other, since it got the frame,
/// had the time to show it as well. The clock alone does not tell that: a busy desktop may be late by seconds,
/// with windows that can be seen.
constexpr int ENOUGH = 4;

}  // namespace

void WaylandVisibility::Forget::operator()(wl_callback* answer) const { wl_callback_destroy(answer); }

void WaylandVisibility::await(Answer& answer, wl_callback* asked) {
  static constexpr wl_callback_listener LISTENER{
      [](void* awaited, wl_callback*, std::uint32_t) { static_cast<Answer*>(awaited)->reset(); }};
  answer.reset(asked);
  wl_callback_add_listener(asked, &LISTENER, &answer);
}

void WaylandVisibility::expectFrame() {
  if (frame_) return;
  await(frame_, wl_surface_frame(&surface_));
  questions_ = 0;
  askedAt_ = DeviceClock::ME->steadySeconds();
}

bool WaylandVisibility::idle() const { return !frame_ && DeviceClock::ME->steadySeconds() - askedAt_ > 1; }

bool WaylandVisibility::withheld() {
  double now = DeviceClock::ME->steadySeconds();
  if (!frame_ || question_ || now - askedAt_ < TIME_TO_SHOW) return false;
  if (questions_ == ENOUGH) return true;
  await(question_, wl_display_sync(&display_));
  ++questions_;
  askedAt_ = now;
  return false;
}

}  // namespace platform
