#include "platform/app/window.h"

#include <algorithm>
#include <cmath>

#include <SDL.h>
#include <SDL_syswm.h>

#include "platform/core/loop.h"
#include "platform/files/file.h"
#include "platform/gpu/gpu_texture.h"
#include "platform/scene3d/scene3d.h"
#include "platform/texture/bitmap.h"

namespace platform {

namespace {

[[noreturn]] void fail(const char* what) { throw Error(std::string(what) + ": " + SDL_GetError()); }

/// Without a display, SDL draws into memory and calls it a success. The game would then play where nobody sees
/// it. That is right only when somebody asked for it.
void openDisplay() {
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) fail("there is no display");
  const char* driver = SDL_GetCurrentVideoDriver();
  if (!SDL_GetHint(SDL_HINT_VIDEODRIVER) && driver && std::string_view(driver) == "offscreen") {
    throw Error("there is no display");
  }
}

/// Where the window opens: in the middle of what panels leave free, and as large as it can be seen whole.
SDL_Rect placeFor(const App::Start& start) {
  SDL_Rect room{};
  const Screen& screen = start.screen;
  if (start.headless || SDL_GetDisplayUsableBounds(0, &room) != 0) return {0, 0, screen.width, screen.height};
  constexpr int EDGES = 48, PANEL = 48;
  room.h -= EDGES;  // the window's own, with its title
  // Wayland desktops do not tell where their panels are. They also choose the window's place themselves.
  if (SDL_GetCurrentVideoDriver() == std::string_view("wayland")) room.h -= PANEL;
  double scale =
      std::min(static_cast<double>(room.w) / screen.width, static_cast<double>(room.h) / screen.height);
  int width = static_cast<int>(screen.width * scale), height = static_cast<int>(screen.height * scale);
  return {room.x + (room.w - width) / 2, room.y + (room.h - height) / 2, width, height};
}

/// How many pixels wide a point is. SDL gives the window's size and the places of clicks in points, and on
/// fine displays a point is wider than a pixel.
double pixelsPerPoint(SDL_Window* window, int pixels) {
  int width = 0, height = 0;
  SDL_GetWindowSize(window, &width, &height);
  return width > 0 ? static_cast<double>(pixels) / width : 1;
}

/// The window as the desktop's own interface knows it. On an unknown desktop, `subsystem` is `SDL_SYSWM_UNKNOWN`.
SDL_SysWMinfo systemOf(SDL_Window* window) {
  SDL_SysWMinfo system{};
  SDL_VERSION(&system.version);
  if (!SDL_GetWindowWMInfo(window, &system)) system.subsystem = SDL_SYSWM_UNKNOWN;
  return system;
}

void setIcon(SDL_Window* window) {
  auto file = File::install("embeds/splash/Icon.png");
  if (!file.exists()) return;
  auto icon = Bitmap::decode(file.read());
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
      icon->pixels().data(), icon->width(), icon->height(), 32, icon->width() * 4, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(window, surface);
  SDL_FreeSurface(surface);
}

}  // namespace

Screen Window::screenForDisplay() {
  constexpr int FINE = 1200;  // from this height on, one sees that pictures for the usual screen are blurred
  Screen screen;
  // The display stays open until the program ends. The game's window follows, and opening a display takes time.
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return screen;
  SDL_Rect place = placeFor({});
  // only a window knows how many pixels it has, so make one that nobody sees
  SDL_Window* window =
      SDL_CreateWindow("", place.x, place.y, place.w, place.h, SDL_WINDOW_HIDDEN | SDL_WINDOW_ALLOW_HIGHDPI);
  if (window) SDL_GL_GetDrawableSize(window, &place.w, &place.h);
  if (window) SDL_DestroyWindow(window);
  if (place.h < FINE) return screen;
  return {.width = 2 * screen.width, .height = 2 * screen.height, .dpi = 2 * screen.dpi};
}

Window::Window() : screen_(start.screen) {
  openDisplay();
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
  // by default, some desktops switch off all their effects while the game is open
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
  SDL_Rect place = placeFor(start);
  window_ = SDL_CreateWindow(start.title.c_str(), place.x, place.y, place.w, place.h,
                             SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!window_) fail("the window does not open");
  if (!start.headless) guarded([this] { setIcon(window_); });
  makeContext();
  if (auto system = systemOf(window_); system.subsystem == SDL_SYSWM_WAYLAND) {
    watchWith(std::make_unique<WaylandVisibility>(*system.info.wl.display, *system.info.wl.surface));
  }
}

