/*
 * Keeps the preferences in two forms. Effects and music are flags in `MainStats` whose presence
 * means off, while the voice and the daubers are integer flags that hold an index in a list.
 * Reading turns the index into its text, and writing turns the text back and saves it only if it
 * differs.
 */
#include "domain/player/player_settings.h"

#include <algorithm>
#include <array>

#include "domain/context/game_services.h"
#include "domain/flags/flags.h"
#include "domain/money/main_stats.h"
#include "qorbin/log/utils.h"

namespace domain {

namespace {

constexpr int VOICE = 53;  // integer flag

// The player's flags store an index in these lists, so keep their order.
constexpr std::array voices{PlayerSettings::MALE, PlayerSettings::MALE, PlayerSettings::NO_VOICE,
                            PlayerSettings::FEMALE};
constexpr std::array daubers{PlayerSettings::DAUBER1, PlayerSettings::DAUBER2, PlayerSettings::DAUBER3,
                             PlayerSettings::DAUBER4, PlayerSettings::DAUBER5};

int toInt(const auto& texts, std::string_view text, const char* kind) {
  // The search stops at the first match, so "MALE" becomes 0, although index 1 also reads as
  // "MALE". "FEMALE" becomes 3. An unknown text is logged and becomes 0.
  auto found = std::ranges::find(texts, text);
  if (found != texts.end()) return static_cast<int>(found - texts.begin());
  Utils::logError(MorveskError(std::string("invalid ") + kind + "ToInt=" + std::string(text)), false);
  return 0;
}

std::string_view fromInt(const auto& texts, int value, const char* kind) {
  // For the five daubers 0 to 4 are valid. A stored 5 is logged and reads as "DAUBER1".
  if (value >= 0 && value < static_cast<int>(texts.size())) return texts[static_cast<std::size_t>(value)];
  Utils::logError(MorveskError(std::string("invalid ") + kind + "FromInt=" + std::to_string(value)), false);
  return texts[0];
}

bool store(int flag, int value) {
  auto& flags = *IFlagsController::ME;
  // Returns false without a write when the value is the same, which lets `dauber` skip its notice.
  if (flags.retrieve(flag) == value) return false;
  flags.persist(flag, value);
  return true;
}

// The flag means "off", so turning on removes it and turning off adds it.
void turn(const FlagInventory& off, bool on) {
  if (on) {
    MainStats::ME->consumeFlagOrIgnore(off);
  } else {
    MainStats::ME->produceFlagOrIgnore(off);
  }
}

}  // namespace

bool PlayerSettings::tester() const { return GameServices::ME->tester(); }

bool PlayerSettings::fxEnabled() const { return !MainStats::ME->containsFlagOrFalse(FlagInventory::FX_OFF); }
void PlayerSettings::fxEnabled(bool on) { turn(FlagInventory::FX_OFF, on); }
bool PlayerSettings::musicEnabled() const {
  return !MainStats::ME->containsFlagOrFalse(FlagInventory::MUSIC_OFF);
}
void PlayerSettings::musicEnabled(bool on) { turn(FlagInventory::MUSIC_OFF, on); }

std::string_view PlayerSettings::voiceEnabled() const {
  return fromInt(voices, IFlagsController::ME->retrieve(VOICE), "voice");
}
void PlayerSettings::voiceEnabled(std::string_view voice) { store(VOICE, toInt(voices, voice, "voice")); }

std::string_view PlayerSettings::dauber(int flag) const {
  return fromInt(daubers, IFlagsController::ME->retrieve(flag), "dauber");
}
void PlayerSettings::dauber(int flag, std::string_view text) {
  if (store(flag, toInt(daubers, text, "dauber"))) GameServices::ME->dauberChanged();
}

}  // namespace domain
