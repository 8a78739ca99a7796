/*
 * Keeps constant tables of languages, texts and products, and turns them into the lists and
 * messages that the host can send. The row that languageOf picks decides which column of the texts
 * textsOf returns. Pairs are lists of two values, the same form in which a message keeps a map.
 * Lists and messages are built anew in each call, so a caller may change his.
 */
#include "host/tables.h"

#include <algorithm>
#include <random>

namespace host {

namespace {

// The order matters: the first row is what languageOf falls back to. It returns references into
// this table.
constexpr Language LANGUAGES[] = {{"en_US", "1"},  {"pt_BR", "55"}, {"es_LA", "52"},
                                  {"fr_FR", "33"}, {"it_IT", "39"}, {"de_DE", "49"}};

/// In English, Portuguese and Spanish.
struct Text {
  const char* key;
  // The place in this array is the column that textsOf picks: 0, 1 or 2.
  const char* texts[3];
};
constexpr Text TEXTS[] = {
    {"attention", {"Attention", "Atenção", "Atención"}},
    {"quitSingleapp", {"Are you sure you want to quit?", "Quer mesmo sair?", "¿Seguro que quieres salir?"}},
    {"Exit", {"Exit", "Sair", "Salir"}},
    {"Support_entry_cancel", {"Cancel", "Cancelar", "Cancelar"}},
    {"tryAgain", {"Try Again", "Tente Novamente", "Inténtalo de nuevo"}},
    {"ok", {"ok", "ok", "ok"}},
    {"guestName", {"Guest", "Convidado", "Invitado"}},
    {"rateTitle", {"Enjoying the game?", "Gostando do jogo?", "¿Te gusta el juego?"}},
    {"rateDesc",
     {"Tell others what you think of it.", "Conte aos outros o que você acha.",
      "Cuéntales a otros qué te parece."}},
    {"rateNow", {"Rate Now", "Avaliar Agora", "Valorar Ahora"}},
    {"rateLater", {"Later", "Mais Tarde", "Más Tarde"}},
    {"rateNever", {"No, Thanks", "Não, Obrigado", "No, Gracias"}},
};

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

Value::List pair(Value key, Value value) { return {std::move(key), std::move(value)}; }

}  // namespace

const Language& languageOf(const std::string& code, const std::string& device) {
  auto byCode = std::ranges::find_if(LANGUAGES, [&](const auto& one) { return code == one.code; });
  if (byCode != std::end(LANGUAGES)) return *byCode;
  // Only two letters count here: "pt" finds pt_BR. Without the size test, a lone "p" would find it
  // too.
  auto spoken = std::ranges::find_if(LANGUAGES, [&](const auto& one) {
    return device.size() == 2 && std::string_view(one.code).starts_with(device);
  });
  return spoken == std::end(LANGUAGES) ? LANGUAGES[0] : *spoken;
}

Value::List textsOf(const Language& language) {
  std::string_view code = language.code;
  // French, Italian and German are known languages but have no column, so they get the English
  // texts.
  int column = code == "pt_BR" ? 1 : code == "es_LA" ? 2 : 0;
  Value::List list;
  for (const auto& text : TEXTS) list.push_back(pair(text.key, text.texts[column]));
  return list;
}

Value::List tuning() {
  return {pair("BonusCoins", BONUS_COINS), pair("LevelMultiplier", 25), pair("LevelUpCash", 2),
          pair("LevelUpCoins", 150)};
}

// The message must be of a type with all five fields, because naming a missing one throws.
void steer(Message& rooms) {
  rooms["seed"] = static_cast<int>(std::random_device()() % 1000);
  rooms["minBlockingDispatchTime"] = 2000;
  rooms["zaviExtraMultiple"] = 1.245;
  rooms["zaviSuperExtraMultiple"] = 1.27;
  rooms["zaviFloat"] = -0.36;
}

Value::List gamesOf(const Vocabulary& words) {
  auto game = words.make("piv"), own = words.make("sinss");
  (*game)["id"] = "Zavi";
  (*own)["game"] = game;
  (*own)["deepLink"] = "https://install.example.com/zavi?c=User_invite";
  (*own)["androidAppId"] = "com.example.zavi";
  (*own)["iosAppId"] = "100000001";
  (*own)["androidLicenseKey"] = "bG9jYWw=";  // of a store that only plays one
  return {own};
}

Value::List productsOf(const Vocabulary& words) {
  Value::List list;
  for (const auto& row : PRODUCTS) {
    // Made anew for each row, because the list keeps references: one shared message would show the
    // last product everywhere.
    auto money = words.make("w"), product = words.make("sinpr");
    (*money)["cash"] = row.cash;
    (*money)["coins"] = row.coins;
    auto& fields = *product;
    fields["item"] = row.item;
    fields["id"] = row.id;
    // What the buyer gets, apart from the price: the second row gives 100 cash and no coins for
    // 2.99.
    fields["money"] = money;
    fields["category"] = row.category;
    fields["usdPrice"] = row.price;
    fields["titleKey"] = row.category;
    fields["appleStoreId"] = row.id;
    fields["googleStoreId"] = row.id;
    fields["game"] = "Zavi";
    list.push_back(product);
  }
  return list;
}

}  // namespace host
