#pragma once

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

/// Builds a popup that needs no carry, in the middle of the stage.
template <class Popup>
class CentredPopupController : public DynamicScreenController {
 public:
  void start(const Value::List& carry) override {
    DynamicScreenController::start(carry);
    center();
  }

 protected:
  Ref<DisplayObject> createComp(const Value::List&) override { return Component::createComp<Popup>(); }
};

}  // namespace varlo
