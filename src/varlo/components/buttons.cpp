/*
 * Sets up the shared button styles and the back arrow's behaviour. The two label buttons only pass
 * pictures, font and colours to `SimpleButtonComponent`. The back arrow acts itself: on release it
 * asks the current navigator what is open and closes that.
 */
#include "varlo/components/buttons.h"

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "platform/app/app.h"
#include "varlo/assets/common_assets.h"
#include "varlo/assets/fonts.h"
#include "varlo/sounds/touch_sounds.h"

namespace varlo {

Face drawnFace(const char* name) { return VarloCommonAssets::ME->getDynamicTexture(name); }

// Without `hasDisabledTexture`, the disabled state gets an empty `Face`, so ask for the picture if
// the button will ever be disabled. `CloseButton` passes one in every case.
ConfirmationButton::ConfirmationButton(int fontSize, const std::string& labelText, bool hasDisabledTexture,
                                       int textWidthOffset)
    : SimpleButtonComponent({.text = labelText,
                             .fontName = Fonts::BOOGALOO,
                             .fontSize = fontSize,
                             .defaultTexture = drawnFace("btn_s-confirm_sk"),
                             .defaultFontColor = 0x224400,
                             .pressedTexture = drawnFace("btn_s-confirm2_sk"),
                             .pressedFontColor = 0x224400,
                             .disabledTexture = hasDisabledTexture ? drawnFace("btn_s-disabled_sk") : Face(),
                             .disabledFontColor = 0x444444,
                             .textWidthOffset = textWidthOffset}) {}

CloseButton::CloseButton(int fontSize, const std::string& labelText)
    : SimpleButtonComponent({.text = labelText,
                             .fontName = Fonts::BOOGALOO,
                             .fontSize = fontSize,
                             .defaultTexture = drawnFace("btn_s-cancel_sk"),
                             .defaultFontColor = 0xFFFFFF,
                             .pressedTexture = drawnFace("btn_s-cancel2_sk"),
                             .pressedFontColor = 0xFFFFFF,
                             .disabledTexture = drawnFace("btn_s-disabled_sk"),
                             .disabledFontColor = 0x444444}) {}

SecondaryScreenBackButton::SecondaryScreenBackButton(bool forceRelease)
    : ButtonComponent({.hasPressedState = true}), forceRelease_(forceRelease) {
  assignKeys({App::BACK});
}

// The click sounds and the base class's handler runs even if nothing gets closed afterwards. What
// is open is looked up only after that handler, so the checks see the state it left behind.
void SecondaryScreenBackButton::releaseHandler(const Touch* touch) {
  TouchSounds::click();
  ButtonComponent::releaseHandler(touch);
  auto* navigator = VarloContext::ME->navigator();
  if (!forceRelease_ || !navigator) return;
  // One press closes one layer at most. With a popup above a secondary screen, the first press
  // releases the popup and the next one the screen.
  if (navigator->popup()) {
    navigator->releasePopup();
  } else if (navigator->secondary()) {
    navigator->releaseSecondary();
  }
}

}  // namespace varlo
