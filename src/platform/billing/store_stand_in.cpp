/*
 * Simulates a store whose purchases live as one JSON list in `DeviceStore`. Apart from `start`, a
 * call first asks `goesWell` whether a test has prepared its outcome, then does its work and ends
 * in `answer` or `fail`. A purchase without a prepared outcome goes through `ask` and its dialog
 * to `deliver`, which stores the item before it reports success. Work that touches the stored list
 * runs inside `attempt`, so that a thrown `Error` becomes a failure event.
 */
#include "platform/billing/store_stand_in.h"

#include <algorithm>

#include "platform/core/clock.h"
#include "platform/core/loop.h"
#include "platform/core/random.h"
#include "platform/data/json.h"
#include "platform/device/device_info.h"
#include "platform/device/dialogs.h"
#include "platform/files/encrypted_store.h"

namespace platform {

namespace {

constexpr std::string_view STORE_KEY = "purchases";

// This class reports errors with the same ids and texts as a phone's store. The program decides by them what
// to do next.
constexpr int DEVELOPER_ERROR = 5;
constexpr int FAILED = 6;
constexpr int ALREADY_OWNED = 7;
constexpr int NOT_OWNED = 8;

// The keys must match those in `fromRecord`, which reads the stored list back. The same record
// also becomes the `purchaseData` of a successful purchase.
Value::Record toRecord(const BillingPurchase& item) {
  return {{"productId", item.itemId},  {"itemType", item.itemType},
          {"orderId", item.orderId},   {"developerPayload", item.developerPayload},
          {"purchaseTime", item.time}, {"purchaseToken", item.token}};
}

// The values fill `BillingPurchase` by position, so their order must follow its declaration: the
// payload comes before the order id, unlike in `toRecord`.
BillingPurchase fromRecord(const Value& record) {
  return {record["productId"].toText(),
          record["itemType"].toText(),
          record["developerPayload"].toText(),
          record["orderId"].toText(),
          static_cast<std::int64_t>(record["purchaseTime"].toNumber()),
          record["purchaseToken"].toText()};
}

std::string toText(const std::vector<BillingPurchase>& items) {
  Value::List records;
  for (const auto& item : items) records.emplace_back(toRecord(item));
  return writeJson(records);
}

}  // namespace

// A `return` inside `work` leaves only the lambda. Errors thrown later, in a reply that `work` has
// registered, are not caught here.
template <class Work>
void StoreStandIn::attempt(Call call, const std::string& itemId, Work work) {
  try {
    work();
  } catch (const Error& error) {
    fail(call, itemId, FAILED, error.message);
  }
}

void StoreStandIn::start(const std::string& publicKey) {
  if (!available) return Billing::start(publicKey);
  running_ = true;
  answer(serviceReady, {.type = "iabBillingServiceReady"});
}

void StoreStandIn::loadInventory() {
  // False means that the failure is already reported, or that a test wants silence, so nothing
  // more may be sent.
  if (!goesWell(INVENTORY)) return;
  attempt(INVENTORY, "",
          [&] { answer(inventoryLoaded, {.type = "iabInventoryLoaded", .purchases = owned()}); });
}

void StoreStandIn::loadDetails(const std::vector<std::string>& itemIds) {
  if (!goesWell(DETAILS)) return;
  BillingEvent loaded{.type = "iabItemDetailsLoaded"};
  // The result follows the order of `prices`, and an id that is asked for twice gives one entry.
  // Unknown ids are left out without an error, so the list may be empty.
  for (const auto& item : prices) {
    if (std::ranges::find(itemIds, item.itemId) != itemIds.end()) loaded.details.push_back(item);
  }
  answer(detailsLoaded, std::move(loaded));
}

void StoreStandIn::purchase(const std::string& itemId, const std::string& offer) {
  // This comes before `goesWell`, so a purchase rejected here does not use up a prepared outcome.
  if (asking_) return fail(PURCHASE, itemId, DEVELOPER_ERROR, "A purchase is already in progress");
  // Look before calling `goesWell`, which removes the outcome. Afterwards a prepared `GOOD` could
  // not be told from no preparation, and the dialog would open in a test.
  bool prepared = std::ranges::find(prepared_, PURCHASE, &std::pair<Call, Outcome>::first) != prepared_.end();
  if (!goesWell(PURCHASE, itemId)) return;
  attempt(PURCHASE, itemId, [&] {
    if (std::ranges::count(owned(), itemId, &BillingPurchase::itemId)) {
      return fail(PURCHASE, itemId, ALREADY_OWNED, "Unable to buy item (response: 7:Item Already Owned)");
    }
    if (prepared) return deliver(itemId);
    ask(itemId, offer);
  });
}

void StoreStandIn::ask(const std::string& itemId, const std::string& offer) {
  asking_ = true;
  const auto& device = *DeviceInfo::ME;
  std::string note = device.says("This is a practice store: no money is taken.",
                                 "Esta loja é de faz de conta: nada é cobrado.");
  Dialogs::ME->nativeYesNoPopup(device.says("Store", "Loja"), offer.empty() ? note : offer + "\n\n" + note,
                                device.says("Buy", "Comprar"), device.says("Cancel", "Cancelar"),
                                {this, [this, itemId](bool buy) {
                                   // The reply may come after `purchase` has returned, hence the
                                   // lambda's own copy of `itemId`. Both answers must clear the
                                   // flag, or each later purchase would fail with
                                   // `DEVELOPER_ERROR`.
                                   asking_ = false;
                                   if (buy) return deliver(itemId);
                                   fail(PURCHASE, itemId, CANCELLED, "User canceled");
                                 }});
}

void StoreStandIn::consume(const std::string& itemId) {
  if (!goesWell(CONSUMPTION, itemId)) return;
  attempt(CONSUMPTION, itemId, [&] {
    auto items = owned();
    auto item = std::ranges::find(items, itemId, &BillingPurchase::itemId);
    if (item == items.end()) return fail(CONSUMPTION, itemId, NOT_OWNED, "Item not owned");
    // Copy the token before `erase`, which invalidates `item`.
    BillingEvent consumed{.type = "iabConsumeSucceeded", .itemId = itemId, .purchaseToken = item->token};
    items.erase(item);
    // Success is reported only once the write has ended without a problem. A problem arrives as
    // text in the reply, outside the reach of `attempt`, and so needs its own `fail`.
    DeviceStore::ME->setLater(STORE_KEY, bytesOf(toText(items)),
                              {this, [this, consumed](const std::string& problem) {
                                 if (problem.empty()) return answer(consumptionSucceeded, consumed);
                                 fail(CONSUMPTION, consumed.itemId, FAILED, problem);
                               }});
  });
}

BillingPurchase StoreStandIn::sell(const std::string& itemId) {
  auto items = owned();
  items.push_back({itemId, "inapp", "", "LOCAL." + secureHex(16), DeviceClock::ME->now(), secureHex(48)});
  DeviceStore::ME->set(STORE_KEY, bytesOf(toText(items)));
  return items.back();
}

std::vector<BillingPurchase> StoreStandIn::owned() const {
  std::vector<BillingPurchase> items;
  // With nothing kept, text that is not JSON, or JSON that is not a list, the result is empty.
  auto kept = DeviceStore::ME->intact(STORE_KEY);
  auto records = kept ? readJson(textOf(*kept)) : std::nullopt;
  if (records && records->list())
    std::ranges::transform(*records->list(), std::back_inserter(items), fromRecord);
  return items;
}

void StoreStandIn::deliver(const std::string& itemId) {
  attempt(PURCHASE, itemId, [&] {
    // If storing the item throws, the success below is skipped and `attempt` reports
    // `purchaseFailed`.
    auto item = sell(itemId);
    answer(purchaseSucceeded, {.type = "iabPurchaseSucceeded",
                               .itemId = itemId,
                               .purchaseData = writeJson(toRecord(item)),
                               .purchaseToken = item.token,
                               .purchaseTime = item.time,
                               .purchases = {item}});
  });
}

bool StoreStandIn::goesWell(Call call, const std::string& itemId) {
  // Takes the oldest outcome of this kind and leaves other kinds in place. With `REFUSED` and then
  // `GOOD` prepared for `PURCHASE`, the first purchase fails, the second sells without a dialog,
  // and the third asks the player.
  auto found = std::ranges::find(prepared_, call, &std::pair<Call, Outcome>::first);
  if (found == prepared_.end()) return true;
  Outcome outcome = std::move(found->second);
  prepared_.erase(found);
  if (outcome.kind == REFUSED) fail(call, itemId, outcome.errorId, outcome.errorText);
  if (outcome.kind == CANCELLED_BY_PLAYER) fail(call, itemId, CANCELLED, "User canceled");
  // `NO_ANSWER` matches neither case above, so it returns false without an event.
  return outcome.kind == GOOD;
}

void StoreStandIn::fail(Call call, const std::string& itemId, int errorId, std::string errorText) {
  struct Failure {
    Event& event;
    const char* type;
  };
  // Indexed by `Call`, so the rows must keep the order of that enum: `PURCHASE` is 2 and picks
  // `purchaseFailed`.
  Failure failures[] = {{inventoryFailed, "iabInventoryFailed"},
                        {detailsFailed, "iabItemDetailsFailed"},
                        {purchaseFailed, "iabPurchaseFailed"},
                        {consumptionFailed, "iabConsumeFailed"}};
  answer(
      failures[call].event,
      {.type = failures[call].type, .itemId = itemId, .errorId = errorId, .errorText = std::move(errorText)});
}

}  // namespace platform
