// Tests every kind of purchase, with the app killed or the session taken over at each of its steps.
#include "engine/net/pinger.h"
#include "varlo/features/rewards/deal_spin.h"
#include "varlo/features/rewards/zivovo.h"
#include "varlo/person.h"
#include "varlo/store/shopper.h"

using namespace varlo;

namespace {

enum class Kind { DEAL, SPIN, PIGGY, TWO_FOR_ONE };
void PrintTo(Kind kind, std::ostream* out) {
  const char* names[] = {"TheDeal", "ALuckyOffer", "ThePiggyBank", "TwoForOne"};
  *out << names[static_cast<int>(kind)];
}

enum class End { KILLED, TAKEN_OVER };
void PrintTo(End end, std::ostream* out) { *out << (end == End::KILLED ? "Killed" : "TakenOver"); }

class InterruptedShopperTest : public ShopperTest {
 protected:
  /// Kills the app and starts it again, or plays on another device and comes back.
  void interrupt(End end) {
    if (end == End::KILLED) {
      restart();
      return comeIn();
    }
    onHost([](host::Backend& backend) { backend.players.openSession(player()); });
    std::string former = PlayerInfo::ME->sessionId;
    Pinger::ME->makePing();
    await("the notice", [] { return screens().DUPLICATE_LOGIN.showing(); });
    // Confirms it, and before it the thanks for the purchase.
    await("the next session", [&] {
      if (Dialogs::ME->current()) Dialogs::ME->choose(0);
      return PlayerInfo::ME->sessionId != former && inLobby();
    });
  }
};

class KilledShopperTest : public InterruptedShopperTest,
                          public testing::WithParamInterface<std::tuple<Kind, End>> {
 protected:
  static Kind kind() { return std::get<Kind>(GetParam()); }
  /// Returns the product that this test buys, and the money that the player gets for it at once. If the test
  /// buys the piggy bank, puts coins into it first.
  std::pair<Ref<Product>, StatsMoney> prepare() {
    Ref<Product> pack;
    switch (kind()) {
      case Kind::DEAL:
        pack = ProductsController::ME->resolveDeal();
        break;
      case Kind::SPIN:
        pack = LuckySpinController::ME->productAt(1);
        break;
      case Kind::TWO_FOR_ONE:
        pack = PaymentLimitedPromo::ME->product();
        break;
      case Kind::PIGGY:
        ZivovoController::ME->addXp(123 * ZivovoController::ME->jar()->xpStep);
        return {product("zivovo.71"), {0, 123}};
    }
    return {pack, *pack->money};
  }
};

}  // namespace

TEST_P(KilledShopperTest, GetsWhatHePaidForOnce) {
  skip(UNTIL_TIME_OFFER);
  reachLobby();
  if (kind() == Kind::SPIN) {
    screens().LUCKY_SPIN.trigger();
    ASSERT_TRUE(opens(screens().LUCKY_SPIN));
    closeScreens();
  }

  // The app is killed once at each step, each time with a new purchase. The earlier purchases are complete,
  // so the next start must not pay them out again.
  int sales = 0, stars = 0;
  for (std::string step : {"sold", "validated", "booked", "arrived"}) {
    SCOPED_TRACE("interrupted when it was " + step);
    await("the store", [] { return VarloContext::ME->platformServices()->storeAvailable(); });
    auto [pack, money] = prepare();
    auto before = booked();
    stars += std::static_pointer_cast<VarloProduct>(pack)->glimlets;
    ++sales;
    clickBuy(pack);
    settle();
    // Confirms every dialog: the thanks for the previous purchase, and the store's question whether to buy
    // this product.
    await("the sale", [] {
      if (Dialogs::ME->current()) Dialogs::ME->choose(0);
      return !StoreStandIn::ME->owned().empty();
    });
    await(step, [&] {
      if (step == "validated") return count("sales") == sales;
      if (step == "booked") return balance() != before;
      if (step == "arrived") return count("sales WHERE complete") == sales;
      return true;
    });

    interrupt(std::get<End>(GetParam()));
    await("the end of the purchase", [] { return StoreStandIn::ME->owned().empty(); });
    EXPECT_EQ(booked(), plus(before, money));
    EXPECT_EQ(balance(), plus(before, money));
    await(
        "the counters", [] { return locked().nil(); }, 10);
    pass(4.5);
    settle();
    EXPECT_EQ(count("sales WHERE complete"), sales);
    EXPECT_EQ(VipStatus2::now().consumableGlimlets, stars);
    switch (kind()) {
      case Kind::DEAL:
        EXPECT_TRUE(DealSpinController::ME->available());
        EXPECT_TRUE(LastPurchasedDailyDealController::ME->purchased());
        break;
      case Kind::SPIN:
        EXPECT_TRUE(LuckySpinController::ME->purchased());
        break;
      case Kind::PIGGY:
        EXPECT_EQ(ZivovoController::ME->coins(), 0);
        break;
      case Kind::TWO_FOR_ONE:
        EXPECT_EQ(count("latePrizes WHERE reason LIKE 'two for one%' AND coins > 0"), sales);
        break;
    }
  }
  // An app that goes on reports each answer about a purchase as an error.
  expectedErrors = RemoteContext::ME->errorCount();
}

