/*
 * Draws two popups that explain something to the player: how to turn on notifications, and that an
 * area is for VIP players. The first picks its texts and pictures by platform, then lays out four
 * numbered steps and a picture of the system's own dialog below them. The second is a box whose
 * button closes it and leads to the VIP page.
 */
#include "varlo/hud/popups/notices/help_popups.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "engine/analytics/analytics.h"
#include "qorbin/platform_identity.h"
#include "qorbin/statics.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/buttons.h"
#include "varlo/components/lettering.h"
#include "varlo/components/plate_button.h"
#include "varlo/navigation/screens.h"

namespace varlo {

// --- notifications

void PushNotificationHelpPopup::draww() {
  addObject(RoundQuad::drawGradientQuad(768, Statics::STAGE_HEIGHT, 0x3558B0, 0x142250, 0.97, 0.97));
  addComp<SecondaryScreenBackButton>({{SCALE, 0.8}, {X, 20}, {Y, 96}, {ENABLED, true}});
  addText(550, 72, Dictio::upper("pushHelpTitle"), Fonts::RUMPELSTILTSKIN,
          Lettering::line(46, Lettering::CREAM), Lettering::around(384, 132));
  addText(WIDTH, 80, Dictio::get("pushHelpText"), Fonts::PTSANS, Lettering::lines(28),
          Lettering::around(384, 204));
  // Platforms are compared by address, since each is a single object. A platform other than
  // Android gets the iOS texts and pictures.
  bool android = &VarloContext::ME->platformServices()->platform() == &Platform::Android;
  addSteps(android ? "pushHelpAndroidStep" : "pushHelpIOSStep",
           android ? "telanotificacao1" : "telaiosnotificacao1");
  if (android) {
    // The picture begins where a fifth step would: 250 + 4 * 120 = 730. Android's has no margin of
    // its own and is moved down by 24, to 754.
    addAndroidPicture(FIRST_STEP + 4 * STEP + 24);
  } else {
    addIosPicture(FIRST_STEP + 4 * STEP);
  }
}

// Each text's key is the prefix and the step's number, such as "pushHelpIOSStep1" up to
// "pushHelpIOSStep4". A new prefix therefore needs four entries in the dictionary.
void PushNotificationHelpPopup::addSteps(const std::string& keyPrefix, const char* icons) {
  constexpr int ICONS_X = LEFT + WIDTH - 110;
  auto steps = addComp();
  for (int i = 0; i < 4; ++i) {
    // The steps start at 250, 370, 490 and 610. Their plates are 104 high, which leaves a gap of
    // 16. The text runs from x = 150 to 590 and so ends before the icons at 604; a wider text
    // would run into them.
    int top = FIRST_STEP + i * STEP;
    std::string number = std::to_string(i + 1);
    steps->addObject(RoundQuad::drawRoundQuad(WIDTH, 104, 20, 0xFFF6DF), {{X, LEFT}, {Y, top}});
    steps->addText(70, 104, number + "-", Fonts::RUMPELSTILTSKIN, Lettering::line(48, Lettering::RED),
                   {{X, LEFT + 20}, {Y, top}});
    steps->addText(440, 96, Dictio::get(keyPrefix + number), Fonts::PTSANS,
                   Lettering::lines(32, Lettering::DARK), {{H_ALIGN, "left"}, {X, LEFT + 96}, {Y, top + 4}});
  }
  // One image holds the icons from the first step down. The game's own icon is added separately,
  // beside the third step, at 250 + 240 + 12 = 502.
  steps->addImage(icons, {{X, ICONS_X}, {Y, FIRST_STEP}});
  steps->addImage("telanotificacao_iconvarlo", {{X, ICONS_X + 10}, {Y, FIRST_STEP + 2 * STEP + 12}});
  // Flatten last, when all parts of the steps have been added.
  steps->flatten();
}

void PushNotificationHelpPopup::addAndroidPicture(int top) {
  addObject(RoundQuad::drawRoundQuad(520, 120, 20, 0x19232A), {{X, 124}, {Y, top}});
  addImage("telanotificacao_check", {{X, 150}, {Y, top + 20}});
  addText(370, 100, Dictio::get("pushHelpAndroidImg"), Fonts::PTSANS, Lettering::line(34),
          {{H_ALIGN, "left"}, {X, 254}, {Y, top + 10}});
}

void PushNotificationHelpPopup::addIosPicture(int top) {
  addImage("telaiosnotificacao2", {{CENTER_PIVOT_X, true}, {X, 384}, {Y, top}});
  // Three captions lie over the picture, centred at x = 254, 384 and 514. The middle one is larger
  // than its grey neighbours.
  for (int i = 1; i <= 3; ++i) {
    addText(130, 40, Dictio::get("pushHelpIOSimg" + std::to_string(i)), Fonts::PTSANS,
            i == 2 ? Lettering::line(30) : Lettering::line(24, {0x93A3B8, 0}),
            Lettering::around(384 + (i - 2) * 130, top + 236));
  }
}

// --- for VIP players only

void VipOnlyPopup::draww() {
  addBox("popupgenerico05");
  addImage("viplock_sk", {{SCALE, 0.75}, {X, 56}, {Y, 52}});
  addText(420, 96, Dictio::upper("titleVipOnly"), Fonts::RUMPELSTILTSKIN,
          Lettering::lines(36, Lettering::DARK), {{H_ALIGN, "left"}, {X, 150}, {Y, 50}});
  addText(528, 110, Dictio::upper("getVipPass"), Fonts::RUMPELSTILTSKIN, Lettering::lines(48, {0x8A4FC0, 0}),
          Lettering::around(310, 208));
  addImage("vippass_sk", {{CENTER_X_RELATIVE_TO, bg}, {Y, 268}});
  addMessage(Dictio::upper("vipArea"), 434, 88);
  // While the HUD's `isAsyncAssetComplete` is false, the popup shows its text without this button.
  addComp(make<PlateButton>(Dictio::upper("goToVip"), PlateStyle{.color = PlateStyle::PURPLE, .width = 440}),
          {{X, 90}, {Y, 530}, {ENABLED, true}, {VISIBLE, Screens::ME->HUD.isAsyncAssetComplete}},
          {{CLICK, {this, &VipOnlyPopup::goToVip}}});
}

// Releases this popup before it triggers the VIP page, so that the page does not open with the
// popup still in front. The analytics entry records that the visit started here.
void VipOnlyPopup::goToVip() {
  navigator()->releasePopup();
  Analytics::ME->push("vip_origin", "VIP_ONLY_POPUP");
  Screens::ME->VIP_STARS.trigger();
}

}  // namespace varlo
