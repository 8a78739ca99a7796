// Handles the store of the program with one room, and the list of all games that have such a program.
#include "host/features/features.h"
#include "host/features/store.h"

namespace host {

namespace {

struct Product {
  int item;
  const char* id;
  int cash;
  int coins;
  const char* category;
  double price;  ///< in US dollars
};
constexpr Product PRODUCTS[] = {
    {1, "varlo.zavi.coins", 0, 5000, "COINS", 1.99},
    {2, "varlo.zavi.cash", 100, 0, "CASH", 2.99},
};

Value::List productsOf(const Backend& backend) {
  Value::List list;
  for (const auto& row : PRODUCTS) {
    auto product = backend.messages.make("sinpr");
    auto& fields = *product;
    fields["item"] = row.item;
    fields["id"] = row.id;
    fields["money"] = backend.money(row.cash, row.coins);
    fields["category"] = row.category;
    fields["usdPrice"] = row.price;
    fields["titleKey"] = row.coins > 0 ? "Coin[p]" : "Cash[p]";
    fields["appleStoreId"] = row.id;
    fields["googleStoreId"] = row.id;
    fields["game"] = "Zavi";
    list.push_back(product);
  }
  return list;
}

/// The list of our games with one room, with their pages in the app stores. There is only Zavi.
Value::List gamesOf(const MessageTypes& messages) {
  auto game = messages.make("piv"), own = messages.make("sinss");
  (*game)["id"] = "Zavi";
  (*own)["game"] = game;
  (*own)["deepLink"] = "https://install.example.com/zavi?c=User_invite";
  (*own)["androidAppId"] = "com.example.zavi";
  (*own)["iosAppId"] = "100000001";
  (*own)["androidLicenseKey"] = "bG9jYWw=";  // a made-up license key, because the store is only simulated
  return {own};
}

/// Confirms a purchase. Every purchase is valid, because this computer's store takes no money.
void validate(Players& players, int player, Message& payment, Reply& reply) {
  Value product = payment["productId"];
  std::string token = payment["token"].toText();
  for (const auto& sold : PRODUCTS) {
    if (!(product == sold.id) || token.empty()) continue;
    // This player has too many purchases that are paid but not credited. Leave the new purchase unanswered,
    // so that the app sends it again later.
    if (players.awaitsTooMany(player, token)) return;
    if (players.validate(token, player, {sold.cash, sold.coins})) {
      auto& valid = reply.add("gp");
      for (const char* field : {"productId", "googleId", "orderId", "token"}) valid[field] = payment[field];
    } else {
      auto& had = reply.add("ppc");
      had["productId"] = product;
      had["transactionId"] = payment["orderId"];
    }
    return;
  }
  reply.add("pcf")["productId"] = product;
}

}  // namespace

void defineSinglesStore(MessageTypes& messages) {
  messages.add("stu", "");
  messages.add("stud", "");
  messages.add("mpis", "products:value*");
  messages.add("gp", "productId googleId orderId token");
  messages.add("pcf", "productId");
  messages.add("ppc", "productId transactionId");
  messages.add(
      "sinpr",
      "item:int id money category usdPrice:float titleKey appleStoreId googleStoreId stars:int game");
  messages.add("sinss", "game lastSession deepLink iosAppId androidAppId androidLicenseKey");
  messages.add("sinsss", "screens:value*");
  messages.add("sinci", "pid:int deepLink");
}

void serveSinglesStore(Backend& backend) {
  backend.onHello([&backend](const PlayerRequest&, Reply& reply) {
    reply.add("sinsss")["screens"] = gamesOf(backend.messages);
  });
  backend.onPlayer("stu", [&backend](const PlayerRequest&, Reply& reply) {
    reply.add("mpis")["products"] = productsOf(backend);
    reply.add("stud");
  });
  backend.onPlayer("gp", [&backend](const PlayerRequest& request, Reply& reply) {
    validate(backend.players, request.player, request.message, reply);
    backend.the<Shop>().finishPurchases(request.player);
  });
}

}  // namespace host
