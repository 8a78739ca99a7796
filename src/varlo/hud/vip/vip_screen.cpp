/*
 * Assembles the VIP screen, passes events between its parts, and contains the screen's controller
 * and a popup about expired VIP status. The content stays hidden behind a loading picture until
 * the first `update`. A chosen card opens the description. A reached level starts the animation,
 * which hides the shop; its end brings the shop back and then either requests a pending upgrade or
 * refreshes the timeline. The controller forwards updates and purchases to the screen if there is
 * one.
 */
#include "varlo/hud/vip/vip_screen.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/features/server_features.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "engine/analytics/analytics.h"
#include "qorbin/statics.h"
#include "varlo/components/buttons.h"
#include "varlo/components/lettering.h"
#include "varlo/components/money_motion.h"
#include "varlo/components/plate_button.h"
#include "varlo/features/vip/vip_controller.h"
#include "varlo/hud/base/hud_layout.h"
#include "varlo/hud/base/water_loading.h"
#include "varlo/hud/vip/vip_description.h"
#include "varlo/hud/vip/vip_level_up.h"
#include "varlo/hud/vip/vip_packs.h"
#include "varlo/hud/vip/vip_timeline.h"
#include "varlo/navigation/screens.h"

namespace varlo {

// --- the screen

void VipScreen::draww() {
  const double layout = VarloStatics::SCALE_MIRSOLEN();
  addQuad(Statics::TOTAL_W, Statics::TOTAL_H, 0x1B1046);
  // Centres the scaled content: its width on the stage is `WIDTH * layout`, not `WIDTH`.
  content_ = addComp<TouchableComponent>(
      {{VISIBLE, false}, {SCALE, layout}, {X, (Statics::TOTAL_W - WIDTH * layout) / 2}, {Y, 58}});
  header_ = content_->addComp<VipHeader>();
  timeline_ = content_->addComp<VipTimeline>({{Y, 758}});
  packs_ = content_->addComp<VipPacksContainer>({{Y, 125}});
  levelUp_ = content_->addComp<VipAnimaLevelUp>({{X, WIDTH / 2}, {VISIBLE, false}, {TOUCHABLE, false}});
  loading_ = addComp<WaterLoading>({{SCALE, layout}});
  loading_->x((Statics::TOTAL_W - loading_->width()) / 2);
  const Props middle{{CENTER_PIVOTS, true}, {X, WIDTH / 2}, {Y, HudLayout::height() / 2}};
  loading_->addImage("vip_rays", middle, {{SCALE, 2}});
  loading_->addImage("vipseal_sk", middle, {{SCALE, 1.3}});
  loading_->delayCall2({loading_.get(), &WaterLoading::playMe}, 0.5);
  addComp(make<SecondaryScreenBackButton>(false),
          {{NAME, "back"}, {SCALE, layout}, {X, 8}, {Y, VarloContext::ME->oneHandDevice ? 78 : 71}},
          {{ENABLED, true}, {CLICK, {this, [] { navigator()->releaseSecondary(); }}}});
  // Added after the content and the back button, so that the page covers both when it is shown.
  description_ = addComp<VipDescription>({{SCALE, layout}, {VISIBLE, false}});
  motion_ = addComp<MotionMoney3d>();

  timeline_->CARD_CHOSEN.listen({this, &VipScreen::showDescription});
  timeline_->LEVEL_REACHED.listen({this, &VipScreen::startAnimaLevelUp});
  // Must be connected before the first `update`, because the shop sends `BUILT` only once, when it
  // builds its cards.
  packs_->BUILT.listen({description_.get(), &VipDescription::updatePacks});

  Analytics::ME->track(
      AnalEvent("VIP").withStrProp("vip_origin").withStrParam("primary", navigator()->primaryClass()));
}

void VipScreen::update() {
  header_->update();
  packs_->update();
  // While the gem of a new VIP level flies across the page, do not update the timeline of the levels. It
  // would show the same gem a second time.
  if (!levelUp_->visible()) timeline_->update();
  content_->show();
  loading_->dispose();
}

void VipScreen::finishPurchase(const StatsMoney& money, const Ref<VipPackagePurchase>& reply) {
  // Empty money starts no motion, but the shop still has to release its cards.
  if (!money.empty()) motion_->playMotion(money);
  packs_->finishPurchase(money, reply);
}

void VipScreen::shopPack() { packs_->shopPack(); }
void VipScreen::showDescription(int level) { description_->update(level); }

void VipScreen::startAnimaLevelUp() {
  // `stars` still holds the old level, because the upgrade is requested only after the animation.
  // With 2 stars, the gem of level 3 flies.
  int level = VipStatus2::now().stars + 1;
  // The animation starts with its own gem at this position, so the one on the timeline has to go.
  timeline_->hideNextStone();
  playSteps({{0.0, 0.3, packs_, {{ALPHA, 0}}}, {0.3, packs_, {{VISIBLE, false}}}});
  levelUp_->start(level, timeline_->getStoneGlobalPosition(), header_->getStoneGlobalPosition(),
                  {this, &VipScreen::endLevelUp});
}

void VipScreen::endLevelUp() {
  // Made visible before fading in, the reverse of the order at the start.
  playSteps({{0.0, packs_, {{VISIBLE, true}}}, {0.0, 0.3, packs_, {{ALPHA, 1}}}});
  // `clear` also hides the animation, which `update` tests. It has to come before the upgrade, or
  // later updates would still skip the timeline.
  levelUp_->clear();
  if (VipStatus2::now().pendingUpgrade) {
    VipController::ME->upgrade();
  } else {
    // Catches up on the timeline updates that were skipped during the animation.
    timeline_->update();
  }
}

// --- its controller

Ref<DisplayObject> VipScreenController::createComp(const Value::List&) {
  InboxxController::ME->notifyVisit(screen()->id);
  VipController::ME->request();
  return Component::createComp<VipScreen>();
}

void VipScreenController::dispose() {
  // If the screen closes during the animation, `endLevelUp` may not run, so a pending upgrade is
  // requested here.
  if (VipStatus2::now().pendingUpgrade) VipController::ME->upgrade();
  DynamicScreenController::dispose();
}

void VipScreenController::updateView() {
  if (auto screen = comp<VipScreen>()) screen->update();
}

void VipScreenController::updatePuchase(const StatsMoney& money, const Ref<VipPackagePurchase>& reply) {
  if (auto screen = comp<VipScreen>()) return screen->finishPurchase(money, reply);
  // Without a screen no motion can show the money, so it goes straight to the HUD.
  hud()->unlockRest("VipScreenController:updatePuchase", money);
}

void VipScreenController::shopPack() {
  if (auto screen = comp<VipScreen>()) screen->shopPack();
}

// --- the warning

void VipWarningPopup::draww() {
  addBox("box-reverse");
  addImage("vipseal2_sk", {{CENTER_PIVOTS, true}, {X, 310}, {Y, 102}});
  addTitle(Dictio::upper("PopUpErrorTitle"), 162);
  addText(528, 48, Dictio::upper("vipexpired1"), Fonts::RUMPELSTILTSKIN, Lettering::line(34, Lettering::DARK),
          Lettering::around(310, 244));
  addText(528, 76, Dictio::upper("vipexpired2"), Fonts::RUMPELSTILTSKIN, Lettering::line(60, Lettering::RED),
          Lettering::around(310, 296));
  // Whether the button is visible is decided once, while drawing: it appears only if the HUD's
  // assets are complete by then.
  addComp(make<PlateButton>(Dictio::upper("getVip")),
          {{NAME, "getVip"},
           {X, 170},
           {Y, 346},
           {ENABLED, true},
           {VISIBLE, Screens::ME->HUD.isAsyncAssetComplete}},
          {{CLICK, {this, [] {
                      navigator()->releasePopup();
                      // Set before the screen is triggered, because `VipScreen::draww` tracks an
                      // event with the property "vip_origin".
                      Analytics::ME->push("vip_origin", "VIP_WARNING_POPUP");
                      Screens::ME->VIP_STARS.trigger();
                    }}}});
}

}  // namespace varlo
