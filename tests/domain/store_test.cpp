/*
 * Checks price labels, the choice of products, timed offers and the lucky spin. Products are built
 * in code and installed as Products::ME; loadMyPrices then picks the price that applies to the
 * player, and the controllers search that catalogue. Opening the store and spinning both run a
 * pretask that holds a semaphore until an answer comes or the request is given up. Tests play the
 * server by calling the controllers' reply methods directly, and move time with clock().
 */
#include "domain/store/lucky_spin.h"
#include "domain/store/product_controller.h"
#include "domain/texts/locale_manager.h"
#include "engine/remoting/remote_command.h"
#include "qorbin/log/reflection.h"
#include "support/model.h"

using namespace domain;

namespace {

class StoreTest : public Model {
 protected:
  // Number formatting goes through a global pointer to this member, which is built before the
  // constructor's body runs.
  StoreTest() { Utils::setPropsController(&numbers); }

  // The dollar price becomes the first entry of prices. myPrice stays unset until loadMyPrices has
  // run over a catalogue that contains the product.
  static Ref<VarloProduct> product(const char* id, std::string_view category, StatsMoney money, double usd,
                                   int stars = 0) {
    auto made = std::make_shared<VarloProduct>();
    made->id(id);
    made->category = category;
    made->money = std::make_shared<StatsMoney>(money);
    made->stars = stars;
    made->prices.push(std::make_shared<ProductPrice>(usd));
    return made;
  }
  // Products::ME shares ownership of the new catalogue, so the returned reference holds until
  // another catalogue is installed.
  static Products& catalogue(std::initializer_list<Ref<VarloProduct>> list) {
    auto products = std::make_shared<Products>();
    for (const auto& item : list) products->list.push(item);
    Products::ME = products;
    return *products;
  }
  /// Lets the latest request fail, as if its answer had been lost.
  void loseRequest() {
    // Takes the last request in the list, so something must have been sent before this is called.
    engine::MorveskRemoteCommand(&login(), login().all.back(), nullptr, nullptr).notifyError({});
  }
  MorveskPropsController numbers;
};

TEST_F(StoreTest, FormerPricesLookLikeThePrice) {
  // The former price takes over the label's currency sign, its place, the separators and the
  // number of decimals. Both amounts need only share a unit: 1990 and 9950 are thousandths, while
  // the rupiah are millionths. The dot in "49.000" is read as a thousands separator, giving
  // "245.000". Where the label shows no grouping, none is added, as in "$1299.00". A label without
  // a number comes back unchanged, also with a price of 0.
  struct {
    const char* label;
    std::int64_t price;
    std::int64_t former;
    const char* text;
  } const cases[] = {
      {"$1.99", 1990, 9950, "$9.95"},
      {"1,99 €", 1990, 9950, "9,95 €"},
      {"1 234,56 €", 1234560, 2469120, "2 469,12 €"},
      {"$12.99", 12990, 5000, "$5.00"},
      {"$12.99", 12990, 1299000, "$1299.00"},
      {"$0.99", 990, 4950, "$4.95"},
      {"$0.99", 990, 990000, "$990.00"},
      {"$0.05", 50, 250, "$0.25"},
      {"$12.99", 12990, 50, "$0.05"},
      {"$1,234.56", 1234560, 5000, "$5.00"},
      {"¥1,200", 1200000, 500000, "¥500"},
      {"¥120", 120000, 240000, "¥240"},
      {"Rp 49.000", 49000000000, 245000000000, "Rp 245.000"},
      {"1\u00A0234,56 €", 1234560, 2469120, "2\u00A0469,12 €"},
      {"free", 0, 1990, "free"},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(ProductPrice::adjustOriginalLabel(c.label, c.price, c.former), c.text) << c.label;
  }
}

TEST_F(StoreTest, CurrenciesHaveTheirPlace) {
  // The second argument of format is the number of smallest units in one whole: 100 gives two
  // decimals, 1 gives none, as for the yen. A code without a sign of its own, like XYZ, is put in
  // front of the amount.
  const std::pair<const char*, const char*> cases[] = {{"USD", "$1,234.50"},   {"BRL", "R$1,234.50"},
                                                       {"EUR", "1,234.50 €"},  {"CHF", "CHF 1,234.50"},
                                                       {"SAR", "SAR1,234.50"}, {"XYZ", "XYZ1,234.50"}};
  for (auto [code, label] : cases) EXPECT_EQ(Currency::format(1234.5, 100, Currency::resolve(code)), label);
  EXPECT_EQ(Currency::format(120, 1, Currency::resolve("JPY")), "¥120");
  EXPECT_EQ(&Currency::resolve("USD"), &Currency::USD());
}

TEST_F(StoreTest, AProductStaysAsItIsWhenItsFieldsAreListed) {
  auto pack = product("a", "COINS", {0, 100}, 5);
  pack->storeId = "a.in.the.store";
  auto& price = *pack->prices.front();
  price.microPrice = 5'000'000;
  // Listing the fields must only read them; storeId and microPrice are compared with their former
  // values below.
  ToString::toString(*pack);
  EXPECT_EQ(ToString::toString(price), "ProductPrice[currency=USD,price=5,offset=100]");
  EXPECT_EQ(pack->storeId, "a.in.the.store");
  EXPECT_EQ(price.microPrice, 5'000'000);
}

TEST_F(StoreTest, APlayerWithoutAPricePaysInDollars) {
  auto& player = *PlayerInfo::ME;
  player.currency = &Currency::resolve("BRL");
  auto own = std::make_shared<ProductPrice>(20);
  own->currency = player.currency;
  auto first = product("a", "COINS", {0, 100}, 5);
  first->prices.push(own);
  auto second = product("b", "COINS", {0, 100}, 5);
  auto third = product("c", "COINS", {0, 100}, 5);
  third->prices.push(own);
  // The order of the list matters. The first product has a price in reais and keeps it. The second
  // has dollars only, which turns the store to dollars, so the third shows $5.00 although it has a
  // price in reais too.
  catalogue({first, second, third}).loadMyPrices();
  EXPECT_EQ(first->myPrice->label(), "R$20.00");
  EXPECT_EQ(first->myPrice->priceInUSD, 5);
  EXPECT_EQ(second->myPrice->label(), "$5.00");
  EXPECT_EQ(third->myPrice->label(), "$5.00") << "the store speaks one currency from here on";
  EXPECT_TRUE(log.contains("Currency not mapped:Currency[BRL]"));

  auto none = product("d", "COINS", {0, 1}, 5);
  // With no price to choose from, this product must not stop the loop before the next one is
  // reached.
  none->prices.clear();
  auto fourth = product("e", "COINS", {0, 100}, 5);
  catalogue({none, fourth}).loadMyPrices();
  EXPECT_EQ(log.errors.size(), 1u);
  EXPECT_EQ(fourth->myPrice->label(), "$5.00") << "one product without a price closes no store";
}

TEST_F(StoreTest, FindsTheSpecialProducts) {
  EXPECT_THROW(ProductsController::ME->resolveVipStars("CASH", 0), MorveskError) << "there are none yet";
  auto& products = catalogue({product("small", "COINS", {0, 100}, 1), product("big", "COINS", {0, 1000}, 5),
                              product("same", "COINS", {0, 500}, 5), product("deal", "FEATURE", {0, 1}, 1),
                              product("v1", "VIP", {5, 0}, 1, 1), product("v2", "VIP", {9, 0}, 1, 2),
                              product("v2c", "VIP", {0, 9}, 1, 2)});
  products.loadMyPrices();
  auto& controller = *ProductsController::ME;
  EXPECT_EQ(products.getBaseProduct("COINS")->id(), "small");
  EXPECT_EQ(products.getBaseProduct("GIFT"), nullptr);
  // The original price is what the amount would cost at the rate of the base product. "small"
  // sells 100 coins for $1, so 1000 coins come to $10.00 against the $5 asked. For "same" the
  // result equals its own price, and an empty text says that there is nothing to strike out.
  EXPECT_EQ(controller.resolveOriginalPrice(*products.getById("big")), "$10.00");
  EXPECT_EQ(controller.resolveOriginalPrice(*products.getById("same")), "");
  EXPECT_THROW(controller.resolveOriginalPrice(*products.getById("deal")), MorveskError);
  // With no coins in the base product there is no rate to divide by.
  products.getById("small")->money->clear();
  EXPECT_EQ(controller.resolveOriginalPrice(*products.getById("big")), "") << "next to a pack of nothing";

  // No VIP product has 0 stars, so the one with 1 star is offered and marked as locked. With 2
  // stars, "CASH" selects v2 and passes over v2c, which pays in coins. No VIP product holds both
  // kinds of money, so "COMBO" throws.
  EXPECT_EQ(controller.resolveVipStars("CASH", 0)->id(), "v1");
  EXPECT_TRUE(controller.resolveVipStars("CASH", 0)->locked);
  EXPECT_EQ(controller.resolveVipStars("CASH", 2)->id(), "v2");
  EXPECT_FALSE(controller.resolveVipStars("CASH", 2)->locked);
  EXPECT_THROW(controller.resolveVipStars("COMBO", 2), MorveskError);

  auto schedule = std::make_shared<ProductSchedule>();
  schedule->featureDetails = std::make_shared<ProductScheduleDetails>();
  // The details name the product by its id, and this is how resolveDeal finds it and attaches
  // them.
  schedule->featureDetails->id = "deal";
  ProductController::ME->productSchedule(schedule);
  EXPECT_EQ(controller.resolveDeal()->scheduleDetails, schedule->featureDetails);

  auto later = std::make_shared<Products>();
  controller.execute(later);
  // The reply object itself does not become the catalogue in force.
  EXPECT_NE(Products::ME.ref(), later);
}

TEST_F(StoreTest, TitlesOfMoney) {
  auto pack = product("p", "COMBO", {5, 1500}, 1);
  EXPECT_EQ(pack->numberTitle(), "5+1,500");
  EXPECT_EQ(pack->doubledNumberTitle(), "10+3,000");
  EXPECT_EQ(pack->motionEquivalentCategory(), "COMBO");
}

TEST_F(StoreTest, TheStoreOpensAlsoWithoutAnAnswer) {
  auto& controller = *ProductController::ME;
  // Starts the pretask behind a semaphore that waits for this one task, so released() tells
  // whether the store could open.
  auto open = [&] {
    auto gate = std::make_shared<MultiSemaphore>("SHOP:1", std::vector<Value>{&controller.pretask});
    controller.pretask.process(gate);
    return gate;
  };
  auto answered = open();
  EXPECT_FALSE(answered->released());
  // An empty answer is enough to open the store. The second call comes while nobody waits; it is
  // still passed on to the hud, which counts two.
  controller.storeUpdated(nullptr);
  EXPECT_TRUE(answered->released());
  controller.storeUpdated(nullptr);
  EXPECT_EQ(hud.products, 2);

  auto lost = open();
  EXPECT_FALSE(lost->released());
  loseRequest();
  EXPECT_TRUE(lost->released());

  // Offline there is no answer to wait for, so the gate opens at once.
  services.online = false;
  EXPECT_TRUE(open()->released());
}

TEST_F(StoreTest, OffersCountDownFromTheirArrival) {
  // start is the initial stock, not a time; seconds is the duration. An offer may be limited by
  // either.
  auto received = [](std::int32_t start, std::int32_t seconds, std::int32_t available) {
    AmfOutput output;
    output.writeInt(1);
    output.writeText("id");
    for (auto number : {2, start, seconds, 0, available}) output.writeInt(number);
    output.writeBoolean(true);
    AmfInput input(output.bytes());
    auto promo = std::make_shared<PaymentLimitedPromo>();
    promo->readExternal(input);
    return promo;
  };
  auto timed = received(0, 10, 0);
  clock().pass(9.9);
  // The tenth of a second that is left rounds down to 0, yet the offer has not expired. Whoever
  // needs the end of an offer has to ask expired(), not compare remainingSeconds() with 0.
  EXPECT_EQ(timed->remainingSeconds(), 0);
  EXPECT_FALSE(timed->left.expired());
  clock().pass(1.1);
  EXPECT_TRUE(timed->left.expired());
  EXPECT_TRUE(received(5, 0, 2)->running());
  auto soldOut = received(5, 0, -3);
  // Sales are the initial stock minus what is available: 5 - (-3) = 8.
  EXPECT_EQ(soldOut->purchasedStock, 8);
  EXPECT_FALSE(soldOut->running());
  EXPECT_FALSE(received(0, 0, 1)->running()) << "neither timed nor counted: logged, and the reply goes on";
  EXPECT_EQ(log.errors.size(), 1u);
}

TEST_F(StoreTest, OnlyNewPayersAreShown) {
  auto payers = [](std::initializer_list<int> pids) {
    auto reply = std::make_shared<PaymentLimitedPromoPayers>();
    for (int pid : pids) {
      reply->list.push(std::make_shared<UserInfo>());
      reply->list.back()->pid = pid;
    }
    ProductController::ME->paymentLimitedPromoPayers(reply);
    return reply->filteredList.select(&UserInfo::pid).toString();
  };
  EXPECT_EQ(payers({1, 2}), "{1,2}");
  EXPECT_EQ(payers({1, 2, 3}), "{3}");
  // The comparison uses the whole list of the reply before, {1,2,3}, not the filtered {3};
  // otherwise player 1 would appear as new again.
  EXPECT_EQ(payers({1, 4}), "{4}") << "each reply is compared with the one before";
}

class Spin : public StoreTest {
 protected:
  // Starting from zero money, the balance at the end is exactly what the spin has paid.
  Spin() { stats().reset(std::make_shared<Stats>(StatsMoney(0, 0)), {}); }
  static Ref<LuckySpin> state(int secondsLeft) {
    AmfOutput output;
    output.writeInt(3);
    output.writeBoolean(false);
    output.writeInt(secondsLeft);
    AmfInput input(output.bytes());
    auto spin = std::make_shared<LuckySpin>();
    spin->readExternal(input);
    return spin;
  }
  static Ref<LuckySpinCollectableItems> slots(std::initializer_list<std::int32_t> numbers) {
    auto items = std::make_shared<LuckySpinCollectableItems>();
    items->collectItemsIndexes = LinkedList<std::int32_t>(numbers);
    return items;
  }
  LuckySpinController& controller = *LuckySpinController::ME;
  // Declared after controller because its initial value uses controller; members are initialised
  // in the order of declaration.
  Ref<MultiSemaphore> gate =
      std::make_shared<MultiSemaphore>("LUCKY:1", std::vector<Value>{&controller.pretask});
};

TEST_F(Spin, PaysEachSlotOnce) {
  controller.luckySpin(state(30));
  EXPECT_FALSE(controller.canSpin());
  clock().pass(29.5);
  // Half a second remains and counts as none, so the spin is allowed slightly early.
  EXPECT_TRUE(controller.canSpin());

  controller.pretask.process(gate);
  EXPECT_THROW(controller.pretask.process(gate), MorveskError) << "one request at a time";
  // The answer has two parts, the slots that were won and the next state of the wheel. The gate is
  // checked after both.
  controller.collectableItems(slots({0, 99, -1, 3, 6}));
  controller.luckySpin(state(86400));
  EXPECT_TRUE(gate->released());
  // While a session is open, another state is refused.
  EXPECT_THROW(controller.luckySpin(state(1)), MorveskError);
  auto sent = login().all.size();
  controller.notifyPurchase();
  EXPECT_EQ(login().all.size(), sent) << "a purchase is told of when the spin has ended";

  // A reference into the session, so it must not be used after the collect that ends the session.
  auto& left = controller.session()->collectables->collectItemsIndexes;
  EXPECT_EQ(left.toString(), "{null,6}") << "only slots with money";
  // The slots are paid from the front, and the test takes each one off the list before calling
  // again. The third call finds the list empty, ends the session and lets the requests that were
  // held back go out. Without a session, collect throws.
  controller.collect();
  left.removeFirst();
  controller.collect();
  left.removeFirst();
  controller.collect();
  EXPECT_EQ(controller.session(), nullptr);
  EXPECT_GT(login().all.size(), sent);
  EXPECT_EQ(stats().coins(), 10);
  EXPECT_EQ(stats().cash(), 1);
  EXPECT_THROW(controller.collect(), MorveskError);
}

TEST_F(Spin, ALostRequestIsRepeatedForAWhileThenMayBeMadeAnew) {
  controller.luckySpin(state(0));
  controller.pretask.process(gate);
  for (int requests = 1; requests <= 5; ++requests) {
    EXPECT_EQ(login().all.size(), static_cast<std::size_t>(requests));
    EXPECT_FALSE(controller.canSpin());
    // A failed request is sent again after a pause, which the clock and the loop's turn let pass.
    // The count grows by one each round, and spinning stays forbidden meanwhile. After the fifth
    // failure nothing is pending and the player may try again.
    loseRequest();
    clock().pass(2.1);
    Loop::ME->turn();
  }
  EXPECT_TRUE(controller.canSpin());
}

TEST_F(Spin, ProductsStandBetweenTheMoney) {
  auto products = std::make_shared<Products>();
  for (int i = 0; i < 8; ++i) {
    // The temporary string ends with this statement, so the product must not keep the bare pointer
    // as its id.
    products->list.push(product(("P" + std::to_string(i)).c_str(), Product::LUCKYSPIN, {0, 1}, 1));
  }
  MorveskContext::ME->WELCOME_SEMAPHORE.release();
  EXPECT_EQ(controller.productAt(1), nullptr) << "the catalogue comes after the welcome";
  Products::ME = products;
  // The order of the slots is not that of the catalogue: slot 1 shows the fifth product and slot 9
  // the first. A slot that holds money, like 0, and a number past the wheel, like 16, give null.
  EXPECT_EQ(controller.productAt(1)->id(), "P4");
  EXPECT_EQ(controller.productAt(9)->id(), "P0");
  EXPECT_EQ(controller.productAt(0), nullptr);
  EXPECT_EQ(LuckySpinSession::ITEMS_PER_INDEX(4).money.coins, 10);
  EXPECT_EQ(LuckySpinSession::ITEMS_PER_INDEX(14).money.cash, 1);
  EXPECT_EQ(controller.productAt(16), nullptr);
}

}  // namespace
