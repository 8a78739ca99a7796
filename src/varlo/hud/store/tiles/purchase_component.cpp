/*
 * Draws the tiles of the store and starts a purchase when one is pressed.
 * AbstractPurchaseComponent lays out the picture, amounts, stars and prices, and setItem fills
 * them from a product and makes the tile visible. PurchaseComponent adds the touch handling and
 * passes a click on as an event, together with the callback that processes the payment. It can
 * also put a tag for a limited promotion on the tile, which alternates between a caption and the
 * remaining stock or time until the promotion ends.
 */
#include "varlo/hud/store/tiles/purchase_component.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/store/product_controller.h"
#include "domain/texts/dictio.h"
#include "engine/analytics/analytics.h"
#include "qorbin/platform_identity.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/common_particle.h"
#include "varlo/components/icon_names.h"
#include "varlo/components/lettering.h"
#include "varlo/components/scroll/page_slider.h"
#include "varlo/components/timer_label.h"
#include "varlo/features/store/process_payment_controller.h"
#include "varlo/hud/store/screen/store_screen_controller.h"
#include "varlo/hud/store/tiles/store_page.h"
#include "varlo/sounds/touch_sounds.h"
#include "view/text/dynamic_text.h"

namespace varlo {

namespace {

constexpr int TAG_Y = 402;

// Compares the name with the 18 pictures of three kinds in six sizes, so the constructor can
// refuse an unknown picture before anything is drawn.
bool isPackPicture(const std::string& name) {
  for (const char* kind : {"CASH", "COINS", "COMBO"}) {
    for (int size = 1; size <= 6; ++size) {
      if (VarloIconNames::getPromoIconName(kind, size) == name) return true;
    }
  }
  return false;
}

}  // namespace

void PurchaseBg::draww() {
  const char* picture = kind_ == VarloProduct::CASH    ? "store_btn_cash"
                        : kind_ == VarloProduct::COINS ? "store_btn_coins"
                        : kind_ == VarloProduct::COMBO ? "store_btn_combo"
                                                       : nullptr;
  if (!picture) throw MorveskError("Invalid product: " + kind_);
  addImage(picture);
}

// --- what a tile shows

AbstractPurchaseComponent::AbstractPurchaseComponent(std::string kind, std::string iconName, bool mostPopular,
                                                     bool bestOffer)
    : kind_(std::move(kind)),
      iconName_(std::move(iconName)),
      tagKey_(mostPopular ? "mostPopular"
              : bestOffer ? "bestOffer"
                          : nullptr) {
  // Checks the member and not the parameter, which has been moved from by now. If both flags are
  // set, mostPopular decides the tag.
  if (!isPackPicture(iconName_)) throw MorveskError("invalid icon name: " + iconName_);
}

void AbstractPurchaseComponent::draww() {
  name(iconName_);
  // Everything printed on the tile belongs to face, so a press can push it all down by moving one
  // component.
  face = addComp();
  face->addComp(make<PurchaseBg>(kind_));
  // Needs the background to be in place, because setIcon inserts the picture at index 1, directly
  // above it.
  setIcon(iconName_);
  amounts_ = face->addComp(make<PackAmounts>(254, 84), {{X, 28}, {Y, 208}});
  stars_ =
      face->addText(266, 30, "", Fonts::BOOGALOO, Lettering::line(23, {0x6B35A0, 0}), {{X, 22}, {Y, 287}});
  fullPrice_ =
      face->addText(104, 40, "", Fonts::BOOGALOO, Lettering::line(26, {0xDDE6FA, 0}), {{X, 28}, {Y, 347}});
  strike_ =
      face->addImage("store-pricedown", {{COLOR, 0xFF5A45}, {WIDTH, 104}, {HEIGHT, 8}, {X, 28}, {Y, 364}});
  price_ = face->addText(250, 64, "", Fonts::BOOGALOO, Lettering::line(42), {{NAME, "price"}, {Y, 334}});
  if (tagKey_) {
    featuredTag = face->addComp({{X, 30}, {Y, TAG_Y}});
    featuredTag->addImage("bottom_tag");
    featuredTag->addDynamicText(180, 34, tagKey_, true, Fonts::BOOGALOO, Lettering::line(22, {0x4A220D, 0}),
                                {{X, 35}, {Y, 4}});
  }
  // The tile has no product yet. It appears when setItem is called.
  hide();
}

void AbstractPurchaseComponent::setIcon(const std::string& name) {
  if (icon_) icon_->removeFromParent(true);
  icon_ = face->addImageAt(1, name);
  placeIcon(*icon_, 208, TILE_WIDTH / 2.0, 106);
}

void AbstractPurchaseComponent::setItem(const Ref<Product>& item, bool doubleOffer, bool updateIcon,
                                        bool hideOriginalPrice) {
  // The text fields are created by drawing, so a tile that is not drawn yet must be drawn before
  // it is filled.
  if (!isDrawn()) draw();
  item_ = item;
  show();
  // No crossed-out price is shown for a double offer, on iOS or when the caller asks for none. An
  // empty string tells setPrices so.
  bool plain =
      doubleOffer || hideOriginalPrice || &VarloContext::ME->platformServices()->platform() == &Platform::IOS;
  setPrices(item->myPrice->label(), plain ? "" : ProductsController::ME->resolveOriginalPrice(*item));
  StatsMoney money = *item->money;
  // A double offer shows 100 coins as 200. A pack with both cash and coins keeps its amounts as
  // they are.
  amounts_->set(doubleOffer && !money.cashAndCoins() ? money.multiply(2) : money);
  if (updateIcon) setIcon(VarloIconNames::getPromoIconName(item->category, item->item));
  auto pack = std::dynamic_pointer_cast<VarloProduct>(item);
  int stars = pack ? pack->glimlets : 0;
  // Writes an empty text when there are no stars, so that nothing remains from an earlier product.
  stars_->text(stars > 0 ? Dictio::upper(stars == 1 ? "moreStar" : "moreStars", {{"stars", stars}}) : "");
}

void AbstractPurchaseComponent::setPrices(const std::string& price, const std::string& fullPrice) {
  // The old price and its line take up x from 28 to 132, so a reduced price starts at 134 and gets
  // a narrower field. Without a reduction the price uses almost the whole width, from 30 to 280.
  bool reduced = !fullPrice.empty();
  fullPrice_->text(fullPrice);
  strike_->visible(reduced);
  price_->text(price);
  price_->x(reduced ? 134 : 30);
  price_->width(reduced ? 150 : 250);
}

void AbstractPurchaseComponent::startDisplayAnima() {
  if (!isDrawn()) draw();
  // A glow that is already there means the effect is running, so a second call changes nothing.
  if (glow_) return;
  // Index 0 puts the glow behind face. It is a child of the tile itself, so it does not move when
  // face is pressed down.
  glow_ = addImageAt(0, "2x1_bg", Lettering::around(TILE_WIDTH / 2.0, TILE_HEIGHT / 2.0));
  glow_->touchable(false);
  sparkle_ = make<CommonParticle>("vipIconShine", this, TILE_WIDTH / 2, 100);
  sparkle_->start();
}

void AbstractPurchaseComponent::stopDisplayAnima() {
  // Can be called when no effect is running, as dispose and hideHotSaleTag do.
  if (glow_) std::exchange(glow_, nullptr)->removeFromParent(true);
  sparkle_ = nullptr;
}

void AbstractPurchaseComponent::dispose() {
  stopDisplayAnima();
  TouchableComponent::dispose();
}

// --- buying

void PurchaseComponent::draww() {
  // Creates face, which the handlers below move.
  AbstractPurchaseComponent::draww();
  // an invisible area, so that the whole tile can be pressed
  addQuad(TILE_WIDTH, TILE_HEIGHT, 0, {{ALPHA, 0}});
  PRESS.listen({this, &PurchaseComponent::onPress});
  RELEASE.listen({this, [this] { face->y(0); }});
  CLICK.listen({this, &PurchaseComponent::onClick});
}

void PurchaseComponent::enableProduct() {
  alpha(1);
  enable();
}

void PurchaseComponent::disableProduct() {
  alpha(0.84);
  // Lifts the face again in case the tile is disabled while it is pressed. There is no face before
  // drawing.
  if (face) face->y(0);
  disable();
}

void PurchaseComponent::onPress() {
  // While the page slides, the touch is part of a swipe, so the tile does not react as if it were
  // pressed.
  if (!StoreScreenController::ME->pageSliding()) face->y(5);
}

void PurchaseComponent::onClick() {
  // Comes first, so that no click is tracked and no purchase begun for a tile that was never
  // filled.
  if (!item()) throw MorveskError("item is null");
  TouchSounds::softClick();
  Analytics::ME->track(storeEvent(AnalEvent("PAYMENT_INIT").withIntParam("store_item", item()->item))
                           .withStrParam("beautiful_price", item()->myPrice->label()));
  auto& store = *StoreScreenController::ME;
  store.destroyFirstPurchaseTimeout();
  ProcessPaymentController::ME->BUY_CREDITS_CLICK_EVENT.dispatch(
      item(), iconName(), {&store, &StoreScreenController::processPayment});
}

// --- two for one

void PurchaseComponent::showHotSaleTag() {
  // Removes an older tag first, so repeated calls do not stack tags. Without a promotion this is
  // all the method does. The order matters, because this call also stops the glow that
  // startDisplayAnima switches on below.
  hideHotSaleTag();
  const auto& promo = PaymentLimitedPromo::ME;
  if (!promo) return;
  startDisplayAnima();
  hide(featuredTag);
  hotSale_ = face->addComp({{NAME, "hotSale"}});
  hotSale_->addImage("selo_2x1", {{X, -14}, {Y, -18}});
  hotSale_->addImage("bottom_tag_2x1", {{X, 25}, {Y, TAG_Y - 2}});
  const Props onStrip{{X, 70}, {Y, TAG_Y + 3}};
  const Props ink = Lettering::line(26, Lettering::WHITE);
  // Shares its place with value_, so only one of the two may be visible. It starts hidden.
  caption_ = hotSale_->addDynamicText(170, 40, promo->stockPromo() ? "REMAINING<p>" : "willendin", true,
                                      Fonts::BOOGALOO, ink, onStrip, {{VISIBLE, false}});
  if (promo->stockPromo()) {
    value_ = stock_ = hotSale_->addText(170, 40, "", Fonts::BOOGALOO, ink, onStrip);
    updateStokPromo(*promo.ref());
    // An ended promotion keeps its closing word. The early return skips alternate, which would
    // hide the tag if the promotion no longer runs.
    if (promo->availableStock <= 0) return stock_->text(Dictio::upper("ended"));
  } else {
    auto time = hotSale_->addObject(make<TimerLabel>(170, 40, 26, 0xFFFFFF), onStrip);
    value_ = time;
    if (promo->remainingSeconds() <= 0) return time->end(Dictio::upper("timesup"));
    time->startSeconds(static_cast<double>(promo->remainingSeconds()),
                       {this, &PurchaseComponent::hideHotSaleTag});
  }
  // Begins with the stock or time, which stays for six seconds. The caption then shows for two, so
  // a cycle takes eight.
  alternate(false);
}

void PurchaseComponent::alternate(bool caption) {
  // Checked at each change, so a promotion that ends in between takes its tag away at the next
  // one.
  if (!PaymentLimitedPromo::ME->running()) return hideHotSaleTag();
  caption_->visible(caption);
  value_->visible(!caption);
  delayCall("delayPromo",
            juggler->delayCall({this, [this, caption] { alternate(!caption); }}, caption ? 2 : 6));
}

void PurchaseComponent::hideHotSaleTag() {
  // The waiting call must go first. It would otherwise switch the caption and value of a tag that
  // has been removed.
  destroyCall("delayPromo");
  if (hotSale_) std::exchange(hotSale_, nullptr)->removeFromParent(true);
  // From now on updateStokPromo does nothing until a new stock tag is shown.
  stock_ = nullptr;
  stopDisplayAnima();
}

void PurchaseComponent::updateStokPromo(const PaymentLimitedPromo& promo) {
  int left = promo.availableStock;
  // Has an effect only while a stock tag is shown. One offer or fewer uses the singular text.
  if (stock_) stock_->text(Dictio::upper(left > 1 ? "totalOffers" : "totalOffer", {{"total", left}}));
}

}  // namespace varlo
