#pragma once

#include "domain/navigation/carry.h"
#include "domain/navigation/screen_controller.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// A popup on a light box. It is laid out in the HUD's units, and scaled to the stage when it is centred.
class BoxPopup : public TouchableComponent {
 protected:
  /// Lays the box below everything: "box-reverse" or the tall "popupgenerico05".
  void addBox(const char* picture);
  /// Both stand between the box's margins, from `top` on, and shrink until they fit.
  Ref<MorveskTextField> addTitle(const std::string& text, int top = 56);
  Ref<MorveskTextField> addMessage(const std::string& text, int top, int height);

  Ref<MorveskImage> bg;

 private:
  static constexpr int MARGIN = 46;
};

/// Builds a screen and leaves it where it is. One whose constructor takes a `const Carry&` gets what it was
/// opened with.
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

/// The same for a popup in the middle of the stage: `screen.link(make<CentredPopupController<HelpPopup>>())`.
template <class Popup>
class CentredPopupController : public PlainScreenController<Popup> {
 public:
  void start(const Value::List& carry) override {
    DynamicScreenController::start(carry);
    this->center();
  }
};

}  // namespace varlo
