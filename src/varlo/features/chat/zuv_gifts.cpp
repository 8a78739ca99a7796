// Gifts that the player buys for friends. A paid gift must not get lost. So its purchase stays open until the
// server has confirmed the gift. If the gift cannot be sent, an integer flag counts it instead, and the
// player can send it later without paying again.

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/flags/flags.h"
#include "domain/store/products.h"
#include "engine/data/reports.h"
#include "mob/payments/payments_controller.h"
#include "platform/app/app.h"
#include "qorbin/log/utils.h"
#include "varlo/features/chat/zuv_controller.h"

namespace varlo {

namespace {

int spareFlagOf(const Product& product) { return Product::SPARE_GIFT_OFFSET + product.item; }

}  // namespace

std::vector<Ref<Product>> ZuvController::getGiftItems() {
  if (!Products::ME) return {};
  auto items = Products::ME->getPurchaseItems(Product::GIFT);
  return {items.begin(), items.end()};
}

int ZuvController::getSpareGifts(const Product& product) const {
  auto leaving = std::ranges::count_if(
      gifts_, [&](const GiftUnderWay& gift) { return gift.spare && gift.product->item == product.item; });
  return std::max(IFlagsController::ME->retrieve(spareFlagOf(product)) - static_cast<int>(leaving), 0);
}

bool ZuvController::tryGiftSparePurchase(const Ref<Product>& product, const ZuvContact& contact) {
  if (getSpareGifts(*product) == 0) return false;
  sendGift(product, contact, true);
  Utils::logError(RemoteDump("SPARE_GIFT", RemoteDump::SPARE_GIFT), false);
  return true;
}

void ZuvController::purchaseGift(const Ref<Product>& product, const ZuvContact& contact) {
  MorveskContext::ME->platformServices()->initiatePayment(product, contact.friendMember()->zuser->id());
}

Ref<ZuvContact> ZuvController::getHoldingPurchasedGiftFriend(const Product& product) const {
  if (!chats_ || product.category != Product::GIFT) return nullptr;
  return chats_->retrieveContact(PaymentsController::ME->giftFriend(product));
}

bool ZuvController::tryGiftPurchased(const Ref<Product>& product) {
  if (product->category != Product::GIFT) return false;
  if (chats_ || !active_ || PaymentsController::ME->giftFriend(*product).empty()) {
    handOver(product);
  } else {  // wait until the chats are loaded, because the list of friends comes with them
    ZUV_SEMAPHORE.acquire({this, [this, product] { handOver(product); }});
  }
  return true;
}

void ZuvController::handOver(const Ref<Product>& product) {
  if (auto contact = getHoldingPurchasedGiftFriend(*product)) return sendGift(product, *contact, false);
  keepGift(product);
  Utils::logError(MorveskError("SPARE_GIFT product not mapped to a zuvcontact"), false);
}

void ZuvController::sendGift(const Ref<Product>& product, const ZuvContact& contact, bool spare) {
  auto request = make<ZuvGift>(contact);
  request->item = product->item;
  gifts_.push_back({request, product, spare});
  send(request,
       {this, [this, own = Weak<ZuvGift>(request)](bool answered) { endGift(own.get(), answered); }});
}

/// Completes the sending of a gift when the server confirms it. The confirmation arrives as a message in the
/// chat.
void ZuvController::checkMyGift(const Ref<ZuvChat>& chat, const ZuvMessage& message) {
  auto* event = dynamic_cast<const ZuvMetaMessage*>(&message);
  if (!event || !event->me() || event->action() != ZuvMetaMessage::GIFTED || !chat->contact()) return;
  auto found = std::ranges::find_if(gifts_, [&](const GiftUnderWay& gift) {
    return chat->containsUser(*gift.request->friendUser) &&
           event->object() == std::to_string(gift.product->item);
  });
  if (found == gifts_.end()) return;
  GiftUnderWay gift = *found;
  gifts_.erase(found);
  if (gift.spare) {
    IFlagsController::ME->decrement(spareFlagOf(*gift.product));
  } else {
    PaymentsController::ME->settleGift(*gift.product);
  }
  services_->notifyGiftPurchased(std::static_pointer_cast<ZuvContact>(chat), gift.product);
}

/// Called when the request that sends a gift has ended. If the server has not confirmed the gift by now, it
/// was not delivered.
void ZuvController::endGift(const ZuvGift* request, bool answered) {
  auto found = std::ranges::find_if(gifts_, [&](const auto& gift) { return gift.request.get() == request; });
  if (found == gifts_.end()) return;
  GiftUnderWay gift = *found;
  gifts_.erase(found);
  auto contact = chats_ ? chats_->retrieveContact(request->friendUser->id()) : nullptr;
  bool gone = gift.spare && answered && contact && contact->takesGifts();
  if (gone) IFlagsController::ME->remove(spareFlagOf(*gift.product));
  if (!gift.spare) keepGift(gift.product);
  services_->notifyGiftNotSent(gone ? GiftOutcome::GONE : GiftOutcome::KEPT);
}

void ZuvController::keepGifts(bool forGood) {
  if (!forGood || App::ME->ending()) return;
  for (const auto& gift : std::exchange(gifts_, {})) {
    if (!gift.spare) keepGift(gift.product);
  }
}

void ZuvController::keepGift(const Ref<Product>& product) {
  int flag = spareFlagOf(*product);
  IFlagsController::ME->persist(flag, IFlagsController::ME->retrieve(flag) + 1,
                                {this, [product] { PaymentsController::ME->settleGift(*product); }});
}

}  // namespace varlo
