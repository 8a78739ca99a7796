#pragma once

#include <string>

#include "platform/app/app.h"
#include "platform/scene/layer.h"
#include "support/isolated_test.h"

/// A phone whose screen is drawn into memory, and whose time is controlled by the test. All coordinates are
/// those of the stage.
class Phone : public IsolatedTest {
 protected:
  explicit Phone(const platform::Screen& screen = {});

  /// Lets time pass in frames of a sixtieth of a second. Only the last frame is drawn.
  void step(double seconds = 1.0 / 60);

  void press(double x, double y);
  void drag(double x, double y);  ///< moves the pointer, whether it is down or not
  void release(double x, double y);
  void tap(double x, double y);
  void key(int keyCode);  ///< presses and releases a key

  /// Returns the colour of a pixel on the screen, as 0xRRGGBB.
  std::uint32_t pixel(double x, double y);
  /// Saves the screen as build/…/pictures/NAME.png, for people to look at.
  void picture(const std::string& name);
  /// Saves twelve frames of the next `seconds` on one sheet. Without an area, they show the whole screen at
  /// half its size.
  void film(const std::string& name, double seconds, const platform::Rectangle& area = {});

  /// Call this after running the program's loop without `step`. Otherwise `pixel` and `shown` still see the
  /// old screen.
  void lookAway() { shown_ = nullptr; }
  /// Returns a picture of the current screen. A test can draw several of these on one sheet, and save the
  /// sheet with `picture`.
  const platform::Bitmap& shown();
  static void picture(const std::string& name, const platform::Bitmap& sheet);

 private:
  platform::Point toScreen(double x, double y);

  /// the picture of the screen after the last step; null until a test asks for it
  platform::Ref<platform::Bitmap> shown_;
};

/// A simulated phone for tests that draw. Its screen is empty at first.
class Display : public Phone {
 protected:
  explicit Display(const platform::Screen& screen = {});

  platform::Layer& layer() { return *layer_; }
  platform::Stage& stage() { return layer_->stage(); }
  platform::Container& root() { return *layer_->root(); }
  platform::Juggler& juggler() { return layer_->juggler(); }
  template <class T>
  platform::Ref<T> add(platform::Ref<T> object, const platform::Props& props = {}) {
    apply(*object, props);
    root().addChild(object);
    return object;
  }

 private:
  platform::Ref<platform::Layer> layer_;
};

/// Whether two colours are equal, apart from the graphics card's rounding.
testing::AssertionResult near(std::uint32_t a, std::uint32_t b, int tolerance = 3);
#define EXPECT_COLOR(expected, actual) EXPECT_TRUE(near(expected, actual))
