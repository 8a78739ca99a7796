// The store of the app with many rooms.
#include "host/features/store.h"

#include <algorithm>
#include <cctype>
#include <set>

#include "host/features/features.h"
#include "host/features/late_prizes.h"

namespace host {

namespace {

/// More expensive packs give more for each dollar. No two products may give the same amounts of cash and
/// coins, because the host recognises a purchase by these amounts.
const Shop::Product SHOP_CATALOGUE[] = {
    {"COINS", 1, 0, 2'000, 0.99},
    {"COINS", 2, 0, 4'500, 1.99},
    {"COINS", 3, 0, 12'500, 4.99},
    {"COINS", 4, 0, 28'000, 9.99},
    {"COINS", 5, 0, 64'000, 19.99},
    {"COINS", 6, 0, 200'000, 49.99},

    {"CASH", 11, 35, 0, 0.99},
    {"CASH", 12, 80, 0, 1.99},
    {"CASH", 13, 220, 0, 4.99},
    {"CASH", 14, 500, 0, 9.99},
    {"CASH", 15, 1'100, 0, 19.99},
    {"CASH", 16, 3'500, 0, 49.99},

    {"COMBO", 21, 40, 2'200, 1.99},
    {"COMBO", 22, 65, 3'600, 2.99},
    {"COMBO", 23, 140, 8'000, 5.99},
    {"COMBO", 24, 320, 18'000, 11.99},
    {"COMBO", 25, 750, 42'000, 24.99},
    {"COMBO", 26, 2'200, 125'000, 59.99},

    // Deals of the day. They take turns, one each day.
    {"FEATURE", 31, 0, 7'000, 1.99, 0, "prodKeyFeatureCoins1"},
    {"FEATURE", 32, 180, 0, 2.99, 0, "prodKeyFeatureCash2"},
    {"FEATURE", 33, 60, 3'500, 1.99},
    {"FEATURE", 34, 0, 18'000, 4.99, 0, "prodKeyFeatureCoins3"},
    {"FEATURE", 35, 125, 0, 1.99, 0, "prodKeyFeatureCash1"},
    {"FEATURE", 36, 160, 9'000, 4.99},

    // After each lucky spin, the player can buy one of these packs.
    {"LUCKYSPIN", 41, 0, 3'000, 0.99, 0, "prodKeyLucky1"},
    {"LUCKYSPIN", 42, 55, 0, 0.99, 0, "prodKeyLucky2"},
    {"LUCKYSPIN", 43, 0, 6'500, 1.99, 0, "prodKeyLucky3"},
    {"LUCKYSPIN", 44, 115, 0, 1.99, 0, "prodKeyLucky4"},
    {"LUCKYSPIN", 45, 90, 5'000, 2.99, 0, "prodKeyLucky5"},
    {"LUCKYSPIN", 46, 0, 17'000, 4.99, 0, "prodKeyLucky6"},
    {"LUCKYSPIN", 47, 300, 0, 4.99, 0, "prodKeyLucky7"},
    {"LUCKYSPIN", 48, 350, 20'000, 9.99, 0, "prodKeyLucky8"},

    // Packs for each VIP level.
    {"VIP", 51, 260, 0, 4.99, 1},
    {"VIP", 52, 0, 15'000, 4.99, 1},
    {"VIP", 53, 130, 7'500, 4.99, 1},
    {"VIP", 54, 290, 0, 4.99, 2},
    {"VIP", 55, 0, 16'500, 4.99, 2},
    {"VIP", 56, 145, 8'250, 4.99, 2},
    {"VIP", 57, 330, 0, 4.99, 3},
    {"VIP", 58, 0, 19'000, 4.99, 3},
    {"VIP", 59, 165, 9'500, 4.99, 3},
    {"VIP", 60, 400, 0, 4.99, 4},
    {"VIP", 61, 0, 23'000, 4.99, 4},
    {"VIP", 62, 200, 11'500, 4.99, 4},

    {"ZIVOVO", 71, 0, 0, 0.59, 0, "zivovo"},
};

}  // namespace

std::string Shop::Product::id() const {
  std::string name = category;
  for (char& letter : name) letter = static_cast<char>(std::tolower(letter));
  return "varlo." + name + "." + std::to_string(item);
}

Shop::Shop(Backend& backend)
    : backend_(backend),
      database_(backend.database),
      catalogue_(std::begin(SHOP_CATALOGUE), std::end(SHOP_CATALOGUE)) {
  // `token` is the key of the sale's row in the table `purchases`, which has the player and whether the money
  // has arrived.
  database_.table(
      "sales(id INTEGER PRIMARY KEY, token TEXT UNIQUE NOT NULL, item INTEGER NOT NULL,"
      " paid INTEGER NOT NULL, jar INTEGER NOT NULL, complete INTEGER NOT NULL DEFAULT 0)");
  backend.onWelcome([this](const PlayerRequest&, Reply& reply) {
    tellCatalogue(reply);
    tellSchedule(reply);
  });
  backend.onRooms("stu", [this](const PlayerRequest& request, Reply& reply) {
    tellSchedule(reply);
    for (const auto& handler : updates_) handler(request, reply);
    reply.add("stud");
    backend_.the<LatePrizes>().offer(request.player, reply);
  });
  backend.onRooms("gp", [this](const PlayerRequest& request, Reply& reply) { validate(request, reply); });
  backend.onBooked([this](int player, const PlayerChange& change) {
    matchJar(player, change);
    complete(player);
  });
}

// --- the catalogue

const Shop::Product* Shop::find(int item) const {
  auto found = std::ranges::find(catalogue_, item, &Product::item);
  return found == catalogue_.end() ? nullptr : &*found;
}

const Shop::Product& Shop::dealOfTheDay() const {
  std::vector<const Product*> deals;
  for (const auto& product : catalogue_) {
    if (product.category == "FEATURE") deals.push_back(&product);
  }
  return *deals[static_cast<std::size_t>(backend_.clock.day()) % deals.size()];
}

void Shop::tellCatalogue(Reply& reply) const {
  Value::List products;
  for (const auto& product : catalogue_) {
    const char* kind = !product.cash ? "Coin[p]" : !product.coins ? "Cash[p]" : "combo";
    products.push_back(
        backend_.messages.make("mpi", {{"item", product.item},
                                       {"id", product.id()},
                                       {"money", backend_.money(product.cash, product.coins)},
                                       {"category", product.category},
                                       {"usdPrice", product.price},
                                       {"titleKey", product.titleKey.empty() ? kind : product.titleKey},
                                       {"appleStoreId", product.id()},
                                       {"googleStoreId", product.id()},
                                       {"stars", product.stars},
                                       {"glimlets", product.glimlets()}}));
  }
  reply.add("mpis")["products"] = products;
}

void Shop::tellSchedule(Reply& reply) const {
  int left = backend_.clock.secondsLeftToday();
  reply.add("pic2")["feature"] =
      backend_.messages.make("fd", {{"id", dealOfTheDay().id()}, {"secondsToExpire", left}});
}

// --- purchases

/// Confirms a purchase. Every purchase is valid, because this computer's store takes no money.
void Shop::validate(const PlayerRequest& request, Reply& reply) {
  auto& payment = request.message;
  std::string id = payment["productId"].toText(), token = payment["token"].toText();
  auto product = std::ranges::find(catalogue_, id, &Product::id);
  if (product == catalogue_.end() || token.empty()) {
    reply.add("pcf")["productId"] = id;
    return;
  }
  PlayerChange::Money money{product->cash, product->coins};
  if (product->category == "GIFT") money = {0, 0};
  // This player has too many purchases that are paid but not credited. Leave the new purchase unanswered, so
  // that the app sends it again later.
  if (backend_.players.awaitsTooMany(request.player, token)) return;
  auto newest = [this] { return database_.number("SELECT max(rowid) FROM purchases"); };
  auto known = newest();
  if (!backend_.players.validate(token, request.player, money)) {
    reply.add("ppc", {{"productId", id}, {"transactionId", payment["orderId"]}});
    return;
  }
  if (newest() > known) noteSale(request.player, *product);
  auto& valid = reply.add("gp");
  for (const char* field : {"productId", "googleId", "orderId", "token"}) valid[field] = payment[field];
  complete(request.player);
}

void Shop::noteSale(int player, const Product& product) {
  std::int64_t jar = 0;
  // Store at least 1 coin, even if the app has not reported the coins in the piggy bank yet. With 0, the
  // purchase would count as delivered before the player has the coins, and the piggy bank could stay full.
  if (product.category == "ZIVOVO" && jar_) jar = std::max<std::int64_t>(jar_(player), 1);
  database_.run(
      "INSERT INTO sales(token, item, paid, jar) SELECT token, ?, ?, ? FROM purchases"
      " ORDER BY rowid DESC LIMIT 1",
      {product.item, backend_.now(), jar});
  // Store how many coins are in the piggy bank. When the app books them, the host recognises the purchase
  // only by this amount.
  if (jar > 0)
    database_.run("UPDATE purchases SET coins = ? WHERE rowid = (SELECT max(rowid) FROM purchases)", {jar});
}

/// Marks the purchase of a piggy bank as delivered when the app books its coins. Accepts more coins than the
/// host has stored, because the app reports new coins only now and then.
void Shop::matchJar(int player, const PlayerChange& change) {
  auto jars = database_.run(
      "SELECT jar, token FROM sales JOIN purchases USING(token) WHERE player = ? AND arrived = 0 AND jar > 0"
      " ORDER BY id",
      {player});
  if (jars.empty()) return;
  // the amounts of other purchases that have just arrived; these coins did not come from a jar
  std::set<std::int64_t> arrived;
  for (const auto& row : database_.run("SELECT coins FROM sales JOIN purchases USING(token)"
                                       " WHERE player = ? AND arrived = 1 AND complete = 0 AND cash = 0",
                                       {player}))
    arrived.insert(row.number(0));
  for (auto [cash, coins] : change.purchases) {
    if (cash != 0 || coins <= 0 || arrived.contains(coins)) continue;
    auto jar = std::ranges::find_if(jars, [&](const auto& row) { return row.number(0) <= coins; });
    if (jar == jars.end()) continue;
    database_.run("UPDATE purchases SET arrived = 1 WHERE token = ?", {jar->text(1)});
    arrived.insert(jar->number(0));
    jars.erase(jar);
  }
}

/// Tells the features of purchases that have arrived. Each request does a few, because a hacked program can
/// have very many arrive at once.
void Shop::complete(int player) {
  constexpr int AT_ONCE = 20;
  for (const auto& row : database_.run("SELECT id, item, paid, jar FROM sales JOIN purchases USING(token)"
                                       " WHERE player = ? AND arrived < 2 AND complete = 0"
                                       " AND (arrived = 1 OR cash + coins + jar = 0) ORDER BY id LIMIT ?",
                                       {player, AT_ONCE})) {
    database_.run("UPDATE sales SET complete = 1 WHERE id = ?", {row.number(0)});
    const auto* product = find(row.integer(1));
    // the product may have left the catalogue since its purchase; its contents are then unknown, so the
    // features are not told of the sale
    if (!product) continue;
    for (const auto& hook : bought_) hook({player, *product, row.number(0), row.number(2), row.integer(3)});
  }
  finishPurchases(player);
}

void Shop::finishPurchases(int player) {
  database_.run(
      "UPDATE purchases SET arrived = 2 WHERE player = ? AND arrived = 1"
      " AND NOT EXISTS (SELECT 1 FROM sales WHERE sales.token = purchases.token AND complete = 0)",
      {player});
}

void defineStore(MessageTypes& messages) {
  messages.add("mpi",
               "item:int id money category usdPrice:float titleKey appleStoreId googleStoreId stars:int"
               " glimlets:int offtag:int");
  messages.add("pic2", "first feature");
  messages.add("fd", "id secondsToExpire:int");
}

void serveStore(Backend& backend) { backend.the<Shop>(); }

}  // namespace host
