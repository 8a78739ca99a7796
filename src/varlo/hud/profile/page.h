#pragma once

#include <string>

#include "varlo/components/plate_button.h"

namespace varlo {

/// The base of the profile's pages: a title, and a board below it. The layout is for a stage that is 1024
/// high.
class ProflPage : public Component {
 public:
  static constexpr double MIDDLE = 384;
  /// The area for the page's content, below the page's title.
  static constexpr Rectangle BOARD{54, 262, 660, 712};

 protected:
  static constexpr PlateStyle YES{.width = 300, .height = 88};

  void addBoard(const char* titleKey);
  /// Adds a text on the page's board, between its left and right margins.
  Ref<MorveskTextField> addLine(double y, const std::string& text, int size = 26, double height = 48);
  template <class Button>
  Ref<Button> addCentred(Ref<Button> button, double y) {
    addComp(button, {{Y, y}, {ENABLED, true}});
    button->x(MIDDLE - button->localBounds().width / 2);
    return button;
  }
};

}  // namespace varlo
