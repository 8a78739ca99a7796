#pragma once

#include "domain/navigation/carry.h"
#include "domain/navigation/screen_controller.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// The base class of popups that have a box as their background.
class BoxPopup : public TouchableComponent {
 protected:
  /// Adds the popup's box, behind everything else. `picture` is "box-reverse", or "popupgenerico05" for a
  /// taller box.
  void addBox(const char* picture);
  /// These functions add a text to the box. The text's upper edge is at `top`. The letters shrink until the
  /// text fits.
  Ref<MorveskTextField> addTitle(const std::string& text, int top = 56);
  Ref<MorveskTextField> addMessage(const std::string& text, int top, int height);

  Ref<MorveskImage> bg;

 private:
  static constexpr int MARGIN = 46;
};

/// A controller that makes a screen and draws it. If the screen's constructor takes a `const Carry&`, it gets
/// the values that the screen was opened with.
template <class Page>
class PlainScreenController : public DynamicScreenController {
 protected:
  Ref<DisplayObject> createComp(const Value::List& carry) override {
    Ref<Page> page;
    if constexpr (std::is_constructible_v<Page, const Carry&>) {
      page = make<Page>(Carry(carry));
    } else {
      page = make<Page>();
    }
    page->draw();
    return page;
  }
};

/// A controller that builds a popup and centres it on the stage:
/// `screen.link(make<CentredPopupController<HelpPopup>>())`.
template <class Popup>
class CentredPopupController : public PlainScreenController<Popup> {
 public:
  void start(const Value::List& carry) override {
    DynamicScreenController::start(carry);
    this->center();
  }
};

}  // namespace varlo
