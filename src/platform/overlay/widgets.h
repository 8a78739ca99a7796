#pragma once

#include <string>

#include "platform/input/presses.h"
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

/// An answer to a dialog: a label on a rectangle with round corners. It is pale until the player has had the
/// time to read it. A press that begins before then does nothing.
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
  void advance();  ///< called for each frame

 private:
  void hear(TouchEvent& event);
  void show(bool down);

  Callback<> pressed_;
  Ref<DisplayObject> face_;
  Sight sight_;
  bool ready_ = false;
  bool takes_ = false;  ///< whether the present press has begun while the button was ready
};

}  // namespace platform
