#pragma once

#include "varlo/base.h"
#include "view/buttons/simple_button.h"

namespace varlo {

/// The green button that says yes.
class ConfirmationButton : public SimpleButtonComponent {
 public:
  explicit ConfirmationButton(int fontSize, const std::string& labelText = "",
                              bool hasDisabledTexture = false, int textWidthOffset = 0);

 protected:
  Props getExtraImageProps() const override { return {{SCALE, 0.75}, {SMOOTHING, "trilinear"}}; }
};

/// The arrow back. It closes the popup on show or, without one, the secondary screen; without `forceRelease`
/// its owner does it.
class SecondaryScreenBackButton : public ButtonComponent {
 public:
  explicit SecondaryScreenBackButton(bool forceRelease = true)
      : ButtonComponent({.hasPressedState = true}), forceRelease_(forceRelease) {}

  /// Where it stands on most screens.
  static Props defaultPosition() { return {{X, 0}, {Y, 60}}; }

 protected:
  Ref<Component> defaultComp() override { return createState(createImage("btn_back_sk")); }
  Ref<Component> pressedComp() override { return createState(createImage("btn_back2_sk")); }
  void releaseHandler(const Touch* touch) override;

 private:
  bool forceRelease_;
};

}  // namespace varlo
