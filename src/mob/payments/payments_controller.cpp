#include "mob/payments/payments_controller.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/money/main_stats.h"
#include "domain/navigation/screens.h"
#include "domain/player/player_info.h"
#include "domain/store/products.h"
#include "engine/data/protocol.h"
#include "engine/data/reports.h"
#include "engine/net/data_source_dispatcher.h"
#include "mob/device/core_mobile_services.h"
#include "mob/device/network_controller.h"
#include "mob/payments/payment_ledger.h"
#include "platform/core/loop.h"
#include "qorbin/log/tried.h"
#include "qorbin/log/utils.h"
#include "view/animation/juggler.h"

namespace mob {

namespace {

using State = PaymentLedger::State;

void logBalance(int step) {
  Utils::log("MobPaymentCommand:" + std::to_string(step) + " cash=" + std::to_string(MainStats::ME->cash()) +
             " coins=" + std::to_string(MainStats::ME->coins()));
}

void show(PopupScreen& popup, Value::List carry = {}) {
  if (popup.controller()) popup.trigger(nullptr, std::move(carry));
}

Ref<Product> productOf(const std::string& id) { return Products::ME ? Products::ME->getById(id) : nullptr; }

}  // namespace

void PaymentsController::setEngine(Ref<PaymentsEngine> engine) {
  if (engine_) throw MorveskError("already initiated");
  engine_ = std::move(engine);
}

void PaymentsController::initiate() {
  if (!engine_ || std::exchange(initiated_, true)) return;
  // create the ledger before the server sends its first balance, because the ledger compares its bookings
  // with that balance
  PaymentLedger::ME.get();
  for (auto* refusal : {&ErrorDto::NOT_VALIDATED, &ErrorDto::MAINTENANCE}) {
    refusal->listen({this, [this] { ++refusals_; }});
  }
  MorveskContext::ME->loginDataHandler
      .registerCommand<PaymentCheckFailed>(this, &PaymentsController::processPostPaymentFailed)
      .registerCommand<PaymentPendingToConsume>(this, &PaymentsController::processPostPaymentPendingConsume);
  engine_->initiate();
}

bool PaymentsController::isStoreAvailable() const {
  bool runs = engine_ && engine_->available();
  bool network = NetworkController::ME->network();
  int pid = PlayerInfo::ME->pid();
  if (runs && network && pid > 0) return true;
  Utils::log("STORE UNAVAILABLE:" + logText(engine_) + "," + logText(runs) + "," + logText(network) + "," +
             std::to_string(pid));
  return false;
}

bool PaymentsController::checkAvailable(const std::string& errorText) {
  if (isStoreAvailable()) return true;
  show(MorveskScreens::ME->STORE_UNAVAILABLE, {engine_ && engine_->available()});
  if (!errorText.empty()) Utils::logError(MorveskError(errorText), false);
  return false;
}

void PaymentsController::initiatePayment(const Product& product, const std::string& friendId) {
  if (PlayerInfo::ME->paymentDisabled) return Utils::logError(MorveskError("paymentDisabled"), false);
  if (!std::ranges::all_of(waiting_, &Waiting::late) || isGiving(product)) {
    show(MorveskScreens::ME->STORE_UNAVAILABLE, {false});  // "try later"
    return Utils::logError(MorveskError("PAYMENT ALREADY INITIATED"), false);
  }
  if (!checkAvailable()) return;
  // Sell nothing while the disk cannot be written: the purchase could not be noted there, and the player
  // might pay for nothing.
  if (!PaymentLedger::ME->writable()) {
    show(MorveskScreens::ME->STORE_UNAVAILABLE, {false});
    return CoreMobileServices::ME->tellNoSpace();
  }
  if (product.category == Product::GIFT) PaymentLedger::ME->giftFriend(product.id(), friendId);
  engine_->initiatePayment(product);
}

/// Whether this gift is being bought already. Meanwhile it cannot be bought for another friend, because the
/// ledger notes only one friend for each product.
bool PaymentsController::isGiving(const Product& product) const {
  auto same = [&](const Ref<MobPayment>& payment) { return payment->productId == product.id(); };
  return product.category == Product::GIFT &&
         (std::ranges::any_of(waiting_, same, &Waiting::payment) || std::ranges::any_of(gifts_, same));
}

std::string PaymentsController::giftFriend(const Product& product) const {
  return PaymentLedger::ME->giftFriend(product.id());
}

void PaymentsController::settleGift(const Product& product) {
  auto found = std::ranges::find(gifts_, product.id(), &MobPayment::productId);
  if (found == gifts_.end()) return;
  Ref<MobPayment> payment = *found;
  gifts_.erase(found);
  settleUnlessRefused(payment);
}

void PaymentsController::sessionRenewed() {
  // the server has refused to answer for the old session
  for (const auto& waiting : std::exchange(waiting_, {})) juggler->remove(waiting.report);
  if (engine_) engine_->loadInventory();
}

void PaymentsController::validatePayment(const Ref<MobPayment>& payment) {
  auto state = PaymentLedger::ME->state(*payment);
  if (state == State::DELIVERED) return engine_->consume(*payment);
  // the server has confirmed the purchase before, so do not ask it again
  if (state == State::CONFIRMED) return processPaymentValidated(payment);
  auto* earlier = waitingFor(*payment);
  if (state == State::BOOKED || (earlier && !earlier->late)) return;  // it is being handled
  if (!PaymentLedger::ME->ask(*payment)) return putOff();

  if (!earlier) earlier = &waiting_.emplace_back();
  earlier->payment = payment;
  earlier->report = juggler->delayCall({this, [this, payment] { unanswered(payment); }},
                                       earlier->late ? 4 * PATIENCE : PATIENCE);
  DataSourceDispatcher::ME->sendLogin(payment);
  logBalance(0);
}

/// Puts a purchase off, because the disk cannot be written. The purchase is not lost: later the store is
/// asked for all undelivered purchases.
void PaymentsController::putOff() {
  CoreMobileServices::ME->tellNoSpace();
  juggler->remove(std::exchange(nextLook_, nullptr));
  nextLook_ = juggler->delayCall({this, [this] { engine_->loadInventory(); }}, 4 * PATIENCE);
}

PaymentsController::Waiting* PaymentsController::waitingFor(const MobPayment& payment) {
  auto found =
      std::ranges::find_if(waiting_, [&](const Waiting& other) { return other.payment->equals(payment); });
  return found == waiting_.end() ? nullptr : &*found;
}

void PaymentsController::unanswered(const Ref<MobPayment>& payment) {
  auto* waiting = waitingFor(*payment);
  if (!waiting || !std::exchange(waiting->late, true)) {
    logBalance(2);
    std::string name(classOf(*payment));
    Utils::logError(RemoteDump("FAILED::" + name, RemoteDump::PAYMENT_UNANSWERED), false);
  }
  if (!waiting) return;
  PaymentLedger::ME->miss(*payment);
  // The server has not confirmed the purchase in time, so let `loadInventory` ask it again. Without a network
  // this is not needed: the old request is repeated when the network is back.
  if (NetworkController::ME->network()) engine_->loadInventory();
}

void PaymentsController::answered(const MobPayment& payment) {
  if (auto* waiting = waitingFor(payment)) juggler->remove(waiting->report);
  std::erase_if(waiting_, [&](const Waiting& other) { return other.payment->equals(payment); });
}

void PaymentsController::execute(const Ref<MobPayment>& payment) {
  logBalance(1);
  answered(*payment);
  juggler->delayCall({this,
                      [payment] {
                        logBalance(2);
                        Utils::logError(
                            RemoteDump(std::string(classOf(*payment)), RemoteDump::PAYMENT_ANSWERED), false);
                      }},
                     4);
  auto& ledger = *PaymentLedger::ME;
  if (ledger.state(*payment) == State::DELIVERED) return engine_->consume(*payment);
  if (ledger.state(*payment) == State::BOOKED) return;
  ledger.confirm(*payment);
  processPaymentValidated(payment);
}

template <class Work>
void PaymentsController::withHud(Work work) {
  MorveskContext::ME->HUD_SEMAPHORE.acquire({this, std::move(work)});
}

void PaymentsController::processPaymentValidated(const Ref<MobPayment>& payment) {
  withHud([this, payment] {
    // This function waits until there is a HUD. If the server has confirmed the purchase twice by then, it
    // runs twice. The money must be given only once.
    if (PaymentLedger::ME->state(*payment) != State::CONFIRMED) return;
    Utils::log("processPaymentValidated " + payment->productId);
    auto product = productOf(payment->productId);
    if (!product) {
      Utils::log("null product:\n" + logText(Products::ME ? Products::ME->list : LinkedList<Ref<Product>>()));
      return Utils::logError(MorveskError("null product"));
    }
    if (product->category == Product::GIFT) return passOnGift(payment, product);
    if (book(payment, product)) {
      // First tell the server the new balance, and then tell the store that the purchase is finished. In the
      // other order, the player could lose the money if the program ended in between.
      MainStats::ME->dispatchUpdate(true);
      MainStats::ME->whenDelivered({this, [this, payment] { settleUnlessRefused(payment); }});
    }
  });
}

/// Gives the player what he has bought, such as coins. False if that has failed and must be tried again.
bool PaymentsController::book(const Ref<MobPayment>& payment, const Ref<Product>& product) {
  auto& ledger = *PaymentLedger::ME;
  auto known = MainStats::ME->underway();
  StatsMoney before = MainStats::ME->told(), expected = before;
  if (!ledger.book(*payment, known, expected.add(hud()->purchaseMoney(*product)))) {
    putOff();
    return false;
  }
  bool failed = false;
  try {
    hud()->processPayment(product, true);
  } catch (const std::exception& error) {
    Utils::logError(error);
    // `processPayment` may have booked the money before it failed; the comparison of the balances below shows
    // whether it has
    failed = true;
  }
  StatsMoney after = MainStats::ME->told();
  if (after.equals(before) && (failed || !expected.equals(before))) {
    ledger.confirm(*payment);
    return false;
  }
  if (!after.equals(expected)) ledger.book(*payment, known, after);
  return true;
}

/// Lets the HUD send a bought gift to the friend.
void PaymentsController::passOnGift(const Ref<MobPayment>& payment, const Ref<Product>& product) {
  auto& ledger = *PaymentLedger::ME;
  if (!ledger.book(*payment, {MainStats::ME->told()}, MainStats::ME->told())) return putOff();
  gifts_.push_back(payment);
  if (tried([&] { hud()->processPayment(product, true); })) return;
  if (std::erase(gifts_, payment) > 0) ledger.confirm(*payment);
}

/// Finishes a purchase, unless the server has refused the player's new balance, or the note that he can send
/// a gift later. A refusal is handled later in this turn, so this function waits for the next turn.
void PaymentsController::settleUnlessRefused(const Ref<MobPayment>& payment) {
  Loop::ME->post({this, [this, payment, before = refusals_] {
                    if (refusals_ == before) return settle(payment);
                    PaymentLedger::ME->doubt(*payment);
                  }});
}

void PaymentsController::settle(const Ref<MobPayment>& payment) {
  PaymentLedger::ME->deliver(*payment);
  PaymentLedger::ME->giftFriend(payment->productId, "");
  settled_.push_back(payment);
  engine_->consume(*payment);
}

void PaymentsController::processPostPaymentFailed(const Ref<PaymentCheckFailed>& answer) {
  std::erase_if(waiting_,
                [&](const Waiting& waiting) { return waiting.payment->productId == answer->productId; });
  withHud([this, answer] {
    tellHud(answer->productId, false);
    show(MorveskScreens::ME->PURCHASE_UNCHECKED);
    if (checkAvailable("processPostPaymentFailed")) engine_->notifyPaymentCheckFailed(*answer);
  });
}

void PaymentsController::processPostPaymentPendingConsume(const Ref<PaymentPendingToConsume>& answer) {
  // Find the purchase that this answer belongs to. The product's id is enough for that, unless the player has
  // bought the same product before. Then the answer may be a late one to the earlier purchase, so the
  // transaction's id must match, too.
  bool boughtBefore = std::ranges::any_of(
      settled_, [&](const Ref<MobPayment>& payment) { return payment->productId == answer->productId; });
  auto found = std::ranges::find_if(waiting_, [&](const Waiting& waiting) {
    return waiting.payment->productId == answer->productId &&
           (!boughtBefore || waiting.payment->isTransaction(answer->transactionId));
  });
  if (found == waiting_.end()) return Utils::log("nobody waits for " + answer->toString());
  Ref<MobPayment> payment = found->payment;
  answered(*payment);

  // The server has confirmed this purchase before. If the player has not received it, for example because
  // that answer was lost, he gets it now.
  auto& ledger = *PaymentLedger::ME;
  auto state = ledger.state(*payment);
  if (state == State::BOOKED) return;
  if (state == State::CONFIRMED || state == State::MISSED) {
    ledger.confirm(*payment);
    return processPaymentValidated(payment);
  }
  ledger.deliver(*payment);
  if (checkAvailable("processPostPaymentPendingConsume")) settle(payment);
}

void PaymentsController::itemsLoaded(const Value& details) {
  withHud([details] {
    if (Products::ME) Products::ME->validatePrices();
    hud()->notifyProductsLoaded(details);
  });
}

/// Handles a purchase that has failed in the store. Does not forget the friend who was to get a gift: after a
/// double tap, one purchase may fail, but the other one still sends him the gift.
void PaymentsController::processPrePaymentFailed(const std::string& productId, bool userCancelled) {
  withHud([this, productId, userCancelled] {
    tellHud(productId, false);
    if (userCancelled) return Utils::log("userCancelled TRUE");
    show(MorveskScreens::ME->PURCHASE_NOT_COMPLETED);
  });
}

void PaymentsController::tellHud(const std::string& productId, bool success) {
  hud()->processPayment(productOf(productId), success);
}

void PaymentsController::dispatchErrorDialog(int errorId, const std::string& text, bool willRetry) {
  if (!text.empty() && !willRetry) show(MorveskScreens::ME->DIALOG, {text});
  Utils::log("errorId=" + std::to_string(errorId) + " network=" + logText(NetworkController::ME->network()) +
             " text=" + text + " willRetry=" + logText(willRetry));
  Utils::logError(MorveskError("dispatchErrorDialog"), false);
}

}  // namespace mob
