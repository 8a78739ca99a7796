#pragma once

#include "varlo/base.h"
#include "view/buttons/simple_button.h"

namespace varlo {

/// One of the faces that are drawn while the game runs: "btn_s-normal_sk".
Face drawnFace(const char* name);

/// The green button that says yes.
class ConfirmationButton : public SimpleButtonComponent {
 public:
  explicit ConfirmationButton(int fontSize, const std::string& labelText = "",
                              bool hasDisabledTexture = false, int textWidthOffset = 0);

 protected:
  Props getExtraImageProps() const override { return {{SCALE, 0.75}, {SMOOTHING, "trilinear"}}; }
};

/// The red one that says no.
class CloseButton : public SimpleButtonComponent {
 public:
  CloseButton(int fontSize, const std::string& labelText);

 protected:
  Props getExtraImageProps() const override { return {{SCALE, 0.75}, {SMOOTHING, "trilinear"}}; }
};

/// A button of a notice, on two of the drawn faces.
class OrangeButton : public SimpleButtonComponent {
 public:
  OrangeButton(const std::string& labelText, int fontSize, const char* face = "btn_s-normal_sk",
               const char* pressedFace = "btn_s-normal2_sk", double scale = 1);

 protected:
  Props getExtraTextProps() const override { return {{WORD_WRAP, false}}; }
};

/// The arrow back, which the back key presses as well. It closes the popup on show or, without one, the secondary
/// screen; without `forceRelease` its owner does it.
class SecondaryScreenBackButton : public ButtonComponent {
 public:
  explicit SecondaryScreenBackButton(bool forceRelease = true);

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
