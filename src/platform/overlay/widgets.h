#pragma once

#include <string>

#include "platform/scene/container.h"

namespace platform {

class Image;
class TextField;

/// A plate with round corners, shaded from top to bottom. It is drawn here and needs no pictures.
Ref<Image> makePlate(double width, double height, double radius, std::uint32_t top, std::uint32_t bottom);

/// A text in the device's own font, wrapped to the width and as high as it needs; above the given height it shrinks.
Ref<TextField> makeText(const std::string& text, double width, double height, double size,
                        std::uint32_t color, bool bold = false);

/// A button of a plate and a label.
class PlainButton : public Container {
 public:
  struct Look {
    std::uint32_t top;
    std::uint32_t bottom;
    std::uint32_t label;
  };
  static constexpr Look GREEN = {0x43CC62, 0x1F9E46, 0xFFFFFF};
  static constexpr Look QUIET = {0xEEF1F7, 0xDCE1EB, 0x3A4457};

  PlainButton(double width, double height, const std::string& label, const Look& look, Callback<> pressed);

 private:
  void hear(TouchEvent& event);

  Callback<> pressed_;
  Ref<DisplayObject> face_;
};

}  // namespace platform
