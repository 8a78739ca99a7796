#pragma once

#include <vector>

struct wl_compositor;
struct wl_display;
struct wl_registry;
struct wl_resource;
struct wl_surface;

/// A Wayland desktop with one empty window, as far as `WaylandVisibility` speaks with it.
class WaylandDesk {
 public:
  WaylandDesk();
  ~WaylandDesk();
  WaylandDesk(const WaylandDesk&) = delete;

  wl_display& display() { return *client_; }
  wl_surface& surface() { return *surface_; }
  /// Lets the desktop do what it was asked for. While the window is minimised, that is all but showing its frames.
  void work(bool showsWindow);

 private:
  wl_display* server_;
  wl_display* client_;
  wl_registry* registry_;
  wl_compositor* compositor_;
  wl_surface* surface_;
  std::vector<wl_resource*> frames_;  ///< those that are not shown yet
};
