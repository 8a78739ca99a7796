/*
 * Draws the labels that take turns on the store button. A label's `draww` starts with `addPlate`,
 * which adds the picture, creates `container` and stores the popup for the click; the other
 * helpers then put texts, amounts, prices and countdowns into that container. A click runs through
 * the virtual `onClick` to `HudButtonsController`, which receives the stored popup. When a
 * countdown ends, it asks `OfferServices` for new labels, so a label doesn't have to replace
 * itself.
 */
#include "varlo/hud/bar/labels/label_buttons.h"

#include "domain/context/context.h"
#include "domain/context/game_services.h"
#include "domain/context/hud_services.h"
#include "domain/store/lucky_spin.h"
#include "domain/store/product_controller.h"
#include "domain/texts/dictio.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/sinking_plate.h"
#include "varlo/components/timer_label.h"
#include "varlo/features/rewards/deal_spin.h"
#include "varlo/features/rewards/zivovo.h"
#include "varlo/sounds/touch_sounds.h"

namespace varlo {

// --- what all labels share

void AbstractLabelButton::addPlate(const char* picture, Offer popup) {
  // The picture becomes a child of the label itself and not of `container`, so it remains when a
  // subclass empties the container.
  popup_ = popup;
  addImage(picture);
  container = addComp();
  sinkUnderFinger(*this, *container, 2);
  // The member pointer names the base method, but the call is virtual, so an override such as
  // `LuckySpinLabelButton::onClick` runs instead.
  CLICK.listen({this, &AbstractLabelButton::onClick});
  enable();
}

void AbstractLabelButton::onClick() {
  // The tab "FEATURE" matters only for labels without a popup; otherwise the popup is opened.
  HudButtonsController::ME->storeButtonRelease("FEATURE", popup_);
  TouchSounds::softClick();
}

Ref<MorveskTextField> AbstractLabelButton::addLabel(Place place, const std::string& text, const Props& look) {
  return container->addText(place.width, place.height, text, Fonts::BOOGALOO, look,
                            {{X, place.x}, {Y, place.y}});
}

Ref<Component> AbstractLabelButton::addAmounts(Place place, const StatsMoney& money, int fontSize) {
  auto row = container->addComp();
  auto append = [&](const std::string& text, Lettering::Ink ink) {
    // A new part starts at the row's current width, that is, right behind the icon or the text
    // before it. The parts must therefore be appended in reading order.
    row->addText(place.width, place.height, text, Fonts::BOOGALOO,
                 {{FONT_SIZE, fontSize}, {COLOR, ink.color}, {AUTO_SIZE, "horizontal"}, {X, row->width()}});
  };
  if (!money.cashAndCoins()) {  // an icon fits only when the label shows either cash or coins, not both
    auto icon = row->addImage(money.hasCash() ? "cashin38_sk" : "ficha30_sk");
    icon->y((place.height - icon->height()) / 2);
  }
  if (money.hasCoin()) append(TextUtils::formatNumber(money.coins), COINS);
  if (money.cashAndCoins()) append("+", Lettering::WHITE);
  if (money.hasCash()) append(TextUtils::formatNumber(money.cash), CASH);
  // Too long a row is shrunk to fit, never enlarged. A row 216 wide in `TOP`, which is 162 wide,
  // gets the scale 0.75.
  if (row->width() > place.width) row->scale(place.width / row->width());
  // Centre the row after scaling, since both offsets depend on the final size. With the scale 0.75
  // in `TOP`, y is 7 + 38 * 0.25 / 2 = 11.75.
  setDynamics(row, {{X, place.x + (place.width - row->width()) / 2},
                    {Y, place.y + place.height * (1 - row->scaleY()) / 2}});
  return row;
}

void AbstractLabelButton::addPrice(Place place, const Product& product) {
  // A product without a price leaves its place empty.
  if (product.myPrice) addLabel(place, product.myPrice->label(), Lettering::line(27, Lettering::OUTLINED));
}

void AbstractLabelButton::addCountdown(Place place, std::int64_t seconds) {
  // When the time is up, look for another offer. Not if it was up before: this label might come back at once.
  Callback<> over;
  if (seconds > 0) over = {this, [] { hud<OfferServices>()->updateStoreLabels(); }};
  container
      ->addObject(make<TimerLabel>(place.width, place.height, 24, 0xFFF6DF), {{X, place.x}, {Y, place.y}})
      ->start(seconds, over);
}

// --- the labels

void DefaultLabelButton::draww() {
  // Needs no data about offers, which makes it suitable as the fallback when `StoreButton` fails
  // to build another label.
  addPlate("hudtop-btnbuy1");
  addLabel({14, 6, 158, 58}, Dictio::upper("Buy"), Lettering::line(42, Lettering::ON_GREEN));
}

void DailyDealLabelButton::draww() {
  // The wheel takes precedence over the deal. While it is available, the deal isn't even looked
  // up, and the click opens the wheel's popup instead of the store.
  if (DealSpinController::ME->available()) {
    addPlate("hudtop_label_spindaily", Offer::DEAL_SPIN);
    addLabel(BESIDE_PICTURE, Dictio::upper("spinNow"), Lettering::lines(32, Lettering::OUTLINED));
    return;
  }
  auto deal = ProductsController::ME->resolveDeal();
  addPlate("hudtop_label_buydaily");
  addAmounts(TOP, *deal->money);
  addPrice(BOTTOM_LEFT, *deal);
  addCountdown(BOTTOM_RIGHT, deal->scheduleDetails->secondsToExpire());
}

void LimitedPromoLabelButton::draww() {
  const auto& promo = PaymentLimitedPromo::ME;
  auto product = promo ? promo->product() : nullptr;
  // Throw before anything is drawn. `StoreButton::updateStoreLabel` builds its labels inside
  // `tried` and shows the plain label instead.
  if (!product) throw MorveskError("no promotion");
  addPlate("hudtop_label_2x1", Offer::LIMITED_PROMO);
  addAmounts(TOP, *product->money);
  // A promotion limited by time shows a countdown. Any other shows its remaining stock, so with 12
  // pieces left the text ends in ": 12".
  if (promo->timePromo()) return addCountdown(BOTTOM, promo->remainingSeconds());
  addLabel(BOTTOM, Dictio::upper("missing") + ": " + std::to_string(promo->availableStock),
           Lettering::line(26, Lettering::OUTLINED));
}

void AllPurchasesLabelButton::draww() {
  addPlate("hudtop_label_bonus_A");
  addLabel(TOP, Dictio::upper("allpurchases"), Lettering::lines(19, Lettering::CREAM));
  addImage("hudtop_label_bonus_B");
  const auto& bonus = PaymentBonus::ME;
  // Without a running bonus, the label keeps just its title and pictures. A bonus that has time
  // left but no percentage gets the countdown alone.
  if (!bonus || bonus->secondsToExpire() <= 0) return;
  addCountdown(BOTTOM_RIGHT, bonus->secondsToExpire());
  if (!bonus->hasBonus()) return;
  addLabel(BOTTOM_LEFT, "+" + std::to_string(bonus->bonusPercent) + "%",
           Lettering::line(30, Lettering::OUTLINED));
}

void VipDealsLabelButton::draww() {
  const int stars = GameServices::ME->vipStars();
  auto combo = ProductsController::ME->resolveVipStars(VarloProduct::COMBO, stars);
  addPlate("hudtop_label_vip", Offer::VIP_STORE);
  addAmounts(TOP, *combo->money);
  // From two stars on, the price moves to the left half to make room for the lesser pack. With
  // three stars, the right half shows the pack for two stars, smaller and paler.
  addPrice(stars > 1 ? BOTTOM_LEFT : BOTTOM, *combo);
  if (stars <= 1) return;
  auto lesser = ProductsController::ME->resolveVipStars(VarloProduct::COMBO, stars - 1);
  addAmounts(BOTTOM_RIGHT, *lesser->money, 22)->alpha(0.8);
  // Added after the amounts, so that the line is drawn across them.
  container->addImage("store-pricedown",
                      {{COLOR, 0xFF3229}, {SCALE, 0.6}, {ROTATION, 0.07}, {X, 87}, {Y, 55}});
}

void LuckySpinLabelButton::draww() {
  const auto& lucky = *LuckySpinController::ME;
  const auto& spin = lucky.spinn();
  // The product stays null when there is no spin, when the spin allows no purchase, or when no
  // product is found. All three cases lead to the label for the spin itself below.
  auto product = spin && spin->canPurchase() ? lucky.productAt(spin->paymentItemIndex) : nullptr;
  if (product) {
    addPlate("hudtop_label_lucky_buy", Offer::LUCKY_SPIN);
    addAmounts(TOP, *product->money);
    addPrice(BOTTOM_LEFT, *product);
    return addCountdown(BOTTOM_RIGHT, spin->remainingSecs());
  }
  addPlate("hudtop_label_lucky", Offer::LUCKY_SPIN);
  label_ = addLabel(BESIDE_PICTURE, Dictio::upper("luckOffer"), Lettering::lines(32, Lettering::OUTLINED));
  // If the player can't spin, the text stays at "luckOffer" and no timer is started.
  if (lucky.canSpin()) alternate(true);
}

// Shows one text and schedules the call for the other, so the two take turns every 2.5 seconds for
// as long as the delayed calls run.
void LuckySpinLabelButton::alternate(bool offer) {
  label_->text(Dictio::upper(offer ? "luckOffer" : "freeChips"));
  delayCall("alternate", juggler->delayCall({this, [this, offer] { alternate(!offer); }}, 2.5));
}

void LuckySpinLabelButton::onClick() {
  if (delayRunning("waitClickDelay")) return;
  // The pending call is itself the lock: its sole task is to remove its own name after five
  // seconds, so that `delayRunning` lets the next click through.
  delayCall("waitClickDelay", juggler->delayCall({this, [this] { destroyCall("waitClickDelay"); }}, 5));
  AbstractLabelButton::onClick();
}

void ZivovoLabelButton::draww() {
  addPlate("hudtop_label_zivovo");
  // Listen before asking, so that an update caused by the request isn't missed. Until the first
  // update, the label shows nothing but its plate.
  ZivovoController::ME->ZIVOVO_UPDATE_EVENT.listen({this, &ZivovoLabelButton::update});
  ZivovoController::ME->checkRequest();
}

void ZivovoLabelButton::update(const Ref<Zivovo>& jar) {
  // An update can still arrive after the label has been replaced; it must not draw into a disposed
  // container.
  if (isDisposed()) return;
  // Every update draws the texts anew, so the old ones have to go first or they would pile up.
  container->removeChildren(0, -1, true);
  addLabel({76, 7, 98, 38}, TextUtils::formatNumber(jar->coins), Lettering::line(32, COINS));
  // The cast cuts off the fraction: 0.996 becomes "99% ", so a jar that is nearly full doesn't
  // claim 100%.
  auto fill = std::to_string(static_cast<int>(jar->loadFraction() * 100)) + "% ";
  addLabel(BOTTOM_LEFT, jar->full() ? Dictio::upper("zivovoFull") : fill,
           Lettering::line(27, Lettering::OUTLINED));
  auto product = Products::ME ? Products::ME->getPurchaseItems(VarloProduct::ZIVOVO).getFirst() : nullptr;
  if (product) addPrice(BOTTOM_RIGHT, *product);
}

}  // namespace varlo
