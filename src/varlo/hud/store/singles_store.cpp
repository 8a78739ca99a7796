/*
 * Shows a stall with one button for each coin or cash product and starts the payment for the one
 * pressed. The screen only draws and reports the press through its clickBuy_ callback. The
 * controller then checks the network, closes the store, and either starts the payment or opens the
 * popup that tells why it cannot.
 */
#include "varlo/hud/store/singles_store.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/context/platform_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/store/products.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/buttons.h"
#include "varlo/components/lettering.h"
#include "varlo/components/sinking_plate.h"
#include "varlo/navigation/screens.h"
#include "view/text/dynamic_text.h"

namespace varlo {

// --- the stall

void SinglesStoreScreen::draww() {
  auto wall = addImage("bgstore");
  // The background is too short for tall screens, so repeat the boardwalk down to the footer.
  for (double y = wall->height() - 1; y < Statics::STAGE_HEIGHT;) {
    // Each piece overlaps the one before by 1, so that no gap shows. A piece 101 high would move y
    // on by 100.
    y += addImage("bgstore_floor", {{Y, y}})->height() - 1;
  }
  // The controller puts the screen at y 200, so -200 here is the top edge of the stage.
  addImage("bgstore_roof", {{Y, -200}});
  addDynamicText(300, 80, "store", true, Fonts::RUMPELSTILTSKIN, Lettering::line(54, Lettering::GOLD),
                 {{X, 234}, {Y, -110}});
  auto back = addComp<SecondaryScreenBackButton>({{NAME, "back"}, {X, 12}});
  back->y(-back->height() - 20);
  items_ = addComp({{NAME, "items"}, {TOUCHABLE, true}});
  // Needs items_, which it empties and fills again.
  updateItems();
}

void SinglesStoreScreen::updateItems() {
  // Removing the old buttons first also resets the child count, from which addItem() works out
  // each row's position. It happens even without products, so no outdated button stays.
  items_->removeChildren(0, -1, true);
  if (!Products::ME) return;
  for (auto category : {VarloProduct::COINS, VarloProduct::CASH}) {
    for (const auto& product : Products::ME->getPurchaseItems(category)) addItem(product);
  }
}

void SinglesStoreScreen::addItem(const Ref<Product>& product) {
  // The product must have money, as it is read without a check. A missing price only leaves the
  // price text empty.
  const auto& money = *product->money;
  // The count is taken before the new button is added: the first gets Y 60, the second 230 and the
  // third 400.
  auto item = items_->addComp<SinkingPlate>({{X, 400}, {Y, 60 + 170 * items_->numChildren()}});
  item->addImage("btbuy");
  // A product that has both coins and cash is shown with its coins only.
  item->addImage(money.hasCoin() ? "icficha" : "iccashim", {{CENTER_PIVOTS, true}, {X, 62}, {Y, 69}});
  item->addText(210, 72, TextUtils::formatNumber(money.hasCoin() ? money.coins : money.cash),
                Fonts::RUMPELSTILTSKIN, Lettering::line(48, Lettering::ON_GREEN), {{X, 114}, {Y, 9}});
  item->addText(210, 46, product->myPrice ? product->myPrice->label() : "", Fonts::PTSANS_BOLD,
                Lettering::line(30, {0xFFEEAC, 0x1D5E2A}), {{X, 114}, {Y, 63}});
  item->addDynamicText(210, 38, "Buy", true, Fonts::PTSANS_BOLD, Lettering::line(24, Lettering::ON_GREEN),
                       {{X, 114}, {Y, 97}});
  item->RELEASE.listen({this, [this, product] {
                          // A press is ignored once the screen has left the stage. The listener
                          // holds its own Ref to the product, so it does not depend on the product
                          // list.
                          if (stage()) clickBuy_(product);
                        }});
}

// --- its controller

Ref<DisplayObject> SinglesStoreScreenController::createComp(const Value::List&) {
  auto screen =
      make<SinglesStoreScreen>(SinglesStoreScreen::Buy{this, &SinglesStoreScreenController::clickBuy});
  screen->draw();
  screen->y(200);
  return screen;
}

void SinglesStoreScreenController::notifyItems() {
  // The screen may not exist when products arrive; it then reads them when it is drawn.
  if (auto screen = comp<SinglesStoreScreen>()) screen->updateItems();
}

void SinglesStoreScreenController::clickBuy(const Ref<Product>& product) {
  try {
    if (hud()->checkNetwork()) buy(product);
  } catch (const std::exception& error) {
    // An error in the purchase ends here. The state of the navigation is logged before the error
    // itself, to show where the player was.
    Utils::log("navigator:" + navigator()->dump());
    Utils::log("comp:" + (component() ? std::string(classOf(*component())) : "null"));
    Utils::logError(error, false);
  }
}

void SinglesStoreScreenController::buy(const Ref<Product>& product) {
  const auto& player = *PlayerInfo::ME;
  // Autoplay waits under the store. It must not lower the stake before the chips have come.
  navigator()->CANCEL_AUTOPLAY.dispatch();
  // The store closes whatever the outcome, so the popup or the payment that follows does not
  // appear under it.
  navigator()->releaseSecondary();
  // The first check that fails decides, and only one popup opens. A player who is under age and
  // also has payments disabled sees just the UNDERAGE popup, which cannot be closed.
  if (!player.overage) {
    Screens::ME->UNDERAGE.trigger(make<Invocation>(Invocation::NON_CLOSEABLE));
  } else if (player.paymentDisabled) {
    navigator()->releasePopup();
    Screens::ME->PURCHASE_DISABLED.trigger();
  } else if (player.pid() == 0) {
    MorveskScreens::ME->NETWORK_CONNECT.trigger();
  } else {
    VarloContext::ME->platformServices()->initiatePayment(product);
  }
}

}  // namespace varlo
