#pragma once

#include "platform/texture/bitmap.h"
#include "support/display.h"
#include "view/assets/assets.h"
#include "view/component.h"
#include "view/frame/activation_controller.h"

/// A phone with the game awake on it, for screens to be played on.
class Screens : public Display {
 protected:
  Screens() { view::ActivationController::ME->wakeup(); }

  /// Draws a component and puts it on the stage.
  template <std::derived_from<view::Component> T>
  view::Ref<T> show(view::Ref<T> screen, const view::Props& props = {}) {
    screen->draw();
    return add(screen, props);
  }
  template <std::derived_from<view::Component> T>
  view::Ref<T> show(const view::Props& props = {}) {
    return show(view::make<T>(), props);
  }

  /// The pack of the test's own pictures.
  struct Pack : view::Assets {
    static platform::One<Pack>& one() {
      static platform::One<Pack> pack;
      return pack;
    }
    Pack() : Assets("painted") {}
  };

  /// Gives the packs a picture of one colour.
  static void paint(const std::string& name, int width, int height, std::uint32_t color) {
    std::string description = "<atlas><region name=\"" + name + "\" x=\"0\" y=\"0\" w=\"" +
                              std::to_string(width) + "\" h=\"" + std::to_string(height) + "\"/></atlas>";
    platform::Bitmap bitmap(width, height, false, 0xFF000000 | color);
    Pack::one()->loadTextureFromByteArrays(name, {description.begin(), description.end()},
                                           bitmap.encodePng());
  }
};
