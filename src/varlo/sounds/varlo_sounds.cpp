/*
 * Works out which recording of an announcer's line to play, and passes it to `Sounds` as an
 * ordinary effect. The id is put together from a voice, a language and the line's name; the voice
 * depends on the room on screen, the voice locale and the player's choice in `voiceType_`.
 * `updatePlayerSettings` fills that choice, so it has to run before the player's wish has an
 * effect. The second half lists the sound files, and the pack constructors publish these lists
 * through import events.
 */
#include "varlo/sounds/varlo_sounds.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_settings.h"
#include "domain/texts/locale_manager.h"
#include "mob/cache/cache.h"
#include "varlo/assets/common_assets_manager.h"
#include "varlo/assets/hud_assets.h"
#include "varlo/navigation/screens.h"

namespace varlo {

namespace {

constexpr auto MALE = VarloSounds::MALE_VOICE;
constexpr auto FEMALE = VarloSounds::FEMALE_VOICE;
// the voice that the player has chosen in the settings
constexpr const char* CHOSEN = nullptr;

/// The voice of a room's announcer: male, female, or as the player has chosen. For the languages in
/// `exceptions`, the voices given there are used instead.
struct Announcer {
  // A pointer to a member of `Screens`, so that the table can name a room without needing the
  // `Screens` object. `voice` applies it to `Screens::ME` and recognises the room by its address.
  Screens::Room Screens::*room;
  const char* voice;
  struct Exception {
    // Compared by address, so it has to point to one of the shared `Locale` objects, not to a
    // copy.
    const Locale* locale;
    const char* voice;
  };
  std::vector<Exception> exceptions = {};
};

// Returns the same vector on each call. `voice` needs that, because it compares an iterator from
// one call with `end()` from another.
const std::vector<Announcer>& announcers() {
  static const std::vector<Announcer> all{
      {&Screens::CORTUNA, MALE},
      {&Screens::HALVUK, MALE},
      {&Screens::FRULO, MALE},
      {&Screens::YULBO, MALE},
      {&Screens::TRUNDA, MALE},
      {&Screens::LOSTREL, MALE},
      {&Screens::CAZRIN, MALE},
      {&Screens::DERRAVIN, MALE},
      {&Screens::HULMO, MALE},
      {&Screens::VORLIP, MALE},
      {&Screens::RUVALT, MALE},
      {&Screens::ESTOVA, MALE},
      {&Screens::GLIMRA, MALE},
      {&Screens::OMATRA, FEMALE},
      {&Screens::BRESMO, MALE, {{&Locale::de_DE, FEMALE}}},
      {&Screens::ZAVI, MALE, {{&Locale::fr_FR, FEMALE}}},
      {&Screens::WEMDO, MALE, {{&Locale::fr_FR, FEMALE}}},
      {&Screens::TOLVANI, CHOSEN, {{&Locale::fr_FR, MALE}, {&Locale::it_IT, MALE}}},
      {&Screens::AMBLO, CHOSEN, {{&Locale::de_DE, FEMALE}, {&Locale::fr_FR, MALE}}},
      {&Screens::VELTO, CHOSEN, {{&Locale::de_DE, FEMALE}, {&Locale::fr_FR, MALE}}},
      {&Screens::GRELLAN,
       CHOSEN,
       {{&Locale::es_LA, MALE},
        {&Locale::en_US, MALE},
        {&Locale::it_IT, MALE},
        {&Locale::fr_FR, FEMALE},
        {&Locale::de_DE, FEMALE}}},
  };
  return all;
}

// Null while there is no navigator, so callers have to check the result.
PrimaryScreen* primary() {
  auto* navigator = VarloContext::ME->navigator();
  return navigator ? navigator->primary() : nullptr;
}

}  // namespace

// Looks for the room first, then for an exception for the language. In ZAVI a French voice locale
// gives "LOC_F_" and a German one "LOC_M_", whatever the player has chosen. Screens that are not
// in the table use the player's choice.
std::string VarloSounds::voice() const {
  auto* screen = primary();
  auto announcer = std::ranges::find_if(
      announcers(), [&](const auto& a) { return screen == &(Screens::ME.get()->*a.room); });
  if (!screen || announcer == announcers().end()) return voiceType_;
  const auto* locale = &LocaleManager::ME->resolveVoiceLocale();
  auto exception = std::ranges::find(announcer->exceptions, locale, &Announcer::Exception::locale);
  const char* voice = exception == announcer->exceptions.end() ? announcer->voice : exception->voice;
  // A null voice is CHOSEN, so the player's choice decides, and that can be "".
  return voice ? voice : voiceType_;
}

// Music is compared before it is set, but effects are set each time. The device's copy is written
// only if one of its two values has changed, and not at all when there are no cached properties.
void VarloSounds::updatePlayerSettings() {
  const auto& settings = *PlayerSettings::ME;
  bool musicOn = settings.musicEnabled(), fxOn = settings.fxEnabled();
  // do not switch on music that is on already, because its track would start again
  if (music() != musicOn) music(musicOn);
  fx(fxOn);
  preferVoice(settings.voiceEnabled());

  const auto& props = Cache::ME->cachedProps();
  if (!props || (props->musicEnabled() == musicOn && props->fxEnabled() == fxOn)) return;
  props->musicEnabled(musicOn);
  props->fxEnabled(fxOn);
  Cache::ME->flush(*props);
}

void VarloSounds::preferVoice(std::string_view setting) {
  // Each setting other than MALE and FEMALE ends up as "", so an unknown value means no voice.
  voiceType_ = setting == PlayerSettings::MALE ? MALE : setting == PlayerSettings::FEMALE ? FEMALE : "";
}

// The language prefix for lines without a voice. The base locale is compared, so regional variants
// of the four languages count as recorded too. Other languages get the English recording.
std::string VarloSounds::getLocaleForCommonLocs() const {
  const Locale* recorded[] = {&Locale::pt_BR, &Locale::fr_FR, &Locale::es_LA, &Locale::it_IT};
  const auto* base = &LocaleManager::ME->resolveVoiceLocale().baseLocale();
  return std::ranges::find(recorded, base) != std::end(recorded) ? locale() : "EN_";
}

// `ignoreLocale` is tested first, so it wins if both flags are set. By default the parts are
// voice, language and name; with `ignoreVoiceID` the voice is left out.
void VarloSounds::playVoice(const std::string& id, Started callback, int loops, Transform sndTransform,
                            bool ignoreVoiceID, const std::string& category, bool ignoreLocale) {
  std::string line;
  if (ignoreLocale) {
    line = voice() + "EN_" + id;
  } else if (ignoreVoiceID) {
    line = getLocaleForCommonLocs() + id;
  } else {
    // Tests `voiceType_` and not `voice()`, because `voice()` returns the fixed voice of a room
    // like HALVUK even if the player has chosen none. In that case the id starts with the
    // language.
    line = (voiceType_.empty() ? "" : voice()) + locale() + id;
  }
  // In each frame, the announcer starts only one sentence of a category, such as the numbers of balls. If the
  // same sentence is still playing, it is stopped first, so that it is not heard twice at once.
  if (!canStart(category.empty() ? line : category)) return;
  // Has to come after `canStart`, or a refused call would still cut off the sentence that is
  // playing. It stops this line, not the whole category.
  stopFx(line);
  playFx(line, std::move(callback), loops, sndTransform, category);
}

void VarloSounds::playBall(const std::string& id) {
  // A ball that comes too early is dropped, not announced later. All balls share the category
  // "BALL"; without it, each line would be its own category and two different balls could start in
  // one frame.
  if (auto* screen = primary(); screen && screen->asyncSoundsComplete)
    playVoice(id, {}, 0, {}, false, "BALL");
}

// --- the packs

const EmbedClass CommonSoundEmbeds{
    "CommonSoundEmbeds",
    "embeds/sounds",
    {{{"SPIN_STOP", "CLICK_01", "CLICK_02", "SPIN_BOTAO", "SPIN_LOOP", "ESTRELA", "quebra_zivovo",
       "coleta_grande", "coleta_media", "coleta_pequena", "mirsolen_touch_fail", "mirsolen_touch_positive",
       "mirsolen_buy_melody", "mirsolen_navigation_v5"}}}};

// The middle group combines five language prefixes with two lines, which makes ten recordings.
// They have no voice prefix, which is the form that `playVoice` builds with `ignoreVoiceID`.
const EmbedClass HudSyncSoundsPack::EMBEDS{
    "HudSyncSoundsPack",
    "embeds/sounds",
    {{{"COLLECT_CHIPS", "COLLECT_CASH", "barra_crescendo", "estrela_subindo", "plim",
       "roleta_girando_looping", "roleta_premio", "vip_palmas", "vip_upgrade", "zuv_send_message",
       "zuv_receive_message_01", "CASH_HELPER"}},
     {{"EN_", "ES_", "FR_", "IT_", "PT_"}, {"comecou_torneio_CLASS", "encerrou_torneio_CLASS"}},
     {{"mirsolen_trilha_viplvup", "mirsolen_star_exchange_game", "mirsolen_vip_rise_bar",
       "mirsolen_vip_screen_v5", "mirsolen_tela_loja_03", "mirsolen_2x1_v2", "mirsolen_collect_chips_cr1",
       "mirsolen_collect_chips_cr2", "mirsolen_daily_deal_spin", "mirsolen_daily_deal_stop",
       "mirsolen_daily_melody", "mirsolen_lucky_spin_deal", "mirsolen_lucky_spin_gira",
       "mirsolen_lucky_spin_prize", "mirsolen_lucky_spin_start", "mirsolen_mission_complete",
       "mirsolen_popup_melody_v2", "mirsolen_profile_screen_v3"}}}};

const EmbedClass HudAsyncSoundsPack::EMBEDS{
    "HudAsyncSoundsPack",
    "embeds/sounds",
    {{{"LEVEL_UP_SEAGULL", "LEVEL_UP_FX", "LEVEL_UP_SLOT_STOP", "LEVEL_UP_SLOT_SPIN", "LEVEL_UP_THEME",
       "LEVEL_UP_UNLOCKED", "INCOMING_SUPPORT_MESSAGE", "ACHIEVEMENTS_CHANGE_PAGE", "ACHIEVEMENT_CLICK",
       "BIRTHDAYCARD_PARTY", "BIRTHDAYCARD_SIGN", "B", "PURCHASE_TABS", "HEART_BUBBLES", "cai_posicao",
       "sobe_posicao", "comecou", "terminou", "vai_comecar_v2"}}}};

// Creating the object is what publishes the lists; it keeps no state. Each pointer is set before
// its event is dispatched, so that listeners find the list. The events keep only an address, so
// the lists have to be static.
HudSyncSoundsPack::HudSyncSoundsPack() {
  CommonImportEvents::ME->syncSounds = &CommonSoundEmbeds;
  CommonImportEvents::ME->SYNC_SOUNDS.dispatch();
  ImportEventsHud::ME->syncSounds = &EMBEDS;
  ImportEventsHud::ME->SYNC_SOUNDS.dispatch();
}

HudAsyncSoundsPack::HudAsyncSoundsPack() {
  ImportEventsHud::ME->asyncSounds = &EMBEDS;
  ImportEventsHud::ME->ASYNC_SOUNDS.dispatch();
}

}  // namespace varlo
