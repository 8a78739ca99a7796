/*
 * Runs the page of an offer that is limited by time or by stock. The controller's `updateStock`
 * decides everything: it reads the current promo and puts the page either into its selling state
 * with `updatePromoItem` or into its ended state with `disablePromo`. For an offer limited by time
 * it also passes itself on as the end of the countdown, so the page changes over without waiting
 * for another call. The buyers come on a separate path and do not affect this state.
 */
#include "varlo/hud/store/offers/limited_promo.h"

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "domain/store/product_controller.h"
#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "platform/data/unicode.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/icon_names.h"
#include "varlo/components/lettering.h"
#include "varlo/components/timer_label.h"
#include "varlo/hud/store/tiles/purchase_component.h"
#include "varlo/hud/store/tiles/store_help.h"
#include "varlo/navigation/screens.h"
#include "varlo/sounds/sound_ids.h"
#include "view/animation/tween.h"
#include "view/images/photo.h"
#include "view/sounds/sounds.h"
#include "view/text/dynamic_text.h"

namespace varlo {

// --- who has bought

void FriendBuyer::updateInfo(const UserInfo& user) {
  constexpr int PHOTO = 59;
  // Empties the row before filling it, so that it can be used again for another player.
  removeChildren(0, -1, true);
  addImage("2x1_buyers_display");
  addComp(make<Photo>(PHOTO), {{X, 10}, {Y, 6}})->setPortrait(user);
  const Props left{{H_ALIGN, "left"}, {X, 80}};
  addText(226, 36, upperCase(user.displayName()), Fonts::BOOGALOO, Lettering::line(25, Lettering::DARK), left,
          {{Y, 5}});
  addDynamicText(226, 28, "hotsalebuyers", true, Fonts::BOOGALOO, Lettering::line(19, {0x1D6E2E, 0}), left,
                 {{Y, 38}});
}

void FriendsBuyersList::draww() {
  auto window = addComp();
  window->mask(addQuad(WINDOW_WIDTH, WINDOW_HEIGHT, 0xFFFFFF));
  rows_ = window->addComp();
}

void FriendsBuyersList::updateList(const LinkedList<Ref<UserInfo>>& buyers) {
  // An empty list changes nothing: the rows that are already there stay and go on scrolling.
  if (buyers.empty()) return;
  // The old scrolling must end before the rows are replaced, because its target was computed from
  // the previous number of rows.
  juggler->removeTweens(rows_);
  rows_->removeChildren(0, -1, true);
  for (const auto& user : buyers) {
    // Unknown players are skipped. The position comes from the rows added so far and not from the
    // place in the list, so a skipped player leaves no gap: the rows stand at 0, 79, 158 and so
    // on.
    if (user) rows_->addComp<FriendBuyer>({{Y, ROW * rows_->numChildren()}})->updateInfo(*user);
  }
  // Only three of the offer's buyers fit into the list at once. Let it scroll up by itself, so that the
  // player sees them all.
  double rest = std::min(0, WINDOW_HEIGHT - ROW * rows_->numChildren());
  // The rows start just below the window and move up into it. With up to three rows they stop at
  // 0; with five they stop at 237 - 395 = -158, where the last row touches the lower edge.
  rows_->y(WINDOW_HEIGHT);
  // The duration is the distance divided by the height of a row, so the speed hardly depends on
  // the length of the list. Five rows travel 395 units in 5; twelve would need 12 but are held to
  // 10.
  MTween->to(rows_, std::min(10.0, (WINDOW_HEIGHT - rest) / ROW), {{Y, rest}}, "easeOutSine", true);
}

// --- the page

void LimitedPromoPopup::draww() {
  addWall("2x1_screen_bg");
  board_ = addBoard();
  board_->addDynamicText(760, 110, "hotsaledescription", true, Fonts::BOOGALOO,
                         Lettering::line(80, Lettering::ON_BLUE), Lettering::around(511, 220));
  board_->addDynamicText(920, 140, "hotsaledescription2", true, Fonts::BOOGALOO,
                         Lettering::line(104, Lettering::GOLD), Lettering::around(511, 330));

  // x of the right column's middle; the column shows the remaining time or stock, and the buyers
  constexpr int SIDE = 780;
  board_->addImage("2x1_plate", Lettering::around(SIDE, 590));
  caption_ = board_->addText(320, 52, "", Fonts::BOOGALOO, Lettering::line(36, Lettering::CREAM),
                             Lettering::around(SIDE, 540));
  time_ = board_->addObject(make<TimerLabel>(320, 96, 64, 0xFFFFFF), {{NAME, "timeBonus"}},
                            Lettering::around(SIDE, 620));
  stock_ = board_->addText(320, 110, "0", Fonts::BOOGALOO, Lettering::line(92, Lettering::ON_BLUE),
                           {{NAME, "stock"}}, Lettering::around(SIDE, 620));
  // Shares its place with the time and the stock. `updatePromoItem` and `disablePromo` must
  // therefore hide the one whenever they show the other.
  finished_ = board_->addDynamicText(320, 160, "offerEnded", true, Fonts::BOOGALOO,
                                     Lettering::lines(50, Lettering::ON_BLUE), Lettering::around(SIDE, 590));
  // At scale 1.2 the list is about 382 wide, so 191 to the left of SIDE centres it in the column.
  buyers_ = board_->addComp<FriendsBuyersList>({{SCALE, 1.2}, {X, SIDE - 191}, {Y, 740}});
  // Buyers that were already known before the page was drawn are shown at once.
  if (const auto& known = PaymentLimitedPromoPayers::ME) updatePromoPayers(known->list);
  board_->addComp(make<HelpPurchaseBtn>(true, "SUPPORT_LIMITEDPROMO"),
                  {{X, (BOARD_WIDTH - HelpPurchaseBtn::LINK_WIDTH) / 2},
                   {Y, 1085},
                   {VISIBLE, HelpPurchaseBtn::available()}});
  addArrowToDeals({this, &StorePage::toDeals});

  Sounds::ME->playFx(SoundID::MIRSOLEN_STORE_2x1, {}, 1, Sounds::SOUND_TRANSFORM_VOLUME_60);
  delayCall2(
      {this, [] { ProductController::ME->notifyPaymentLimitedPromoScreen(&Screens::ME->LIMITED_PROMO); }}, 0);
}

// Keeps the present tile when the product is the same, so that repeated updates do not rebuild it.
// When the promo has no usable product, an old tile is removed and `itemAvailable_` stays null,
// which is why both callers test it afterwards.
void LimitedPromoPopup::showProduct(const PaymentLimitedPromo& promo) {
  auto product = std::dynamic_pointer_cast<VarloProduct>(promo.product());
  if (itemAvailable_ && itemAvailable_->item() == product) return;
  if (itemAvailable_) std::exchange(itemAvailable_, nullptr)->removeFromParent(true);
  if (!product) return;
  std::string kind(product->motionEquivalentCategory());
  itemAvailable_ = board_->addCompAt(  // added first, so that its glow is behind everything else
      0, make<PurchaseComponent>(kind, VarloIconNames::getPromoIconName(kind, product->item)),
      {{SCALE, 1.35}, {X, 90}, {Y, 470}});
  itemAvailable_->setItem(product, false, false, true);
  itemAvailable_->addImage("selo_2x1", {{NAME, "seal"}, {X, -14}, {Y, -18}});
}

void LimitedPromoPopup::updatePromoItem(const PaymentLimitedPromo& promo, Callback<> timeIsUp) {
  showProduct(promo);
  hide(finished_);
  show(caption_);
  stock_->visible(promo.stockPromo());
  time_->visible(promo.timePromo());
  if (promo.stockPromo()) {
    // A countdown may still be running from an earlier update, and its end would call `timeIsUp`
    // for an offer that has no time limit.
    time_->stop();
    stock_->text(std::to_string(promo.availableStock));
    // The singular is used for exactly one piece; zero takes the plural like the larger numbers.
    caption_->text(Dictio::upper(promo.availableStock == 1 ? "REMAINING" : "REMAINING<p>"));
  } else {
    time_->startSeconds(static_cast<double>(promo.remainingSeconds()), std::move(timeIsUp));
    caption_->text(Dictio::upper("endsIn") + ":");
  }
  if (!itemAvailable_) return;
  itemAvailable_->startDisplayAnima();
  itemAvailable_->enableProduct();
}

void LimitedPromoPopup::disablePromo() {
  // The page may have been opened after the end of the offer, when no update has shown the product
  // yet. Without a promo the tile stays as it is.
  if (PaymentLimitedPromo::ME) showProduct(*PaymentLimitedPromo::ME.ref());
  time_->stop();
  hide(caption_, time_, stock_);
  show(finished_);
  if (!itemAvailable_) return;
  itemAvailable_->disableProduct();
  itemAvailable_->alpha(0.6);
  itemAvailable_->stopDisplayAnima();
}

// --- its controller

void LimitedPromoPopupController::start(const Value::List& carry) {
  PlainScreenController::start(carry);
  // Forgets the state of an earlier visit. Otherwise an offer that ended while the page was closed
  // would count as ending now, and `updateStock` would close a popup.
  selling_ = false;
  updateStock();
}

/// Shows what is left of the offer. Must be called for each answer of the server about it, because the page
/// does not count down the stock by itself.
void LimitedPromoPopupController::updateStock() {
  auto page = comp<LimitedPromoPopup>();
  if (!page) return;
  const auto& promo = PaymentLimitedPromo::ME;
  // Stores the new state and returns the previous one, so `sold` without `selling_` means that the
  // offer has ended since the last call. A second call after the end finds both false and closes
  // nothing.
  bool sold = std::exchange(selling_, promo && promo->running());
  if (selling_) {
    page->updatePromoItem(*promo.ref(), {this, &LimitedPromoPopupController::updateStock});
    return VarloEvents::ME->LIMITEDPROMO_UPDATED.dispatch();
  }
  page->disablePromo();
  auto* popup = navigator()->popup();
  // A popup is closed only at the moment when the offer ends, and only if it was opened as one
  // that may be closed.
  if (sold && popup && popup->lastInvocation->closeable()) navigator()->releasePopup();
}

void LimitedPromoPopupController::updatePromoPayers(const PaymentLimitedPromoPayers& payers) {
  if (auto page = comp<LimitedPromoPopup>()) page->updatePromoPayers(payers.filteredList);
}

}  // namespace varlo
