#pragma once

#include "varlo/base.h"
#include "view/buttons/simple_button.h"

namespace varlo {

/// Returns the button picture with this name, such as "btn_s-normal_sk". The program draws these pictures
/// itself.
Face drawnFace(const char* name);

/// A green button for "yes".
class ConfirmationButton : public SimpleButtonComponent {
 public:
  explicit ConfirmationButton(int fontSize, const std::string& labelText = "",
                              bool hasDisabledTexture = false, int textWidthOffset = 0);

 protected:
  Props getExtraImageProps() const override { return {{SCALE, 0.75}, {SMOOTHING, "trilinear"}}; }
};

/// A red button for "no".
class CloseButton : public SimpleButtonComponent {
 public:
  CloseButton(int fontSize, const std::string& labelText);

 protected:
  Props getExtraImageProps() const override { return {{SCALE, 0.75}, {SMOOTHING, "trilinear"}}; }
};

/// The arrow for going back. The back key presses it, too. With `forceRelease`, a press closes the open
/// popup, or the secondary screen if no popup is open. Without `forceRelease`, a press closes nothing, and
/// the owner must handle it.
class SecondaryScreenBackButton : public ButtonComponent {
 public:
  explicit SecondaryScreenBackButton(bool forceRelease = true);

  /// The position of the back arrow on most screens.
  static Props defaultPosition() { return {{X, 0}, {Y, 60}}; }

 protected:
  Ref<Component> defaultComp() override { return createState(createImage("btn_back_sk")); }
  Ref<Component> pressedComp() override { return createState(createImage("btn_back2_sk")); }
  void releaseHandler(const Touch* touch) override;

 private:
  bool forceRelease_;
};

}  // namespace varlo