Window::~Window() {
  visibility_.reset();  // before the window that it watches
  if (Gpu::ME.peek()) Gpu::ME->contextLost();
  if (context_) SDL_GL_DeleteContext(context_);
  if (hand_) SDL_FreeCursor(hand_);
  if (window_) SDL_DestroyWindow(window_);
  SDL_FlushEvent(SDL_WINDOWEVENT);  // the next window must not take this one's end for its own
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::makeContext() {
  context_ = SDL_GL_CreateContext(window_);
  if (!context_) fail("there are no graphics");
  Gpu::ME->contextCreated();
  keepsPicture_ = keepsPicture();
  warmup_.emplace();
  target_ = target();
  SDL_GL_SetSwapInterval(1);
}

/// Whether a frame that was shown is still there when the next one is drawn, so that only what has changed must
/// be drawn. A graphics card takes turns between several pictures. Software that draws in its place has only
/// one, and copies it to the window. No interface tells that, so try it out with three shades of black.
bool Window::keepsPicture() const {
  if (!Gpu::ME->isSoftware()) return false;
  SDL_GL_SetSwapInterval(0);
  constexpr std::uint8_t last = 3;
  for (std::uint32_t shade = 1; shade <= last; ++shade) {
    Gpu::ME->clear(target(), shade);
    SDL_GL_SwapWindow(window_);
  }
  return Gpu::ME->read(target(), {0, 0, 1, 1}).front() == last;
}

void Window::request() {
  Loop::ME->post({this, [this] { created(); }});
}

Target Window::target() const {
  Target target;
  SDL_GL_GetDrawableSize(window_, &target.width, &target.height);
  return target;
}

Matrix Window::frame() const {
  Target whole = target();
  double scale = std::min(static_cast<double>(whole.width) / screen_.width,
                          static_cast<double>(whole.height) / screen_.height);
  return {scale,
          0,
          0,
          scale,
          std::floor((whole.width - screen_.width * scale) / 2),
          std::floor((whole.height - screen_.height * scale) / 2)};
}

PixelRect Window::pixels(const Rectangle& onScreen) const {
  Rectangle area = frame().bounds(onScreen);
  return {static_cast<int>(std::lround(area.x)), static_cast<int>(std::lround(area.y)),
          static_cast<int>(std::lround(area.width)), static_cast<int>(std::lround(area.height))};
}

void Window::clear(std::uint32_t color) {
  next_ = {.color = tint(color)};
  cleared_ = false;
}

void Window::draw(Painter& painter, Stage& stage, const Rectangle& viewPort) {
  if (!draws) return;
  painter.paint(stage, frame() * stage.toScreen(viewPort), pixels(viewPort));
  next_.layers.push_back(&painter);
}

void Window::draw(Scene3D& scene, const Stage& stage, const Rectangle& viewPort) {
  if (!draws) return;
  next_.belowSolids = next_.layers.size();
  next_.layers.push_back(&scene.paint(pixels(viewPort), {stage.stageWidth(), stage.stageHeight()}));
}

/// Where these layers of the frame that is being put together differ from what the window shows.
Damage Window::damage(std::span<const Painter* const> layers) const {
  Target whole = target();
  // When most of the picture changes, it is faster to draw all of it. A window that does not keep its picture
  // needs all of it after any change.
  int most = keepsPicture_ ? whole.width * whole.height / 2 : 0;
  Damage damage({0, 0, whole.width, whole.height}, shown_, most);
  if (cleared_ || next_ != last_) {
    damage.addAll();
  } else {
    for (const Painter* layer : layers) layer->compare(damage);
  }
  return damage;
}

/// Replaces the layers below 3D objects by one that shows them all.
void Window::useBackdrop() {
  std::size_t below = keepsPicture_ ? next_.belowSolids : 0;
  if (below == 0) return backdrop_.reset();
  if (!backdrop_ || !backdrop_->fits(target())) backdrop_.emplace(target());
  auto& layers = next_.layers;
  std::span hidden(layers.data(), below);
  layers[below - 1] = &backdrop_->update(hidden, next_.color, damage(hidden));
  layers.erase(layers.begin(), layers.begin() + static_cast<std::ptrdiff_t>(below) - 1);
}

void Window::drawGathered(const Damage& damage) {
  if (cleared_ && next_.layers.empty()) return;
  if (cleared_) {
    for (const Painter* layer : next_.layers) layer->show(target());
  } else {
    useBackdrop();
    Painter::show(next_.layers, next_.color, target(), damage);
  }
  next_ = {};
  cleared_ = true;
  outdate();
}

int Window::drawCalls() const {
  int calls = 0;
  for (const Painter* layer : next_.layers) calls += layer->drawCalls();
  return calls;
}

void Window::warmUp() {
  if (!warmup_) return;
  if (showsSomething_ && !warmup_->next(target(), Scene3D::ME->renderer())) warmup_.reset();
  showsSomething_ = showsSomething_ || drawCalls() > 0;
}

void Window::present() {
  if (context_) {
    drawAbove();
    presented_ = true;
    warmUp();
    // When the window gets a new size, its old picture is lost. The driver takes the new size when it begins
    // a frame, and SDL tells of it from now on. If SDL is the first to know, the next frame loses its
    // picture.
    if (keepsPicture_) Gpu::ME->beginFrame();
    SDL_PumpEvents();
    next_.target = target();
    bool resized = std::exchange(target_, next_.target) != next_.target;
    if (Damage changed = damage(next_.layers); !changed.areas().empty()) {
      Frame shown = cleared_ ? Frame{} : next_;
      drawGathered(changed);
      if (visibility_) visibility_->expectFrame();
      SDL_GL_SwapWindow(window_);
      last_ = resized ? Frame{} : std::move(shown);
      shown_ = GpuTexture::changes;
    }
  }
  next_ = {};
  cleared_ = true;
}

Ref<Bitmap> Window::capture() {
  drawGathered(damage(next_.layers));
  Rectangle area =
      frame().bounds({0, 0, static_cast<double>(screen_.width), static_cast<double>(screen_.height)});
  PixelRect pixels{static_cast<int>(area.x), static_cast<int>(area.y), static_cast<int>(area.width),
                   static_cast<int>(area.height)};
  auto bitmap = std::make_shared<Bitmap>(pixels.width, pixels.height);
  auto found = Gpu::ME->read(target(), pixels);
  for (std::size_t alpha = 3; alpha < found.size(); alpha += 4) found[alpha] = 0xFF;  // a screen is opaque
  std::ranges::copy(found, bitmap->pixels().begin());
  return bitmap;
}

std::string Window::driverInfo() const { return Gpu::ME->driver(); }
std::string Window::profile() const { return Gpu::ME->version(); }

void Window::loseContext() {
  if (!context_) return;
  Gpu::ME->contextLost();
  SDL_GL_DeleteContext(std::exchange(context_, nullptr));
  disposed();
}

void Window::restoreContext() {
  if (context_) return;
  makeContext();
  recreated();
}

double Window::refreshRate() const {
  SDL_DisplayMode mode{};
  int display = SDL_GetWindowDisplayIndex(window_);
  return display >= 0 && SDL_GetDesktopDisplayMode(display, &mode) == 0 ? mode.refresh_rate : 0;
}

void Window::watch() {
  if (!visibility_) return;
  hasFocus_ = SDL_GetWindowFlags(window_) & SDL_WINDOW_INPUT_FOCUS;
  if (!hasFocus_ && visibility_->idle()) outdate();
  bool hidden = !hasFocus_ && visibility_->withheld();
  if (std::exchange(hidden_, hidden) == hidden) return;
  SDL_Event event{SDL_WINDOWEVENT};
  event.window.event = hidden ? SDL_WINDOWEVENT_HIDDEN : SDL_WINDOWEVENT_SHOWN;
  SDL_PushEvent(&event);
}

void Window::toFront() {
  SDL_RaiseWindow(window_);
  auto system = systemOf(window_);
  if (system.subsystem != SDL_SYSWM_X11) return;
  // Desktops ignore SDL's wish when another window was used later. So tell them that it is the player's.
  constexpr long BY_PLAYER = 2;
  auto& x11 = system.info.x11;
  XEvent wish{};
  wish.xclient.type = ClientMessage;
  wish.xclient.window = x11.window;
  wish.xclient.message_type = XInternAtom(x11.display, "_NET_ACTIVE_WINDOW", 0);
  wish.xclient.format = 32;
  wish.xclient.data.l[0] = BY_PLAYER;
  XSendEvent(x11.display, DefaultRootWindow(x11.display), 0,
             SubstructureRedirectMask | SubstructureNotifyMask, &wish);
  XFlush(x11.display);
}

void Window::showHand(bool on) {
  if (std::exchange(showsHand_, on) == on) return;
  if (!hand_) hand_ = SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_HAND);
  SDL_SetCursor(on && hand_ ? hand_ : SDL_GetDefaultCursor());
}

Point Window::toScreen(Point inWindow) const {
  return frame().inverse() * (inWindow * pixelsPerPoint(window_, target().width));
}

Rectangle Window::toWindow(const Rectangle& onScreen) const {
  double scale = 1 / pixelsPerPoint(window_, target().width);
  return Matrix{scale, 0, 0, scale, 0, 0}.bounds(frame().bounds(onScreen));
}

}  // namespace platform
