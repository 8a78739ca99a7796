/*
 * Runs the app without a visible screen, so that tests can touch it, move its time and look at its
 * picture. Phone turns the app frame by frame, maps stage coordinates to screen pixels and keeps
 * the last captured picture until time moves on. Display adds a layer with an empty root and
 * paints it on the app's frame event. Pictures and film strips are written as PNG files.
 */
#include "support/display.h"

#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include <SDL.h>

#include "platform/scene3d/scene3d.h"
#include "platform/texture/bitmap.h"

using namespace platform;

namespace {

/// Keeps the graphics driver loaded between tests. That is faster, and lets the leak checker recognise the
/// driver's leaks.
void keepDriver() {
  // The static initialiser runs once per process. What it starts is not given back here, which
  // keeps the driver loaded when an app closes.
  static bool kept = [] {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    return SDL_InitSubSystem(SDL_INIT_VIDEO) == 0 && SDL_GL_LoadLibrary(nullptr) == 0;
  }();
  static_cast<void>(kept);
}

void keep(const std::string& name, const Bitmap& picture) {
  std::filesystem::path folder = std::filesystem::path(BUILD_DIR) / "pictures";
  std::filesystem::create_directories(folder);
  auto file = picture.encodePng();
  std::ofstream(folder / (name + ".png"), std::ios::binary)
      .write(reinterpret_cast<const char*>(file.data()), static_cast<std::streamsize>(file.size()));
}

}  // namespace

Phone::Phone(const Screen& screen) {
  // Comes first, because SDL reads the driver hint when video starts.
  keepDriver();
  if (!App::open({.screen = screen, .headless = true})) throw Error("there is no headless screen");
}

void Phone::step(double seconds) {
  constexpr double frame = 1.0 / 60;
  shown_ = nullptr;
  // At least one frame runs, even for 0 seconds; 0.05 seconds make three.
  for (int left = std::max(1, static_cast<int>(std::lround(seconds / frame))); left > 0; --left) {
    // Drawing is left to the last frame, the one a test can see.
    Surface::ME->draws = left == 1;
    clock().pass(seconds < frame ? seconds : frame);
    App::ME->turn();
  }
}

Point Phone::toScreen(double x, double y) {
  auto* layer = Layer::current();
  if (!layer) return {x, y};
  const Rectangle& port = layer->viewPort();
  // Stage units are scaled to the view port and shifted by its corner: with a port at 10, 300
  // wide, and a stage of 600, x 200 becomes 110.
  return {port.x + x * port.width / layer->stage().stageWidth(),
          port.y + y * port.height / layer->stage().stageHeight()};
}

void Phone::press(double x, double y) { App::ME->pointer(TouchPhase::BEGAN, toScreen(x, y)); }
void Phone::drag(double x, double y) { App::ME->pointer(TouchPhase::HOVER, toScreen(x, y)); }
void Phone::release(double x, double y) { App::ME->pointer(TouchPhase::ENDED, toScreen(x, y)); }

void Phone::tap(double x, double y) {
  press(x, y);
  release(x, y);
}

void Phone::key(int keyCode) {
  App::ME->key(keyCode, true);
  App::ME->key(keyCode, false);
}

const Bitmap& Phone::shown() {
  if (!shown_) {
    // Draws a frame without moving the clock and keeps it, so several pixels can be read from one
    // picture.
    Surface::ME->draws = true;
    App::ME->turn();
    shown_ = Surface::ME->capture();
  }
  return *shown_;
}

std::uint32_t Phone::pixel(double x, double y) {
  Point at = toScreen(x, y);
  return shown().getPixel32(static_cast<int>(at.x), static_cast<int>(at.y)) & 0xFFFFFF;
}

void Phone::picture(const std::string& name) {
  lookAway();
  keep(name, shown());
}

void Phone::picture(const std::string& name, const Bitmap& sheet) { keep(name, sheet); }

void Phone::film(const std::string& name, double seconds, const Rectangle& area) {
  constexpr int COLUMNS = 4, ROWS = 3, GAP = 4;
  bool whole = area.width <= 0;
  Point from = whole ? Point{} : toScreen(area.x, area.y);
  Point to = whole ? Point{1.0 * shown().width(), 1.0 * shown().height()}
                   : toScreen(area.x + area.width, area.y + area.height);
  // Wide areas shrink to 384 pixels a cell, and narrow ones are not enlarged.
  double scale = std::min(1.0, 384 / (to.x - from.x));
  int width = static_cast<int>((to.x - from.x) * scale), height = static_cast<int>((to.y - from.y) * scale);
  Bitmap sheet(COLUMNS * (width + GAP), ROWS * (height + GAP), false);
  for (int i = 0; i < COLUMNS * ROWS; ++i) {
    // The first cell shows the start, so 12 cells need 11 steps; a film of 1.1 seconds moves 0.1
    // each time.
    if (i > 0) step(seconds / (COLUMNS * ROWS - 1));
    double left = i % COLUMNS * (width + GAP), top = i / COLUMNS * (height + GAP);
    // The matrix puts the area's corner at the cell's corner, and the last rectangle cuts off what
    // lies outside the cell.
    sheet.draw(shown(), {scale, 0, 0, scale, left - from.x * scale, top - from.y * scale},
               {left, top, 1.0 * width, 1.0 * height});
  }
  keep(name, sheet);
}

Display::Display(const Screen& screen) : Phone(screen) {
  layer_ = std::make_shared<Layer>(
      [] { return std::make_shared<Container>(); },
      Rectangle{0, 0, static_cast<double>(screen.width), static_cast<double>(screen.height)});
  Loop::ME->turn();  // creates the root
  layer_->start();
  App::ME->enterFrame.listen({layer_.get(), [this] {
                                Surface::ME->clear();
                                layer_->nextFrame();
                                if (Scene3D::ME->numChildren() > 0)
                                  Surface::ME->draw(*Scene3D::ME, stage(), layer_->viewPort());
                                Surface::ME->present();
                              }});
}

testing::AssertionResult near(std::uint32_t a, std::uint32_t b, int tolerance) {
  for (int shift : {16, 8, 0}) {
    // Alpha is ignored: 0x102030 and 0x122030 are near with a tolerance of 2, but not with 1.
    int difference = static_cast<int>(a >> shift & 0xFF) - static_cast<int>(b >> shift & 0xFF);
    if (std::abs(difference) > tolerance) {
      return testing::AssertionFailure() << std::hex << "expected " << a << ", got " << b;
    }
  }
  return testing::AssertionSuccess();
}
