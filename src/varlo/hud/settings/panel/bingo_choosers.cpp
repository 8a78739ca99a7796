/*
 * Lets a player in a bingo room pick his mark for called numbers and the announcer's voice.
 * configureForBingoRooms prepares each button for the room on show: it finds what that room offers
 * and matches it with PlayerSettings. A press then steps to the next choice, goes back to the
 * first after the last, redraws the icon and writes the choice back. Marks are stored per room,
 * while the voice is one setting that the rooms share.
 */
#include "varlo/hud/settings/panel/bingo_choosers.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_settings.h"
#include "domain/texts/locale_manager.h"
#include "qorbin/log/errors.h"
#include "varlo/navigation/screens.h"
#include "varlo/sounds/varlo_sounds.h"

namespace varlo {

namespace {

// The names under which marks are stored. A position here is also a position in Room::icons, so
// DAUBER2 shows "daubestrela" in AMBLO but "daubfolha" in VELTO. No room may have more icons than
// there are names here.
constexpr std::string_view DAUBERS[] = {PlayerSettings::DAUBER1, PlayerSettings::DAUBER2,
                                        PlayerSettings::DAUBER3, PlayerSettings::DAUBER4,
                                        PlayerSettings::DAUBER5};

struct Announcer {
  std::string_view setting;
  const char* key;
  const char* icon;
};
constexpr Announcer ANNOUNCERS[] = {{PlayerSettings::NO_VOICE, "Off", "menu-ic-vnone"},
                                    {PlayerSettings::MALE, "MALE", "menu-ic-vmasc"},
                                    {PlayerSettings::FEMALE, "FEMALE", "menu-ic-vfem"}};

/// The voice that `room` does not have in this language: the man's or the woman's. "" when the room has both.
std::string_view missingAnnouncer(const PrimaryScreen* room, const Locale* locale) {
  const auto& screens = *Screens::ME;
  constexpr std::string_view NONE, MAN = PlayerSettings::MALE, WOMAN = PlayerSettings::FEMALE;
  if (room == &screens.TOLVANI) return locale == &Locale::fr_FR || locale == &Locale::it_IT ? WOMAN : NONE;
  if (room == &screens.AMBLO || room == &screens.VELTO) {
    return locale == &Locale::de_DE ? MAN : locale == &Locale::fr_FR ? WOMAN : NONE;
  }
  if (room == &screens.GRELLAN) {
    // Unlike the rooms above, this one compares the base locale, so a locale whose base is es_LA
    // is treated like es_LA itself.
    const auto* base = &locale->baseLocale();
    if (base == &Locale::fr_FR || base == &Locale::de_DE) return MAN;
    return base == &Locale::es_LA || base == &Locale::en_US || base == &Locale::it_IT ? WOMAN : NONE;
  }
  if (room == &screens.YULBO || room == &screens.TRUNDA || room == &screens.GLIMRA) return WOMAN;
  throw MorveskError(room->toString());
}

}  // namespace

// --- the dauber

struct DauberButton::Room {
  Screens::Room Screens::*screen;
  // The getter and the setter share one name, and the types of these two members pick the right
  // overload in the table.
  std::string_view (PlayerSettings::*stored)() const;
  void (PlayerSettings::*store)(std::string_view);
  std::vector<std::string> icons;  ///< names without "menu-ic-"
};

const DauberButton::Room& DauberButton::roomOnShow() {
  using S = PlayerSettings;
  static const Room ROOMS[] = {
      {&Screens::AMBLO, &S::ambloDauber, &S::ambloDauber, {"daubflor", "daubestrela", "daubcoracao"}},
      {&Screens::VELTO, &S::veltoDauber, &S::veltoDauber, {"daubvelto", "daubfolha", "daubnuvem"}},
      {&Screens::TOLVANI, &S::tolvaniDauber, &S::tolvaniDauber, {"daubtolv1", "daubtolv2", "daubtolv3"}},
      {&Screens::GRELLAN,
       &S::grellanDauber,
       &S::grellanDauber,
       {"daubflor", "marc2", "marc3", "marc4", "marc5"}},
      {&Screens::YULBO, &S::yulboDauber, &S::yulboDauber, {"daubtolv1", "marc2", "marc3"}},
      {&Screens::TRUNDA, &S::trundaDauber, &S::trundaDauber, {"daubtolv1"}},
      {&Screens::GLIMRA, &S::glimraDauber, &S::glimraDauber, {"daubtolv1"}},
  };
  const auto* screen = navigator()->primary();
  for (const auto& room : ROOMS) {
    if (&((*Screens::ME).*room.screen) == screen) return room;
  }
  throw MorveskError(screen->toString());
}

void DauberButton::configureForBingoRooms() {
  room_ = &roomOnShow();
  // A stored name that is not among DAUBERS leaves index_ as it was: 0, or the position from an
  // earlier room.
  const auto* stored = std::ranges::find(DAUBERS, ((*PlayerSettings::ME).*room_->stored)());
  if (stored != std::end(DAUBERS)) index_ = static_cast<std::size_t>(stored - DAUBERS);
  // Rooms differ in their number of icons: DAUBER4 gives index 3, which becomes 2 in a room with
  // three icons. The setting itself stays unchanged until the next press.
  index_ = std::min(index_, room_->icons.size() - 1);
  changeIcon("menu-ic-" + room_->icons[index_]);
  available(room_->screen != &Screens::TRUNDA);
}

void DauberButton::releaseHandler(const Touch* touch) {
  SettingsButton::releaseHandler(touch);
  if (!room_) return;
  index_ = (index_ + 1) % room_->icons.size();
  changeIcon("menu-ic-" + room_->icons[index_]);
  ((*PlayerSettings::ME).*room_->store)(DAUBERS[index_]);
}

// --- the announcer

void VoiceButton::draww() {
  // The base names the button after its key "Voice", so it must draw before showChoice puts
  // another key in place.
  SettingsButton::draww();
  readChoice();
}

void VoiceButton::readChoice() {
  choice_ = PlayerSettings::ME->voiceEnabled();
  position_ =
      static_cast<std::size_t>(std::ranges::find(ANNOUNCERS, choice_, &Announcer::setting) - ANNOUNCERS);
  showChoice();
}

void VoiceButton::configureForBingoRooms() {
  // Read the player's choice again, because the button may have been drawn before the settings had arrived
  // from the server.
  if (choice_ != PlayerSettings::ME->voiceEnabled()) readChoice();
  auto missing = missingAnnouncer(navigator()->primary(), &LocaleManager::ME->resolveVoiceLocale());
  choices_.clear();
  for (const auto& announcer : ANNOUNCERS) {
    if (announcer.setting != missing) choices_.push_back(announcer.setting);
  }
}

void VoiceButton::releaseHandler(const Touch* touch) {
  SettingsButton::releaseHandler(touch);
  // choices_ can hold two voices instead of three, so position_ wraps at its size: with two, 1
  // becomes 2 and then 0. Before configureForBingoRooms the list is empty, and choice_ stays as it
  // is.
  if (++position_ >= choices_.size()) position_ = 0;
  if (!choices_.empty()) choice_ = choices_[position_];
  showChoice();
  VarloSounds::ME->preferVoice(choice_);
  PlayerSettings::ME->voiceEnabled(choice_);
}

void VoiceButton::showChoice() {
  const auto* announcer = std::ranges::find(ANNOUNCERS, choice_, &Announcer::setting);
  if (announcer == std::end(ANNOUNCERS)) throw MorveskError("Invalid Voice: " + std::string(choice_));
  changeIcon(announcer->icon);
  changeLabel(announcer->key);
}

}  // namespace varlo
