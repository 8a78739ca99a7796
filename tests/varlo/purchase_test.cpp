/*
 * Buys one product four times through the app and checks that the host books each purchase once,
 * whether the line is fine or has a fault. The test waits until the app has opened and the store
 * is available. Then it starts a payment, lets the app run until the store has nothing left to
 * hand over, and compares the host's record with the one from before.
 */
#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/money/main_stats.h"
#include "domain/player/player_info.h"
#include "domain/store/products.h"
#include "host/local_host.h"
#include "mob/payments/payments_controller.h"
#include "platform/billing/store_stand_in.h"
#include "platform/net/http.h"
#include "support/display.h"
#include "varlo/singles/profile.h"
#include "varlo/singles/provider.h"
#include "varlo/singles/startup.h"

using namespace varlo;

namespace {

/// The whole program buys from the practice store, and its host validates.
class RoomPurchaseTest : public Phone {
 protected:
  RoomPurchaseTest() { Billing::ME.use<StoreStandIn>(); }
  ~RoomPurchaseTest() override {
    // The app goes first, since it may still use the connection and the store. The host in `local`
    // outlives them, because members are destroyed after this body.
    game.reset();
    Http::ME.reset();
    Billing::ME.use<Billing>();
  }

  template <class Condition>
  bool runUntil(Condition happened, int turns = 3000) {
    for (; turns > 0 && !happened(); --turns) {
      Http::ME->wait(5);
      step();
    }
    // Asks once more, as the last turn may have brought it about.
    return happened();
  }
  static bool owned() { return !StoreStandIn::ME->owned().empty(); }

  host::LocalHost local{{.content = std::string(SOURCE_DIR) + "/build/content/static"}};
  std::unique_ptr<SinglesMobStartup> game;
};

TEST_F(RoomPurchaseTest, WhatWasPaidArrivesOnceOverABadLine) {
  game = std::make_unique<SinglesMobStartup>(std::make_shared<SinglesProfile>(
      std::make_shared<ZaviSinglesProvider>(), SinglesHosts::at(local.address()), true));
  game->launch();
  ASSERT_TRUE(runUntil([&] {
    return game->opened() && Products::ME && VarloContext::ME->HUD_SEMAPHORE.released();
  }));
  ASSERT_TRUE(runUntil([] { return PaymentsController::ME->isStoreAvailable(); }));
  int player = PlayerInfo::ME->pid();
  auto product = Products::ME->list.getFirst();
  auto record = local.players.record(player);
  for (auto fault : {host::Fault::NONE, host::Fault::CUT, host::Fault::REJECTED, host::Fault::TWICE}) {
    local.server.faults.next(fault);
    StoreStandIn::ME->next(StoreStandIn::PURCHASE, {});
    VarloContext::ME->platformServices()->initiatePayment(product);
    EXPECT_TRUE(owned());
    EXPECT_TRUE(runUntil([] { return !owned(); })) << static_cast<int>(fault);
    auto now = local.players.record(player);
    EXPECT_EQ(now.cash - record.cash, product->money->cash) << static_cast<int>(fault);
    EXPECT_EQ(now.coins - record.coins, product->money->coins) << static_cast<int>(fault);
    EXPECT_EQ(now.coins, MainStats::ME->coins());
    // Moves the starting point, so that each difference covers one purchase. A product of 100
    // coins has to add 100, also with the fault TWICE.
    record = now;
  }
}

}  // namespace
