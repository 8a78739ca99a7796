/*
 * Runs a small Wayland server and its client in one thread, joined by a socket pair. The address
 * of the frame list travels from the global to the compositor and on to each surface, so a request
 * for a frame ends up in `frames_`. Nothing moves between the two sides until `work` is called.
 */
#include "support/wayland_desk.h"

#include <cstdint>
#include <cstdlib>
#include <utility>

#include <sys/socket.h>
#include <wayland-client.h>
#include <wayland-server.h>

namespace {

/// Each object of the desktop holds the list of frames as its data.
void answerFrames(wl_client* client, wl_resource* surface, std::uint32_t id) {
  auto* frames = static_cast<std::vector<wl_resource*>*>(wl_resource_get_user_data(surface));
  // The callback is not answered here. It waits in the list until `work` shows the window.
  frames->push_back(wl_resource_create(client, &wl_callback_interface, 1, id));
}

void createSurface(wl_client* client, wl_resource* compositor, std::uint32_t id) {
  static constexpr struct wl_surface_interface SURFACE { .frame = answerFrames };
  wl_resource_set_implementation(wl_resource_create(client, &wl_surface_interface, 1, id), &SURFACE,
                                 wl_resource_get_user_data(compositor), nullptr);
}

void bind(wl_client* client, void* frames, std::uint32_t, std::uint32_t id) {
  static constexpr struct wl_compositor_interface COMPOSITOR { .create_surface = createSurface };
  wl_resource_set_implementation(wl_resource_create(client, &wl_compositor_interface, 1, id), &COMPOSITOR,
                                 frames, nullptr);
}

}  // namespace

WaylandDesk::WaylandDesk() : server_(wl_display_create()) {
  int ends[2];
  if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) std::abort();
  wl_client_create(server_, ends[0]);
  client_ = wl_display_connect_to_fd(ends[1]);
  wl_global_create(server_, &wl_compositor_interface, 1, &frames_, bind);
  registry_ = wl_display_get_registry(client_);
  // The first global of a fresh server has the name 1, so the client can bind it without waiting
  // for the registry's events.
  constexpr int FIRST_GLOBAL = 1;
  compositor_ =
      static_cast<wl_compositor*>(wl_registry_bind(registry_, FIRST_GLOBAL, &wl_compositor_interface, 1));
  surface_ = wl_compositor_create_surface(compositor_);
}

// The client's objects go before its connection, and the server's clients before the server.
WaylandDesk::~WaylandDesk() {
  wl_surface_destroy(surface_);
  wl_compositor_destroy(compositor_);
  wl_registry_destroy(registry_);
  wl_display_disconnect(client_);
  wl_display_destroy_clients(server_);
  wl_display_destroy(server_);
}

void WaylandDesk::work(bool showsWindow) {
  wl_display_flush(client_);
  wl_event_loop_dispatch(wl_display_get_event_loop(server_), 0);
  if (showsWindow) {
    // The list is emptied first, so each callback is answered and destroyed once.
    for (wl_resource* frame : std::exchange(frames_, {})) {
      wl_callback_send_done(frame, 0);
      wl_resource_destroy(frame);
    }
  }
  wl_display_flush_clients(server_);
  // If events are already queued, `wl_display_prepare_read` fails and nothing is read. The next
  // line handles them in both cases.
  if (wl_display_prepare_read(client_) == 0) wl_display_read_events(client_);
  wl_display_dispatch_pending(client_);
}
