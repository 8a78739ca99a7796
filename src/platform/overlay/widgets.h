#pragma once

#include <string>

#include "platform/scene/container.h"

namespace platform {

class TextField;

/// A rectangle with round corners and a vertical gradient. It needs no picture files.
Ref<DisplayObject> makePlate(double width, double height, double radius, std::uint32_t top,
                             std::uint32_t bottom);

/// A text in the device's font. It is wrapped to the width and as high as necessary. If it would be higher
/// than `height`, the letters shrink.
Ref<TextField> makeText(const std::string& text, double width, double height, double size,
                        std::uint32_t color, bool bold = false);

/// An answer to a dialog: a label on a rectangle with round corners.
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
  void show(bool down);

  Callback<> pressed_;
  Ref<DisplayObject> face_;
};

}  // namespace platform
