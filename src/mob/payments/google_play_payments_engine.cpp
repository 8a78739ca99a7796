/*
 * Carries a purchase from the phone's billing service to the game's server and back. `initiate`
 * attaches the listeners and waits for the license key before it starts the service. The first
 * ready event releases `PRODUCTS_LOAD`, after which `productsArrived` asks for the owned items and
 * the prices. A successful purchase only reloads the inventory, and `validate` passes what the
 * store lists to `PaymentsController`. `consume` relies on the tokens that `inventoryLoaded` put
 * into `owned_`, so it refuses to work before the first inventory.
 */
#include "mob/payments/google_play_payments_engine.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/player/player_info.h"
#include "domain/store/products.h"
#include "domain/texts/dictio.h"
#include "mob/device/network_controller.h"
#include "mob/payments/products_manager.h"
#include "platform/core/random.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"
#include "qorbin/text/text_utils.h"
#include "view/animation/juggler.h"

namespace mob {

namespace {

// The store's error codes.
constexpr int FAILED = 6;
constexpr int UNREACHABLE = -1001;
constexpr int UNKNOWN = 4040;

/// What is sold and its price, such as "2,000 Chips" and "$0.99". A product without coins or cash is named by
/// its title.
std::string offerOf(const Product& product) {
  std::string goods;
  for (auto [amount, unit] : {std::pair{product.money->cash, "Cash[p]"}, {product.money->coins, "Coin[p]"}}) {
    // An amount of zero is left out, and two amounts are joined by " + ". With 0 cash and 2000
    // coins the text starts with the 2,000.
    if (amount)
      goods += (goods.empty() ? "" : " + ") + TextUtils::formatNumber(amount) + " " + Dictio::get(unit);
  }
  if (goods.empty()) goods = Dictio::get(product.titleKey);
  return product.myPrice ? goods + "\n" + product.myPrice->label() : goods;
}

bool chance(double share) { return Random::ME->next() < share; }

// Null means either that the products have not arrived or that none has this id, so callers must
// check the result.
Ref<Product> byStoreId(const std::string& itemId) {
  return Products::ME ? Products::ME->getByStoreId(itemId) : nullptr;
}

}  // namespace

// The type is also a mark: `detailsLoaded` recognizes by it which products have received a price
// from the store.
class GoogleProductPrice final : public ProductPrice {
 public:
  GoogleProductPrice(std::string label, double priceInUSD, std::int64_t priceMicros)
      : ProductPrice(priceInUSD), label_(std::move(label)) {
    // Both fields count millionths of the currency unit, so a price of 0.99 is 990000 in either.
    price = static_cast<double>(priceMicros);
    microPrice = priceMicros;
  }
  std::string label() const override { return label_; }

