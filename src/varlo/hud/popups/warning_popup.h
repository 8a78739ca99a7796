#pragma once

#include "varlo/hud/popups/popup.h"
#include "view/buttons/simple_button.h"

namespace varlo {

/// A message with one button or two. Its screen decides what it says.
///
/// On a phone it stays invisible and a dialog of the device asks in its place, unless the device refuses.
class WarningPopup : public BoxPopup {
 public:
  static constexpr bool NATIVE_POPUP = true;
  // The answer of whichever warning was answered.
  static inline Event<> ACCEPT{"ACCEPT_EVENT"};
  static inline Event<> DISMISS{"DISMISS_EVENT"};

  /// The answer of this one: whether it is a yes.
  Callback<bool> answered;

  /// Throws for a screen that is no warning, and without the text for one that shows its carry.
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

/// One for each screen that is a warning.
class WarningPopupController : public DynamicScreenController {
 public:
  /// `accepted` is what a yes does in a feature: leave the room, buy the pack.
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