INSTANTIATE_TEST_SUITE_P(, KilledShopperTest,
                         testing::Combine(testing::Values(Kind::DEAL, Kind::SPIN, Kind::PIGGY,
                                                          Kind::TWO_FOR_ONE),
                                          testing::Values(End::KILLED, End::TAKEN_OVER)),
                         [](const auto& test) {
                           return testing::PrintToString(std::get<Kind>(test.param)) +
                                  testing::PrintToString(std::get<End>(test.param));
                         });

class TwoDevicesTest : public InterruptedShopperTest,
                       public testing::WithParamInterface<std::tuple<const char*, End>> {};

TEST_P(TwoDevicesTest, ThePackThatHeBuysOnBothComesTwice) {
  auto [last, end] = GetParam();
  reachLobby();
  auto pack = product("coins.1");
  auto expected = plus(plus(balance(), *pack->money), *pack->money);
  // The other device takes over when the host has heard that request, and its answer may get lost.
  Person elsewhere(local);
  onHost([&, pid = player()](host::Backend& backend) {
    backend.server.gateway.edit([&, pid, request = std::string(last, 2), lost = std::string(last).size() > 2,
                                 over = false](const host::Request& heard, host::Reply& reply) mutable {
      if (heard.message->alias() != request || std::exchange(over, true)) return;
      backend.players.bind(elsewhere.device, pid);
      backend.players.openSession(pid);
      if (lost) reply.status = "lost";
    });
  });
  willPay();
  clickBuy(pack);
  await("the refusal", [] {
    if (!Http::ME->busy()) Pinger::ME->makePing();
    return screens().DUPLICATE_LOGIN.showing();
  });

  elsewhere.hello();
  elsewhere.send("gp", {{"productId", pack->id()}, {"orderId", "1"}, {"token", "the second receipt"}});
  auto money = elsewhere.make("w", {{"coins", pack->money->coins}});
  elsewhere.send("su",
                 {{"diffs", Person::Value::List{elsewhere.make("s", {{"money", money}})}}, {"number", 1}});
  interrupt(end);
  await("the end of the purchase", [] { return StoreStandIn::ME->owned().empty(); });
  EXPECT_EQ(booked(), expected);
  EXPECT_EQ(balance(), expected);
  EXPECT_EQ(count("sales WHERE complete"), 2);
  pass(4.5);  // the app reports each answer about a purchase as an error
  expectedErrors = RemoteContext::ME->errorCount();
}

INSTANTIATE_TEST_SUITE_P(, TwoDevicesTest,
                         testing::Combine(testing::Values("gp", "gp lost", "su lost"),
                                          testing::Values(End::KILLED, End::TAKEN_OVER)));