 private:
  std::string label_;
};

// `created_` is settled in `initiate`, but the service may stop running later, so this is asked
// again before each request.
bool GooglePlayPaymentsEngine::available() const { return created_ && Billing::ME->running(); }

void GooglePlayPaymentsEngine::initiate() {
  auto& billing = *Billing::ME;
  bool supported = billing.supported();
  created_ = supported && billing.create();
  if (!created_) {
    if (!MorveskContext::ME->device) return;
    return Utils::logError(MorveskError("billing is not supported: " + logText(supported)), false);
  }
  Utils::log("billing supported");
  // The listeners must be in place before `start`, or the first ready event could be missed and
  // `PRODUCTS_LOAD` would stay closed.
  listen();
  auto& context = *MorveskContext::ME;
  // The server confirms a purchase by sending the same payment back, and this hands it to the
  // controller.
  context.loginDataHandler.registerCommand<GooglePayment>(PaymentsController::ME.get(),
                                                          &PaymentsController::execute);
  context.PRODUCTS_LOAD.acquire({this, &GooglePlayPaymentsEngine::productsArrived});
  // Handles product lists that arrive later. Before `PRODUCTS_LOAD` is released nothing is done
  // here, because its release calls `productsArrived` itself.
  ProductsManager::LOADED.listen({this, [this] {
                                    if (MorveskContext::ME->PRODUCTS_LOAD.released()) productsArrived();
                                  }});
  // `start` reads the license key from the properties, so it has to wait for the keys.
  context.LICENSE_KEYS.acquire({this, &GooglePlayPaymentsEngine::start});
}

void GooglePlayPaymentsEngine::listen() {
  auto& billing = *Billing::ME;
  // Logs the event before handling it. `log` also calls `react` when there is an error text, so a
  // handler may find that the inventory has been requested and `consumptionQueue_` changed
  // already.
  auto hear = [this](Billing::Event& event, const char* name, auto handler) {
    event.listen({this, [this, name, handler](const BillingEvent& content) {
                    log(name, content);
                    (this->*handler)(content);
                  }});
  };
  using Engine = GooglePlayPaymentsEngine;
  hear(billing.serviceReady, "SERVICE_READY", &Engine::serviceReady);
  hear(billing.inventoryLoaded, "INVENTORY_LOADED", &Engine::inventoryLoaded);
  hear(billing.detailsLoaded, "ITEM_DETAILS_LOADED", &Engine::detailsLoaded);
  hear(billing.consumptionSucceeded, "CONSUME_SUCCEEDED", &Engine::consumed);
  hear(billing.purchaseFailed, "PURCHASE_FAILED", &Engine::purchaseFailed);
  hear(billing.consumptionFailed, "CONSUME_FAILED", &Engine::consumptionFailed);
  // Nothing is delivered from this event. The new item is found in the inventory and validated
  // there, on the same path as a purchase left over from an earlier run.
  billing.purchaseSucceeded.listen({this, [this](const BillingEvent& event) {
                                      log("PURCHASE_SUCCEEDED", event);
                                      loadInventory();
                                    }});
  billing.inventoryFailed.listen({this, [this](const BillingEvent& event) {
                                    log("INVENTORY_FAILED", event);
                                    ++inventoryLoadsFails_;
                                    retryLater(inventory_);
                                  }});
  billing.detailsFailed.listen({this, [this](const BillingEvent& event) {
                                  log("ITEM_DETAILS_FAILED", event);
                                  // Other errors are not retried here, unlike a failed inventory,
                                  // which is retried whatever the error.
                                  if (event.errorId == FAILED || event.errorId == UNREACHABLE)
                                    retryLater(details_);
                                }});
  billing.serviceNotSupported.listen({this, [this](const BillingEvent& event) {
                                        log("SERVICE_NOT_SUPPORTED", event);
                                        Utils::logError(MorveskError("iabBillingServiceNotSupported"), false);
                                      }});
}

void GooglePlayPaymentsEngine::start() {
  Utils::log("starting the billing service");
  Billing::ME->start(Utils::props().asString("AndroidLicenseKey"));
}

void GooglePlayPaymentsEngine::productsArrived() {
  // `loadProducts` throws when there are no ids, so leave before calling it.
  if (!Products::ME) return Utils::log("no products yet");
  loadInventory();
  loadProducts();
}

void GooglePlayPaymentsEngine::serviceReady(const BillingEvent&) {
  // `exchange` returns the old value, so this branch is taken once. The release leads to
  // `productsArrived`, which sends the first requests.
  if (!std::exchange(serviceReady_, true)) {
    return MorveskContext::ME->PRODUCTS_LOAD.release("ENGINE_STARTED");
  }
  // The store was disconnected, and has forgotten which items it was asked to consume. `loadInventory` asks
  // it again.
  consumptionQueue_.clear();
  loadInventory();
}

void GooglePlayPaymentsEngine::initiatePayment(const Product& product) {
  if (PlayerInfo::ME->paymentDisabled) return Utils::logError(MorveskError("paymentDisabled"), false);
  Utils::log("purchase " + product.storeId);
  if (available()) Billing::ME->purchase(product.storeId, offerOf(product));
}

void GooglePlayPaymentsEngine::loadInventory() {
  Utils::log("loadInventory " + logText(available()));
  if (available()) Billing::ME->loadInventory();
}

void GooglePlayPaymentsEngine::inventoryLoaded(const BillingEvent& event) {
  ++inventoryLoadsHits_;
  inventory_.attempts = 0;
  // Start afresh, so that items the store no longer lists lose their tokens.
  owned_.clear();
  for (const auto& purchase : event.purchases) owned_[purchase.itemId] = purchase.token;
  // A second loop, because a validation may lead to `consume`, which needs the complete `owned_`.
  // An exception in one purchase does not keep the others from being validated.
  for (const auto& purchase : event.purchases) guarded([&] { validate(purchase); });
}

void GooglePlayPaymentsEngine::validate(const BillingPurchase& purchase) {
  auto product = byStoreId(purchase.itemId);
  if (!product) {
    // The player has paid for an item that is not in the list of products. Perhaps the list has not arrived
    // yet, so only log this. The store will report the item again.
    Utils::log("owned and not on sale: " + purchase.itemId);
    return Utils::logError(MorveskError("no product for an owned item"), false);
  }
  auto payment = make<GooglePayment>();
  payment->productId = product->id();
  payment->googleId = purchase.itemId;
  payment->orderId = purchase.orderId;
  // `consume` later compares this token with the one in `owned_`, and the ledger uses it as the
  // proof of the purchase.
  payment->token = purchase.token;
  Utils::log(payment);
  PaymentsController::ME->validatePayment(payment);
}

void GooglePlayPaymentsEngine::loadProducts() {
  auto ids = Products::ME ? Products::ME->getStoreIds() : std::vector<std::string>();
  if (ids.empty()) throw MorveskError("no products");
  Utils::log(ids);
  if (available()) Billing::ME->loadDetails(ids);
}

void GooglePlayPaymentsEngine::detailsLoaded(const BillingEvent& event) {
  Value::Record details;
  for (const auto& item : event.details) {
    auto product = byStoreId(item.itemId);
    if (!product) {
      Utils::log(item.itemId + " FROM STORE NOT MAPPED");
      continue;
    }
    std::string label = MobPaymentUtils::adjustPrice(item.price);
    // `details` is empty until the first known item has been added, so one price per answer is
    // dumped as a sample.
    if (details.empty()) {
      Utils::logRemote("PRICEDUMPGOOGLE::" + item.price + ":" + label + ":" + item.currency + ":" +
                       std::to_string(item.priceMicros));
    }
    // The store's answer has no price in dollars, so carry it over from the price that is about to
    // be replaced.
    double usd = product->myPrice ? product->myPrice->priceInUSD : 0;
    product->myPrice = make<GoogleProductPrice>(label, usd, item.priceMicros);
    details.emplace_back(item.itemId, Value::Record{{"price", item.price}, {"currency", item.currency}});
    itemsLoaded_.insert(item.itemId);
  }
  for (const auto& product : Products::ME ? Products::ME->list : LinkedList<Ref<Product>>()) {
    if (!std::dynamic_pointer_cast<GoogleProductPrice>(product->myPrice)) {
      Utils::log("product=" + product->id() + " NOT RETRIEVED FROM STORE");
    }
  }
  details_.attempts = 0;
  // The prices are here, so a waiting retry is pointless. `pending` must become null, or
  // `retryLater` would never schedule another one.
  juggler->remove(std::exchange(details_.pending, nullptr));
  PaymentsController::ME->itemsLoaded(details);
}

void GooglePlayPaymentsEngine::purchaseFailed(const BillingEvent& event) {
  // Without an item there is no product whose purchase could be reported as failed.
  if (event.itemId.empty()) return;
  auto product = byStoreId(event.itemId);
  PaymentsController::ME->processPrePaymentFailed(product ? product->id() : event.itemId,
                                                  event.errorId == Billing::CANCELLED);
}

void GooglePlayPaymentsEngine::consume(const MobPayment& payment) {
  auto* google = dynamic_cast<const GooglePayment*>(&payment);
  if (!google) return;
  const std::string& item = google->googleId;
  Utils::log("consume " + item + " " + logText(available()) + " inventory " +
             std::to_string(inventoryLoadsHits_) + "/" + std::to_string(inventoryLoadsFails_) + " consumed " +
             std::to_string(consumeSuccesses_) + "/" + std::to_string(consumeFails_));
  // Until an inventory has arrived `owned_` is empty, and the token could not be compared.
  if (!available() || inventoryLoadsHits_ == 0) {
    return Utils::logError(MorveskError("cannot consume product"), false);
  }
  // If the player has bought the item again since this payment, the store has a new token for it. Do not
  // consume the item then: the store would count the new purchase as delivered.
  auto owned = owned_.find(item);
  if (owned == owned_.end() || owned->second != google->token) return;
  // The set keeps a second request from being sent while the first is unanswered. Insert before
  // asking, so that the answer finds the entry to erase.
  bool added = consumptionQueue_.insert(item).second;
  Utils::log("added=" + logText(added) + " loaded=" + logText(itemsLoaded_.contains(item)),
             consumptionQueue_);
  if (added) Billing::ME->consume(item);
}

void GooglePlayPaymentsEngine::consumed(const BillingEvent& event) {
  ++consumeSuccesses_;
  consumptionQueue_.erase(event.itemId);
  // A repeated `consume` for this payment now finds no token and returns.
  owned_.erase(event.itemId);
}

void GooglePlayPaymentsEngine::consumptionFailed(const BillingEvent& event) {
  ++consumeFails_;
  // Erase first: otherwise the next `consume` would find the item in the queue and send nothing.
  consumptionQueue_.erase(event.itemId);
  // The store has failed to consume the item, and the player cannot buy it again until that succeeds.
  // `loadInventory` starts the next attempt.
  if (event.errorId == FAILED && consumeFails_ < MOST_CONSUME_FAILURES) loadInventory();
}

void GooglePlayPaymentsEngine::log(const char* name, const BillingEvent& event) {
  std::string line = std::string(name) + " " + event.type;
  if (!event.itemId.empty()) line += " item=" + event.itemId;
  if (event.purchaseTime) line += " time=" + std::to_string(event.purchaseTime);
  if (!event.details.empty()) line += " details=" + std::to_string(event.details.size());
  if (event.errorId) line += " error=" + std::to_string(event.errorId) + " " + event.errorText;
  Utils::log(line);
  for (const auto& purchase : event.purchases) {
    Utils::log("owned: " + purchase.itemId + " " + purchase.itemType + " " + purchase.orderId + " " +
               std::to_string(purchase.time));
  }
  // All billing events that the engine hears pass through here, so this is the one place where
  // error texts are acted on.
  if (!event.errorText.empty()) react(event);
}

/// Decides by the store's error text what to do after any failed call.
void GooglePlayPaymentsEngine::react(const BillingEvent& event) {
  // The comparison is exact, including upper and lower case, and the first matching branch wins.
  auto says = [&](const char* words) { return event.errorText.find(words) != std::string::npos; };
  if (says("Item Already Owned")) {
    // The store has not consumed the item yet, so the player cannot buy it again. Forget the earlier request,
    // or `consume` would not send a new one.
    consumptionQueue_.erase(event.itemId);
    loadInventory();
    logError(event.type, "Item Already Owned");
  } else if (says("response: 4:")) {  // the item cannot be sold: perhaps the player owns it already
    loadInventory();
    logError(event.type, "response: 4:");
  } else if (says("A purchase is already in progress")) {
    logError(event.type, "A purchase is already in progress");
    // Restart the service to get rid of the stuck purchase. When it is ready again, `serviceReady`
    // clears the queue and reloads the inventory.
    Billing::ME->stop();
    start();
  } else if (event.errorId == UNKNOWN || event.errorId == UNREACHABLE ||
             (event.errorId != Billing::CANCELLED && event.errorId != FAILED && chance(0.1))) {
    // Unknown and unreachable are always passed on, cancelled and failed never, and of the other
    // codes about one in ten.
    logError(event.type, event.errorText);
  }
}

void GooglePlayPaymentsEngine::logError(const std::string& type, const std::string& text) {
  // Without a network, errors are expected and are not reported.
  if (!NetworkController::ME->network()) return;
  Utils::log(type, text);
  Utils::logError(Error("GooglePlayPaymentsEngine: " + type, 0, "GooglePlayPaymentsEngineError"), false);
}

void GooglePlayPaymentsEngine::retryLater(Retry& retry) {
  // Several failures within the interval share one retry. The callback keeps a reference, so
  // `retry` must live as long as the engine, as its two members do.
  if (!retry.pending)
    retry.pending = juggler->delayCall({this, [this, &retry] { retryNow(retry); }}, RETRY_INTERVAL);
}

void GooglePlayPaymentsEngine::retryNow(Retry& retry) {
  // The call has fired. Clear it first, or `retryLater` below would believe that one is still
  // waiting.
  retry.pending = nullptr;
  bool network = NetworkController::ME->network();
  Utils::log(std::string(retry.name) + " retry " + std::to_string(retry.attempts) + " " + logText(network));
  if (!network) return retryLater(retry);  // do not use up a retry while there is no network
  // With `MOST_RETRIES` at 2, a request that keeps failing is sent three times: at once and after
  // two waits. The third wait ends with 3 attempts and gives up.
  if (++retry.attempts <= MOST_RETRIES) return (this->*retry.ask)();
  // The next failure starts a new series.
  retry.attempts = 0;
  if (chance(0.05)) logError(std::string(retry.name) + " TENTATIVES", "");
}

}  // namespace mob
