#pragma once

#include <string>

#include "varlo/components/plate_button.h"

namespace varlo {

/// One step of the profile: a title on a sign, and a cream board below it. It is laid out for a stage of 1024.
class ProflPage : public Component {
 public:
  static constexpr double MIDDLE = 384;
  /// The flat part of the board.
  static constexpr Rectangle BOARD{54, 262, 660, 712};

 protected:
  static constexpr PlateStyle YES{.width = 300, .height = 88};

  void addBoard(const char* titleKey);
  /// Across the board.
  Ref<MorveskTextField> addLine(double y, const std::string& text, int size = 26, double height = 48);
  template <class Button>
  Ref<Button> addCentred(Ref<Button> button, double y) {
    addComp(button, {{Y, y}, {ENABLED, true}});
    button->x(MIDDLE - button->localBounds().width / 2);
    return button;
  }
};

}  // namespace varlo
