/*
 * Puts the server's texts into the game's dictionary and announces them. Reading a `Diction`
 * already stores its texts, so `DictionCommand::execute` ignores its argument and must run after
 * the reading.
 */
#include "domain/texts/diction.h"

#include "domain/context/context.h"
#include "domain/player/player_info.h"
#include "domain/texts/dictio.h"
#include "domain/texts/locale_manager.h"
#include "platform/device/device_info.h"

namespace domain {

namespace {

// Changes only the first match, and case matters: "Bingo, Bingo" becomes "Balls, Bingo".
void replaceFirst(std::string& text, std::string_view part, std::string_view by) {
  if (auto at = text.find(part); at != std::string::npos) text.replace(at, part.size(), by);
}

}  // namespace

void Diction::fields(Fields& f) {
  bool replace = MorveskContext::ME->replaceSimulatedGamblingDictioEntries;
  std::vector<std::pair<std::string, std::string>> texts;
  f.each("texts", texts, [&](auto& entry) {
    auto& [key, text] = entry;
    f.text("key", key);
    f.text("text", text);
    if (replace) {
      replaceFirst(text, "BINGO", "BALLS");
      replaceFirst(text, "Bingo", "Balls");
    }
    Dictio::put(key, text);
    Dictio::registerKey(key);
  });
  if (f.reading()) keyCount_ = static_cast<int>(texts.size());
}

void DictionCommand::execute(const Ref<Diction>&) {
  everLoaded = true;
  LocaleManager::ME->textsLoaded();
  // This text is itself one of those just received, so it can't be looked up earlier. Listeners of
  // `CALLBACK` then find it set.
  DeviceInfo::ME->spoken = Dictio::get("languageOfTexts");
  CALLBACK.dispatch();
}

// Falls back to American English while the player has no translation locale.
DictionRequest::DictionRequest()
    : DirectRequestDto(
          (PlayerInfo::ME->translationLocale ? *PlayerInfo::ME->translationLocale : Locale::en_US).code) {}

}  // namespace domain
