#pragma once

#include "varlo/base.h"
#include "view/buttons/button_component.h"

namespace varlo {

/// The menu button. One in the bar opens the menu, and one on the open menu closes it.
class OpenSettingsButton : public ButtonComponent {
 public:
  OpenSettingsButton() : ButtonComponent({.hasPressedState = true}) {}

  /// Shows that there is a new chat message, until `reset` is called.
  void showZuvNotifcation();
  void reset();
  bool newMessage() const { return newMessage_; }

 protected:
  void draww() override;
  Ref<Component> defaultComp() override;
  Ref<Component> pressedComp() override;
  void pressHandler(const Touch* touch) override;
  void releaseHandler(const Touch* touch) override;

 private:
  Ref<MorveskFrameClip> turning_;
  Ref<MorveskImage> bubble_;
  bool newMessage_ = false;
};

}  // namespace varlo
