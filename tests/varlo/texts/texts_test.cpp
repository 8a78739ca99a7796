/*
 * Checks which text the game shows when several sources offer one, and that missing content makes
 * a test fail. Some tests fill `Dictio` by hand and load the static English texts before or after
 * the server's, because the order decides which text wins. `DictionCommand` marks the moment when
 * the server's texts have come. Others start the whole app under a chosen device language and
 * compare its texts with the built tables. The last two turn to the watch over missing content
 * itself and expect its complaints.
 */
#include <gtest/gtest-spi.h>

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/texts/dictio.h"
#include "domain/texts/diction.h"
#include "domain/texts/locale_manager.h"
#include "host/features/features.h"
#include "platform/data/unicode.h"
#include "platform/files/text_table.h"
#include "platform/text/font_face.h"
#include "platform/text/fonts.h"
#include "support/device.h"
#include "varlo/navigation/screens.h"
#include "varlo/room.h"
#include "varlo/texts/static_dictio.h"
#include "view/assets/assets_aggregator.h"
#include "view/sounds/sounds.h"

using namespace varlo;

namespace {

// Reads the built table straight from the source tree, so the comparison does not depend on how
// the app has loaded its texts.
auto textsIn(const std::string& language) {
  return readTextTable(File(SOURCE_DIR "/build/content/static/texts/" + language));
}

class EnglishTexts : public IsolatedTest {};
class LanguagesOfTheHost : public IsolatedTest {};

class Spoken : public zavi::RoomTest {
 protected:
  /// Compares the game's current texts with those in `language`. Returns the keys of all texts that differ.
  static std::string otherThan(const std::string& language) {
    std::string keys;
    for (const auto& [key, text] : textsIn(language)) {
      // Both sides get the same values, so a text with placeholders differs only if its wording
      // does. The loop collects keys instead of stopping at the first, so a failure lists them
      // all, and an empty result means full agreement.
      Dictio::Params params{{"unit", "Coin[p]"}, {"p1", ""}, {"p2", "[p]"}};
      if (Dictio::get(key, params) != Dictio::translate(text, params)) keys += key + " ";
    }
    return keys;
  }
};

struct Speech {
  const char* device;
  const char* firstWords;  ///< the language of the texts before the server has answered
  const char* language;
};
class OnDevice : public Spoken, public testing::WithParamInterface<Speech> {};

}  // namespace

// The first load() replaces "Salir", and the second does nothing, so "Sair" stays. reload() brings
// "Exit" back but does not clear the table: "own", which the English file lacks, survives.
TEST_F(EnglishTexts, AreLoadedOnceAndReloadedOnDemand) {
  Dictio::put("Exit", "Salir");
  StaticDictio_en_US::load();
  EXPECT_EQ(Dictio::get("Exit"), "Exit");
  Dictio::put("Exit", "Sair");
  Dictio::put("own", "of the server");
  StaticDictio_en_US::load();
  EXPECT_EQ(Dictio::get("Exit"), "Sair");
  DictionCommand::ME->execute(nullptr);
  StaticDictio_en_US::reload();
  EXPECT_EQ(Dictio::get("Exit") + " " + Dictio::get("own"), "Exit of the server");
}

// Here the server's texts have come before the first load(). It may then add "Play", which is
// missing, but not replace "Sair".
TEST_F(EnglishTexts, ThatComeLateOnlyFillTheGapsOfTheServer) {
  Dictio::put("Exit", "Sair");
  DictionCommand::ME->execute(nullptr);
  StaticDictio_en_US::load();
  EXPECT_EQ(Dictio::get("Exit") + " " + Dictio::get("Play"), "Sair Play");
}

TEST_F(EnglishTexts, TakeValuesAndOtherTexts) {
  StaticDictio_en_US::reload();
  // The value is looked up as a text of its own: "Coin[p]" comes out as "Chips".
  EXPECT_EQ(Dictio::get("NotEnoughCashCoins", {{"unit", "Coin[p]"}}), "You don't have enough Chips");
  EXPECT_EQ(Dictio::get("percentBonus", {{"percent", 20}}), "20% bonus");
  EXPECT_EQ(Dictio::get("UpdateNotification"), "New version available!\nUpdate now");
  EXPECT_TRUE(Dictio::get("feedbackThanks").ends_with(" " + Dictio::get("supportEmail")));
}

