/*
 * Checks how texts are looked up and filled in, and how language and country shape numbers and
 * voices. Entries put into Dictio by key may refer to other entries as %key% and to parameters as
 * @name@, and get resolves both. A Diction read from the server writes into the same table, over
 * the entries put there before. The locale tests change the player's record in place and ask
 * again, so the results follow its current fields.
 */
#include "domain/texts/dictio.h"
#include "domain/texts/diction.h"
#include "domain/texts/locale_manager.h"
#include "engine/net/web_data_source.h"
#include "platform/core/random.h"
#include "platform/data/unicode.h"
#include "qorbin/properties.h"
#include "qorbin/text/text_utils.h"
#include "support/model.h"

using namespace domain;

namespace {

class Texts : public Model {
 protected:
  static void put(std::initializer_list<std::pair<const char*, const char*>> texts) {
    for (auto [key, text] : texts) Dictio::put(key, text);
  }
};

TEST_F(Texts, PlacesAndReferences) {
  // Without this, the lookups of keys that are absent or empty would count as unexpected missing
  // texts.
  missingContent.allow(Missing::TEXT, {"absent", "empty", "nothing"});
  put({{"coins", "moedas"},
       {"a", "x"},
       {"b", "%a%y"},
       {"friends", "amigos"},
       {"empty", ""},
       {"one", "Get 50% more"},
       {"blank", "Up to 50% of %coins%"},
       {"both", "%a%%b%!"},
       {"built", "%friend@p1@%"},
       {"win", "@name@ won @n@ %coins%, @name@"},
       {"lone", "mail me @ home, @name@"},
       {"unknown", "@who@ has %nothing%"}});
  struct {
    const char* key;
    Dictio::Params params;
    const char* text;
  } const cases[] = {
      {"one", {}, "Get 50% more"},
      {"blank", {}, "Up to 50% of %coins%"},
      {"both", {}, "xxy!"},
      {"built", {{"p1", "s"}}, "amigos"},
      {"win", {{"name", "Ana"}, {"n", 5}}, "Ana won 5 moedas, Ana"},
      {"win", {{"name", "%coins% @n@"}, {"n", 5}}, "%coins% @n@ won 5 moedas, %coins% @n@"},
      {"win", {{"name", "100%"}, {"n", "%"}}, "100% won % moedas, 100%"},
      {"lone", {{"name", "Ana"}}, "mail me @ home, Ana"},
      {"unknown", {{"name", "Ana"}}, "@who@ has A0?"},
      {"empty", {}, "A0?"},
      {"absent", {}, "A0?"},
  };
  for (const auto& c : cases) EXPECT_EQ(Dictio::get(c.key, c.params), c.text) << c.key;
  // An empty entry exists, although get treats it like a missing one.
  EXPECT_TRUE(Dictio::contains("empty"));
}

TEST_F(Texts, AnUnknownLanguageHarmsNoList) {
  AmfOutput output;
  output.writeInt(3);
  for (const char* code : {"pt_BR", "xx_XX", "en_US"}) output.writeText(code);
  AmfInput input(output.bytes());
  Fields fields(input);
  Locales locales;
  LocaleManager::ME->list(fields, "locales", locales);
  // The unknown code is left out and leaves no null behind, so the list can be used without
  // checks.
  EXPECT_EQ(locales, (Locales{&Locale::pt_BR, &Locale::en_US}));
}

TEST_F(Texts, ACircleOfReferencesEnds) {
  put({{"a", "1%b%"}, {"b", "2%a%"}, {"many", "%many%%many%%many%"}});
  // Each replacement adds one digit and a new reference. After 20 of them the text is left as it
  // stands: 21 digits and an open %b%, 24 characters.
  EXPECT_EQ(Dictio::get("a"),
            "12121212121212121212"
            "1%b%");
  // Here each reference brings three more. Twenty rounds of that alone would allow 3^20, about 3.5
  // billion copies, so the total has to be limited and not just the depth.
  EXPECT_LT(Dictio::get("many").size(), 100'000u);
  EXPECT_EQ(Dictio::get("a").size(), 24u) << "the limit is for one text, not for all";
}

TEST_F(Texts, WomenHaveTheirOwn) {
  put({{"welcome", "Bem-vindo"}, {"welcome[f]", "Bem-vinda"}, {"welcome[s]", "?"}, {"[s]", "s"}});
  UserInfo user;
  // The ending [s] asks for the form that suits the user: [f] for a woman, otherwise the key
  // without an ending. Parameters without a user also lead to the plain key, but with no
  // parameters the entry is taken literally and gives "?".
  EXPECT_EQ(Dictio::get("welcome[s]", {{"uinfo", &user}}), "Bem-vindo");
  user.sex("female");
  EXPECT_EQ(Dictio::get("welcome[s]", {{"uinfo", &user}}), "Bem-vinda");
  EXPECT_EQ(Dictio::get("welcome[s]", {{"name", "Ana"}}), "Bem-vindo");
  EXPECT_EQ(Dictio::get("welcome[s]"), "?");
  // Nothing remains of this key without its ending, so it is looked up as written.
  EXPECT_EQ(Dictio::get("[s]", {{"uinfo", &user}}), "s");
}

TEST_F(Texts, NumberedVariants) {
  put({{"Invite1", "one"}, {"Invite3", "three"}, {"Invite", "none"}, {"Plain", "plain"}});
  // The numbering ends at the first gap. Invite2 is missing, so Invite3 does not take part, and
  // the unnumbered text is used only if there are no variants.
  EXPECT_EQ(Dictio::random("Invite"), "one");
  EXPECT_EQ(Dictio::random("Plain"), "plain");
}

TEST_F(Texts, EveryScriptHasItsCapitals) {
  const std::pair<const char*, const char*> cases[] = {
      {"João ganhou 5!", "JOÃO GANHOU 5!"}, {"пополнить счёт", "ПОПОЛНИТЬ СЧЁТ"}, {"größe", "GRÖSSE"},
      {"ștergere łódź", "ȘTERGERE ŁÓDŹ"},   {"bad \xff byte", "BAD \xff BYTE"},
  };
  for (auto [text, upper] : cases) EXPECT_EQ(upperCase(text), upper);
  EXPECT_EQ(lowerCase("ПОПОЛНИТЬ"), "пополнить");
  EXPECT_EQ(Dictio::upper("missing"), "A0?");
}

TEST_F(Texts, TheServersTextsReplaceOurs) {
  put({{"key", "ours"}, {"other", "stays"}});
  AmfOutput output;
  output.writeInt(2);
  for (const char* text : {"key", "BINGO Bingo BINGO", "new", "fresh"}) output.writeText(text);
  MorveskContext::ME->replaceSimulatedGamblingDictioEntries = true;
  AmfInput input(output.bytes());
  Diction diction;
  diction.readExternal(input);
  EXPECT_EQ(Dictio::get("key") + "/" + Dictio::get("new") + "/" + Dictio::get("other"),
            "BALLS Balls BINGO/fresh/stays");

  int heard = 0;
  DictionCommand::ME->CALLBACK.add({&hud, [&] { ++heard; }});
  DictionCommand::ME->execute(nullptr);
  DictionCommand::ME->execute(nullptr);
  // The callbacks are dropped after the first call; whoever wants to hear of a later diction has
  // to register again.
  EXPECT_EQ(heard, 1);
}

TEST_F(Texts, AReportThatCannotGoCostsNoText) {
  struct Chosen : Random {
    // A fixed draw of 0 takes chance out of the test, so that each run goes the same way.
    double next() override { return 0; }
  };
  Random::ME.use<Chosen>();
  MorveskContext::ME->masterLoginDataSource = std::make_shared<engine::WebDataSource>(engine::InetAddress());
  put({{"a", "x"}});
  EXPECT_EQ(Dictio::get("a"), "x");
  // Random::ME is global, so the fixed draw must not stay in force for other tests.
  Random::ME.use<Random>();
}

TEST_F(Texts, NumbersFollowThePlayerAsSoonAsTheyAreKnown) {
  MorveskPropsController controller;
  Utils::setPropsController(&controller);
  auto& player = *PlayerInfo::ME;
  // Country and language both count: in CA the thousands are set apart by a space in either case,
  // while the decimal sign is a comma for French and a point for English. Without a translation,
  // the English form is used.
  struct {
    const char* country;
    const Locale* translation;
    const char* text;
  } const cases[] = {
      {"", &Locale::en_US, "1,234.50"},   {"", &Locale::pt_BR, "1.234,50"},
      {"CA", &Locale::fr_FR, "1 234,50"}, {"CA", &Locale::en_US, "1 234.50"},
      {"MX", &Locale::es_LA, "1,234.50"}, {"RU", &Locale::ru_RU, "1 234,50"},
      {"GB", &Locale::en_US, "1,234.50"}, {"", nullptr, "1,234.50"},
  };
  for (const auto& c : cases) {
    player.country = c.country;
    player.translationLocale = c.translation;
    EXPECT_EQ(TextUtils::formatNumber(1234.5, 100), c.text) << c.country;
  }
}

TEST_F(Texts, VoicesAndLanguagesOfAGroup) {
  auto& manager = *LocaleManager::ME;
  auto& player = *PlayerInfo::ME;
  // The manager resolves only what it offers, which is less than Locale::get knows.
  EXPECT_EQ(manager.resolve("cs_CZ"), nullptr);
  EXPECT_EQ(Locale::get("cs_CZ"), &Locale::cs_CZ);
  EXPECT_EQ(LocaleManager::ALL_BASE().size(), 17u);
  EXPECT_EQ(manager.retrieveAvailableLocales().size(), 19u);

  struct Room : PrimaryScreen {
    // The voices of this room are fewer than those of the game, which is what separates the last
    // two columns below.
    Room() : PrimaryScreen("ZAVI") { voiceLocales = {&Locale::es_LA, &Locale::pt_BR}; }
    bool showing() const override { return true; }
  } room;
  struct {
    const Locale* group;
    const Locale* translation;
    const Locale* anywhere;
    const Locale* inRoom;
  } const cases[] = {
      {&Locale::en_US, &Locale::es_CO, &Locale::es_LA, &Locale::es_LA},
      {&Locale::en_US, &Locale::nl_NL, &Locale::en_US, &Locale::en_US},
      {&Locale::en_US, &Locale::fr_FR, &Locale::fr_FR, &Locale::en_US},
      {&Locale::pt_BR, &Locale::pt_PT, &Locale::pt_BR, &Locale::pt_BR},
  };
  for (const auto& c : cases) {
    player.groupLocale = c.group;
    player.translationLocale = c.translation;
    EXPECT_EQ(&manager.resolveVoiceLocale(), c.anywhere);
    EXPECT_EQ(&manager.resolveVoiceLocale(&room), c.inRoom);
  }
  // Depends on the last case of the loop, which leaves pt_BR as the group; with it, 2 locales are
  // offered instead of the 19 above.
  EXPECT_EQ(manager.retrieveAvailableLocales().size(), 2u);
}

}  // namespace
