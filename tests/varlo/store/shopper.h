#pragma once

#include "domain/context/platform_services.h"
#include "domain/store/lucky_spin.h"
#include "domain/store/product_controller.h"
#include "domain/varlo_statics.h"
#include "host/features/store.h"
#include "host/features/vip.h"
#include "platform/billing/store_stand_in.h"
#include "varlo/app.h"
#include "varlo/features/store/process_payment_controller.h"
#include "varlo/features/vip/vip_controller.h"
#include "varlo/hud/base/hud.h"
#include "varlo/hud/store/screen/purchase_screen.h"
#include "varlo/hud/store/tiles/purchase_component.h"

namespace varlo {

/// A player of the app with many rooms who goes shopping.
class ShopperTest : public AppTest {
 protected:
  /// A test begins in the evening, when the store has no "two for one" offer. After `UNTIL_TIME_OFFER`
  /// seconds, it has one with a time limit. After `UNTIL_STOCK_OFFER` seconds, it has one with a limited
  /// stock.
  static constexpr double UNTIL_TIME_OFFER = 12 * HOUR, UNTIL_STOCK_OFFER = UNTIL_TIME_OFFER + 2 * DAY;
  using Balance = std::pair<std::int64_t, std::int64_t>;

  /// The app reports each purchase as an error after four seconds, so that the server can count purchases.
  /// Wait for these reports, because the test checks the number of errors at its end.
  void TearDown() override {
    if (expectedErrors > 0) pass(4);
    AppTest::TearDown();
  }

  static Ref<Product> product(const std::string& id) { return Products::ME->getById("varlo." + id); }
  static Balance balance() { return {cash(), coins()}; }
  static Balance plus(Balance balance, const StatsMoney& money) {
    return {balance.first + money.cash, balance.second + money.coins};
  }
  Balance booked() {
    auto record = settledBooks();
    return {record.cash, record.coins};
  }
  /// The number of rows in a table of the host's database. `rows` is the table's name, and may also have a
  /// condition: "table WHERE …".
  std::int64_t count(const char* rows) {
    return onHost([&](host::Backend& backend) {
      return backend.database.number(std::string("SELECT count(*) FROM ") + rows);
    });
  }

  void openStore(const std::string& tab = "FEATURE") {
    if (!screens().SHOP.showing()) tapPicture("hudtop-greens");
    await("the store", [] { return screens().SHOP.showing(); });
    pass(0.1);
    tapOn(*findAll<PurchaseMenuButton>([&](auto& button) { return button.name() == tab; }).at(0));
    pass(0.7);
  }
  /// The product's tile in the store. Null when it is not there.
  static PurchaseComponent* tile(const std::string& id) {
    auto found = findAll<PurchaseComponent>([&](auto& one) { return one.item() == product(id); });
    return found.empty() ? nullptr : found.front();
  }
  /// Lets the next purchase succeed at once. Otherwise the practice store would first ask the player in a
  /// dialog.
  void willPay() {
    StoreStandIn::ME->next(StoreStandIn::PURCHASE, {});
    ++expectedErrors;
  }
  /// Waits until the money has flown in and the counters show it.
  void celebrate() {
    await("the celebration", [] { return screens().PURCHASE_SETTLED.showing(); });
    await("its end", [] { return !screens().PURCHASE_SETTLED.showing(); });
    await(
        "the counters", [] { return locked().nil(); }, 5);
  }
  /// Buys a pack as any buy button does.
  static void clickBuy(const Ref<Product>& pack, Callback<> callback = {}) {
    ProcessPaymentController::ME->BUY_CREDITS_CLICK_EVENT.dispatch(pack, "", callback);
  }
};

}  // namespace varlo
