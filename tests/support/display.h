#pragma once

#include <string>

#include "platform/app/app.h"
#include "platform/scene/layer.h"
#include "support/world.h"

/// A phone whose screen is drawn into memory, with time in the test's hand. Points and pixels are those of
/// the stage.
class Phone : public World {
 protected:
  explicit Phone(const platform::Screen& screen = {});

  /// Time goes by in frames of a sixtieth of a second; the last one is drawn.
  void step(double seconds = 1.0 / 60);

  void press(double x, double y);
  void drag(double x, double y);  ///< moves the pointer, whether it is down or not
  void release(double x, double y);
  void tap(double x, double y);
  void key(int keyCode);  ///< down and up

  /// A colour of 24 bits, as the screen shows it since the last step.
  std::uint32_t pixel(double x, double y);
  /// Writes what is on the screen to build/…/pictures/NAME.png, for people to look at.
  void picture(const std::string& name);
  /// The same with twelve frames side by side, spread over the next seconds. Without an area they show the whole
  /// screen at half its size.
  void film(const std::string& name, double seconds, const platform::Rectangle& area = {});

  /// For who turns the loop himself: what was seen before counts no more.
  void lookAway() { shown_ = nullptr; }
  /// For who makes a sheet of his own: what the screen shows, and a picture for people to look at.
  const platform::Bitmap& shown();
  static void picture(const std::string& name, const platform::Bitmap& sheet);

 private:
  platform::Point toScreen(double x, double y);

  platform::Ref<platform::Bitmap> shown_;  ///< since the last step
};

/// The same with a 2D layer on it, ready to be filled.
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

/// Colours that differ by no more than the card's rounding.
testing::AssertionResult near(std::uint32_t a, std::uint32_t b, int tolerance = 3);
#define EXPECT_COLOR(expected, actual) EXPECT_TRUE(near(expected, actual))
