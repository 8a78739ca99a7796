#pragma once

#include "varlo/hud/popups/popup.h"
#include "view/buttons/simple_button.h"

namespace varlo {

/// A warning with one or two buttons. Each warning is a screen of its own, such as `MAINTENANCE`, and has its
/// own text.
///
/// If a phone can show the warning in a dialog of its own, this popup stays invisible.
class WarningPopup : public BoxPopup {
 public:
  static constexpr bool NATIVE_POPUP = true;
  // `ACCEPT` is dispatched when the player says yes to any warning, and `DISMISS` when he says no.
  static inline Event<> ACCEPT{"ACCEPT_EVENT"};
  static inline Event<> DISMISS{"DISMISS_EVENT"};

  /// Called with the player's answer: true for yes.
  Callback<bool> answered;

  /// Fills this popup with the texts for a warning, such as `MAINTENANCE`. Throws when there are none.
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

/// Opens one kind of warning, such as `MAINTENANCE`, and acts on the player's answer.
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
