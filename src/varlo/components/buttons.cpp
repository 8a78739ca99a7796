#include "varlo/components/buttons.h"

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "varlo/assets/common_assets.h"
#include "view/sounds/sounds.h"

namespace varlo {

namespace {
Face drawn(const char* name) { return {VarloCommonAssets::ME->getDynamicBitmap(name), name}; }
}  // namespace

ConfirmationButton::ConfirmationButton(int fontSize, const std::string& labelText, bool hasDisabledTexture,
                                       int textWidthOffset)
    : SimpleButtonComponent({.text = labelText,
                             .fontName = "BoogalooRegular",
                             .fontSize = fontSize,
                             .defaultTexture = drawn("btn_s-confirm_sk"),
                             .defaultFontColor = 0x224400,
                             .pressedTexture = drawn("btn_s-confirm2_sk"),
                             .pressedFontColor = 0x224400,
                             .disabledTexture = hasDisabledTexture ? drawn("btn_s-disabled_sk") : Face(),
                             .disabledFontColor = 0x444444,
                             .textWidthOffset = textWidthOffset}) {}

void SecondaryScreenBackButton::releaseHandler(const Touch* touch) {
  Sounds::ME->playFx("CLICK_01");
  ButtonComponent::releaseHandler(touch);
  auto* navigator = VarloContext::ME->navigator();
  if (!forceRelease_ || !navigator) return;
  if (navigator->popup()) {
    navigator->releasePopup();
  } else if (navigator->secondary()) {
    navigator->releaseSecondary();
  }
}

}  // namespace varlo