TEST_F(EnglishTexts, OfAFileThatIsCutShortAreThoseThatAreWhole) {
  using namespace std::string_view_literals;
  File file = File::storage("texts");
  // Each record is a key and a text, both closed by a zero byte. The contents break off before the
  // last zero, after the second key, and within that key, and each time only "a" may remain. A
  // text without its zero might be just the start of a longer one. The `sv` suffix keeps the
  // zeros, at which a plain C string would end.
  for (auto content : {"a\0A\0b\0B"sv, "a\0A\0b\0"sv, "a\0A\0b"sv}) {
    file.write(content);
    EXPECT_EQ(readTextTable(file), (decltype(readTextTable(file)){{"a", "A"}}));
  }
}

/// A letter that is missing in a font would be drawn in another font, and look out of place.
TEST_F(EnglishTexts, AndAllOthersHaveTheirLettersInEveryFace) {
  std::vector<File> tables = File(SOURCE_DIR "/build/content/static/texts").list();
  for (const auto& file : File::install("texts/first").list()) tables.push_back(file);
  std::set<char32_t> letters;
  for (const auto& table : tables) {
    for (const auto& [key, text] : readTextTable(table)) {
      // Capitals are added because a text may also be drawn in upper case. The path serves as a
      // converter from UTF-8 to whole characters, since a loop over the string would see single
      // bytes.
      for (char32_t letter : std::filesystem::path(text + upperCase(text)).u32string())
        letters.insert(letter);
    }
  }
  // A line break is never drawn, so no font needs a glyph for it.
  letters.erase('\n');
  // Guards the test itself: with no tables, or with wrongly decoded ones, it would otherwise pass
  // without having checked much.
  ASSERT_TRUE(letters.contains(U'Ç'));
  for (const auto& file : File::install("embeds/fonts").list()) {
    // skip this font, because it only shows times
    if (file.isFolder() || file.name().starts_with("AlarmClock")) continue;
    ShippedBytes bytes(file.path());
    FontFace face(bytes.view(), nullptr);
    std::u32string lacking;
    std::ranges::copy_if(letters, std::back_inserter(lacking),
                         [&](char32_t letter) { return !face.has(letter); });
    // Comparing the missing letters with an empty text makes a failure print them.
    EXPECT_EQ(std::filesystem::path(lacking).string(), "") << file.name();
  }
}

/// Players are grouped by language, and can choose only the languages of their group. A player's own language
/// must be among them.
TEST_F(LanguagesOfTheHost, CanBeAnyOfTheGame) {
  for (const auto* locale : LocaleManager::ALL()) {
    std::string code(locale->code);
    // The group comes from the host's own code, so the test also fails if the host and the app
    // disagree about the groups.
    PlayerInfo::ME->groupLocale = LocaleManager::ME->resolve(host::Language{code.c_str(), ""}.group());
    auto offered = LocaleManager::ME->retrieveAvailableLocales();
    EXPECT_TRUE(std::ranges::find(offered, locale) != offered.end()) << code;
  }
}

TEST_P(OnDevice, TheGameSpeaksOneLanguageThroughout) {
  DeviceLanguage language(GetParam().device);
  start();
  // Must be read before opens(), while the server's texts are still outstanding. For "es-AR" the
  // word is "Salir" here and English afterwards.
  EXPECT_EQ(Dictio::get("Exit"), GetParam().firstWords);
  ASSERT_TRUE(opens());
  EXPECT_EQ(otherThan(GetParam().language), "");
  EXPECT_EQ(PlayerInfo::ME->translationLocale->code, GetParam().language);
}
// The names of tests may hold only letters, digits and underscores, so the hyphen is cut out:
// "pt-BR" becomes "ptBR".
INSTANTIATE_TEST_SUITE_P(Languages, OnDevice,
                         testing::Values(Speech{"pt-BR", "Sair", "pt_BR"}, Speech{"pt-PT", "Sair", "pt_BR"},
                                         Speech{"es-AR", "Salir", "en_US"}, Speech{"ja-JP", "Exit", "en_US"}),
                         [](const auto& one) { return std::string(one.param.device).erase(2, 1); });

