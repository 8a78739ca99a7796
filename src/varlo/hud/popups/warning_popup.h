#pragma once

#include "varlo/hud/popups/popup.h"
#include "view/buttons/simple_button.h"

namespace varlo {

/// A message with one or two buttons. The screen that it is opened for decides the text.
///
/// On a phone this popup is invisible, and a dialog of the device is shown instead if possible.
class WarningPopup : public BoxPopup {
 public:
  static constexpr bool NATIVE_POPUP = true;
  // Dispatched for the answers to all warnings.
  static inline Event<> ACCEPT{"ACCEPT_EVENT"};
  static inline Event<> DISMISS{"DISMISS_EVENT"};

  /// Called with the player's answer: true for yes.
  Callback<bool> answered;

  /// Sets the texts for a screen. Throws when the screen is no warning, or when a text is missing in the
  /// carry.
  void configMessage(const NonPrimaryScreen& screen, const Value::List& carry);

 protected:
  void draww() override;

 private:
  bool askNatively();
  void answer(bool yes);

  Ref<MorveskTextField> messageTitle;
  Ref<MorveskTextField> messageText;
  Ref<SimpleButtonComponent> confirmationButton;
  Ref<SimpleButtonComponent> closeButton;
};

/// The controller for warnings; each screen has its own object.
class WarningPopupController : public DynamicScreenController {
 public:
  /// `accepted` is called after a yes, for example to leave the room.
  explicit WarningPopupController(Callback<> accepted = {}) : accepted_(std::move(accepted)) {}
  void start(const Value::List& carry) override;

 protected:
  Ref<DisplayObject> createComp(const Value::List&) override { return Component::createComp<WarningPopup>(); }

 private:
  bool endsTheSession() const;
  void onAnswer(bool yes);

  Callback<> accepted_;
};

}  // namespace varlo
