#pragma once

#include "platform/texture/bitmap.h"
#include "support/display.h"
#include "view/assets/assets.h"
#include "view/component.h"
#include "view/frame/activation_controller.h"

/// Tests screens on a simulated phone, with the app in the foreground.
class OnScreen : public Display {
 protected:
  OnScreen() { view::ActivationController::ME->wakeup(); }

  /// Builds the content of a screen, and puts the screen on the stage.
  template <std::derived_from<view::Component> T>
  view::Ref<T> show(view::Ref<T> screen, const view::Props& props = {}) {
    screen->draw();
    return add(screen, props);
  }
  template <std::derived_from<view::Component> T>
  view::Ref<T> show(const view::Props& props = {}) {
    return show(view::make<T>(), props);
  }

  /// Adds an atlas to a pack, as a download does. All of its pictures have the same colour.
  static void push(view::Assets& pack, const std::string& atlas, const std::vector<std::string>& names,
                   std::uint32_t color, int width = 10, int height = 10) {
    std::string description = "<atlas>";
    for (const auto& name : names) {
      description += "<region name=\"" + name + "\" x=\"0\" y=\"0\" w=\"" + std::to_string(width) +
                     "\" h=\"" + std::to_string(height) + "\"/>";
    }
    description += "</atlas>";
    platform::Bitmap bitmap(width, height, false, 0xFF000000 | color);
    pack.loadTextureFromByteArrays(atlas, {description.begin(), description.end()}, bitmap.encodePng());
  }

  /// Adds a picture of one colour to the test's own pack.
  static void paint(const std::string& name, int width, int height, std::uint32_t color) {
    push(*Pack::ME, name, {name}, color, width, height);
  }

  struct Pack : view::Assets {
    static inline platform::Singleton<Pack> ME;
    Pack() : Assets("test") {}
  };
};