TEST_F(Spoken, TheLanguageOfTheDeviceCountsAtEachStart) {
  DeviceLanguage portuguese("pt-BR");
  enterRoom();
  EXPECT_EQ(otherThan("pt_BR"), "");
  // This alone changes no text in the running game. The restart does.
  DeviceLanguage english("en-US");
  restart();
  ASSERT_TRUE(opens());
  EXPECT_EQ(otherThan("en_US"), "");
}

TEST_F(Spoken, AnotherLanguageReplacesEveryText) {
  DeviceLanguage portuguese("pt-BR");
  enterRoom();
  PlayerInfo::ME->translationLocale = &Locale::de_DE;
  MorveskContext::ME->loginDataSource->send(make<DictionRequest>());
  // The host answers the request for German with English texts. "Exit" is the sign that they have
  // come, and only then are all keys compared.
  ASSERT_TRUE(runUntil([] { return Dictio::get("Exit") == "Exit"; }, 10));
  EXPECT_EQ(otherThan("en_US"), "");
}

/// This test also fails if the announcer's voice is missing in Portuguese.
TEST_F(Spoken, ARoundInPortuguese) {
  DeviceLanguage portuguese("pt-BR");
  enterRoom(zavi::FreeExtrasBonus);
  pass(6);
  picture("pt_room");
  tapOn(*panel().helpButton);
  pass(1);
  ASSERT_TRUE(Screens::ME->HELP_ZAVI.showing());
  picture("pt_help");
  navigator()->releaseAll();
  pass(1);
  // The script wins once and then leaves a card short, so that the round stops at the offer of an
  // extra ball and its Portuguese picture can be taken.
  play(zavi::Script().win(zavi::Pattern::DOUBLE_LINE_12, 20).oneShort(zavi::Pattern::DOUBLE_LINE_12, 30, 2));
  ASSERT_TRUE(playUntil(Button::EXTRA));
  pass(1);
  picture("pt_extra");
  EXPECT_TRUE(finishRound());
}

namespace {
class MissingContentTest : public Display {};
}  // namespace

TEST_F(MissingContentTest, FailsTheTestUnlessItIsMeant) {
  const std::pair<const char*, void (*)()> requests[] = {
      {"text \"nothing\"", [] { Dictio::get("nothing"); }},
      {"picture \"nothing\"", [] { AssetsAggregator::ME->texture("nothing"); }},
      {"font \"nothing\"", [] { FontRegistry::ME->typeface("nothing"); }},
      {"sound \"nothing\"", [] { Sounds::ME->playFx("nothing"); }},
      {"sound \"LOC_M_EN_nothing\"", [] { Sounds::ME->playMusic("LOC_M_EN_nothing"); }},
  };
  for (auto [complaint, request] : requests) {
    request();
    // check() reports a failure of the running test, which is caught and expected here. Checking
    // after each request ties each complaint to its own cause.
    EXPECT_NONFATAL_FAILURE(missingContent.check(), complaint);
  }
  // From here on the same request is meant, so the last line must not make the test fail.
  missingContent.allow(Missing::TEXT, {"nothing"});
  Dictio::get("nothing");
}

TEST_F(MissingContentTest, ThatIsOnlyNotLoadedFailsTheWholeProgramAlone) {
  // These three exist but have not been loaded. check() lets that pass at first. After
  // mustBeLoaded() the same request for "Play" is a failure.
  Dictio::get("Play");
  AssetsAggregator::ME->texture("btidleplay");
  Sounds::ME->playFx("LOC_M_EN_bingo_prize_CLASS");
  missingContent.check();
  missingContent.mustBeLoaded();
  Dictio::get("Play");
  EXPECT_NONFATAL_FAILURE(missingContent.check(), "had not loaded");
}
