/*
 * Gathers the screens of the app as members of one `Screens` object, each with its id, flags and
 * links. Two helper types fix what loaders and rooms have in common: a loader's flags, and a
 * room's tie to its game and its loader. Members are built in the order in which they are
 * declared, so groups and loaders come before the screens that take their addresses, and the lists
 * of pointers come last. Because those lists point into the object itself, a copy would still
 * refer to the screens of the first object.
 */
#pragma once

#include <vector>

#include "domain/navigation/screens.h"
#include "varlo/games/games.h"

namespace varlo {

namespace detail {

/// Lists of the languages in which a screen's recorded voices speak. `L6` has six languages.
inline const Locales L6{&Locale::de_DE, &Locale::en_US, &Locale::es_LA,
                        &Locale::fr_FR, &Locale::it_IT, &Locale::pt_BR};
// `L6` without German. The entries are addresses of the shared `Locale` objects, so no language
// data is copied.
inline const Locales L5{&Locale::en_US, &Locale::es_LA, &Locale::fr_FR, &Locale::it_IT, &Locale::pt_BR};
inline const Locales L3{&Locale::en_US, &Locale::es_LA, &Locale::pt_BR};

/// The loading screen of a room.
struct RoomLoader : SecondaryScreen {
  // Passes no group and a fixed set of flags, so loaders differ only in `id` and `key`. A flag
  // added here changes the loading screens of the lobby and of all rooms at once.
  RoomLoader(const char* id, const char* key)
      : SecondaryScreen(id, nullptr,
                        Invocation::FULL_SCREEN | Invocation::HIGH_PRIORITY | Invocation::NON_CLOSEABLE,
                        key) {}
};

// A primary screen that is declared with both a game and a loading screen. `HUD` and `LOBBY` have
// no game, so they use `PrimaryScreen` directly.
struct Room : PrimaryScreen {
  // `loader` is a reference, so a room cannot be declared without one, though the base takes a
  // pointer that may be null. The game is taken from its handle once, while the room is built, and
  // the base gets the bare pointer. Rooms without recorded voices can leave out the two lists.
  // `screenId` is set where several rooms share an `id`, as the Vegas and poker rooms do.
  Room(const char* id, GameHandle game, RoomLoader& loader, std::vector<std::string> voices = {},
       Locales voiceLocales = {}, const char* screenId = "")
      : PrimaryScreen(id, game.get().get(), &loader, std::move(voices), std::move(voiceLocales), screenId) {}
};

}  // namespace detail

/// All screens of the game: `Screens::ME->SHOP.trigger()`.
///
/// Each screen is defined here with the flags that it always has. `Invocation::Flag` explains them.
class Screens : public Object {
 public:
  static inline Singleton<Screens> ME;

  using enum Invocation::Flag;
  using Room = detail::Room;
  using RoomLoader = detail::RoomLoader;

  // The id says `GROUP_SHOP` although the member says store, so search for both when you trace it.
  // `SHOP`, `VIP_STORE`, `LUCKY_SPIN`, `LIMITED_PROMO` and `DEAL_SPIN` belong to this group.
  ScreenGroup GROUP_STORE{"GROUP_SHOP"};
  ScreenGroup GROUP_TOURNAMENT{"GROUP_TOURNAMENT"};
  ScreenGroup GROUP_VIP{"GROUP_VIP"};
  ScreenGroup GROUP_PROFL{"GROUP_PROFL"};

  PrimaryScreen MAIN{"Main"};
  // The two null pointers stand for the game and the loading screen, which the bar does not have.
  // They must be written out because the voices come after them.
  PrimaryScreen HUD{"Hud", nullptr, nullptr, {"male", "female"}, detail::L5};

  // Loading screens.
  RoomLoader LOBBY_LOADER{"LOBBY_LOADER", "LoaderLobby"};
  // Neither string is worked out from the other, so a new loader needs both: the id, here
  // `AMBLO_LOADER`, and the key, here `LoaderAmblo`.
  RoomLoader AMBLO_LOADER{"AMBLO_LOADER", "LoaderAmblo"};
  // Also the loading screen of the 24 rooms from `HOUSE` to `POKER_JACKS` further down, so a
  // change to it shows in more places than Cortuna.
  RoomLoader CORTUNA_LOADER{"CORTUNA_LOADER", "LoaderCortuna"};
  RoomLoader DESSIK_LOADER{"DESSIK_LOADER", "LoaderDessik"};
  RoomLoader VELTO_LOADER{"VELTO_LOADER", "LoaderVelto"};
  RoomLoader QUENZO_LOADER{"QUENZO_LOADER", "LoaderQuenzo"};
  RoomLoader HALVUK_LOADER{"HALVUK_LOADER", "LoaderHalvuk"};
  RoomLoader BRESMO_LOADER{"BRESMO_LOADER", "LoaderBresmo"};
  RoomLoader TOLVANI_LOADER{"TOLVANI_LOADER", "LoaderTolvani"};
  RoomLoader ZAVI_LOADER{"ZAVI_LOADER", "LoaderZavi"};
  RoomLoader GRELLAN_LOADER{"GRELLAN_LOADER", "LoaderGrellan"};
  RoomLoader WEMDO_LOADER{"WEMDO_LOADER", "LoaderWemdo"};
  RoomLoader FRULO_LOADER{"FRULO_LOADER", "LoaderFrulo"};
  RoomLoader YULBO_LOADER{"YULBO_LOADER", "LoaderYulbo"};
  RoomLoader LOSTREL_LOADER{"LOSTREL_LOADER", "LoaderLostrel"};
  RoomLoader CAZRIN_LOADER{"CAZRIN_LOADER", "LoaderCazrin"};
  RoomLoader DERRAVIN_LOADER{"DERRAVIN_LOADER", "LoaderDerravin"};
  RoomLoader HULMO_LOADER{"HULMO_LOADER", "LoaderHulmo"};
  RoomLoader OMATRA_LOADER{"OMATRA_LOADER", "LoaderOmatra"};
  RoomLoader TRUNDA_LOADER{"TRUNDA_LOADER", "LoaderTrunda"};
  RoomLoader VORLIP_LOADER{"VORLIP_LOADER", "LoaderVorlip"};
  RoomLoader RUVALT_LOADER{"RUVALT_LOADER", "LoaderRuvalt"};
  RoomLoader ESTOVA_LOADER{"ESTOVA_LOADER", "LoaderEstova"};
  RoomLoader GLIMRA_LOADER{"GLIMRA_LOADER", "LoaderGlimra"};
  RoomLoader NUBELO_LOADER{"NUBELO_LOADER", "LoaderNubelo"};

  // Has a loader but no game. The empty list of voices keeps its place so that the languages can
  // follow it.
  PrimaryScreen LOBBY{"Lobby", nullptr, &LOBBY_LOADER, {}, detail::L5};

  // Rooms, with the voices and languages of their announcers.
  Room AMBLO{"Amblo", AmbloBingoo::ME, AMBLO_LOADER, {"male", "female", "ball_m", "ball_f"}, detail::L6};
  Room CORTUNA{"Cortuna", CortunaVBB::ME, CORTUNA_LOADER, {"male"}, detail::L3};
  // A room without an announcer stops after the loader; its voices and languages then stay empty.
  Room DESSIK{"Dessik", DessikSlott::ME, DESSIK_LOADER};
  // In this class, the `ball_` voices occur only in rooms with a `Bingoo` game, and those rooms
  // use `L6`.
  Room VELTO{"Velto", VeltoBingoo::ME, VELTO_LOADER, {"male", "female", "ball_m", "ball_f"}, detail::L6};
  Room QUENZO{"Quenzo", QuenzoVBB::ME, QUENZO_LOADER};
  Room HALVUK{"Halvuk", HalvukVBB::ME, HALVUK_LOADER, {"male"}, detail::L3};
  Room BRESMO{"Bresmo", BresmoVBB::ME, BRESMO_LOADER, {"male", "female"}, detail::L6};
  Room TOLVANI{
      "Tolvani", TolvaniBingoo::ME, TOLVANI_LOADER, {"male", "female", "ball_m", "ball_f"}, detail::L6};
  Room ZAVI{"Zavi", ZaviVBB::ME, ZAVI_LOADER, {"male", "female"}, detail::L5};
  Room GRELLAN{
      "Grellan", GrellanBingoo::ME, GRELLAN_LOADER, {"male", "female", "ball_m", "ball_f"}, detail::L6};
  Room WEMDO{"Wemdo", WemdoVBB::ME, WEMDO_LOADER, {"male", "female"}, detail::L5};
  Room FRULO{"Frulo", FruloVBB::ME, FRULO_LOADER, {"male", "female"}, detail::L5};
  Room YULBO{"Yulbo", YulboBingoo::ME, YULBO_LOADER, {"male", "ball_m"}, detail::L6};
  Room LOSTREL{"Lostrel", LostrelVBB::ME, LOSTREL_LOADER, {"male", "female"}, detail::L5};
  Room CAZRIN{"Cazrin", CazrinVBB::ME, CAZRIN_LOADER, {"male"}, detail::L5};
  Room DERRAVIN{"Derravin", DerravinVBB::ME, DERRAVIN_LOADER, {"male"}, detail::L5};
  Room HULMO{"Hulmo", HulmoVBB::ME, HULMO_LOADER, {"male"}, detail::L5};
  // The only room whose single voice is `female`, so do not assume that a room with voices has a
  // `male` one.
  Room OMATRA{"Omatra", OmatraVBB::ME, OMATRA_LOADER, {"female"}, detail::L5};
  Room TRUNDA{"Trunda", TrundaBingoo::ME, TRUNDA_LOADER, {"male", "ball_m"}, detail::L6};
  Room VORLIP{"Vorlip", VorlipVBB::ME, VORLIP_LOADER, {"male"}, detail::L5};
  Room RUVALT{"Ruvalt", RuvaltVBB::ME, RUVALT_LOADER, {"male"}, detail::L5};
  Room ESTOVA{"Estova", EstovaVBB::ME, ESTOVA_LOADER, {"male"}, detail::L5};
  Room GLIMRA{"Glimra", GlimraBingoo::ME, GLIMRA_LOADER, {"male", "ball_m"}, detail::L6};
  Room NUBELO{"Nubelo", NubeloVBB::ME, NUBELO_LOADER, {"male"}};

  // Slot machines and card games, which only another app of ours can open.
  Room HOUSE{"House", HouseSlott::ME, CORTUNA_LOADER};
  // Like its neighbours, this room borrows `CORTUNA_LOADER` instead of having a loader of its own,
  // and it is not in `PRIMARY_GAMES`.
  Room BOSSA{"Bossa", BossaVBB::ME, CORTUNA_LOADER};
  Room SHANG{"Shang", ShangBJJ::ME, CORTUNA_LOADER};
  Room WILD{"Wild", WildSlott::ME, CORTUNA_LOADER};
  Room FIESTA{"Fiesta", FiestaSlott::ME, CORTUNA_LOADER};
  Room CARNIVAL{"Carnival", CarnivalSlott::ME, CORTUNA_LOADER};
  Room DAZZLE{"Dazzle", DazzleSlott::ME, CORTUNA_LOADER};
  Room KARAOKE{"Karaoke", KaraokeSlott::ME, CORTUNA_LOADER};
  // The thirteen Vegas rooms share the id `Vegas`, so the id alone does not tell them apart;
  // `screenId` does, here `VegasA7`. The two empty lists are needed to reach that last parameter.
  // The three poker rooms follow the same pattern.
  Room VEGAS_A7{"Vegas", VegasA7::ME, CORTUNA_LOADER, {}, {}, "VegasA7"};
  Room VEGAS_B7{"Vegas", VegasB7::ME, CORTUNA_LOADER, {}, {}, "VegasB7"};
  Room VEGAS_CB{"Vegas", VegasCB::ME, CORTUNA_LOADER, {}, {}, "VegasCB"};
  Room VEGAS_CG{"Vegas", VegasCG::ME, CORTUNA_LOADER, {}, {}, "VegasCG"};
  Room VEGAS_E7{"Vegas", VegasE7::ME, CORTUNA_LOADER, {}, {}, "VegasE7"};
  Room VEGAS_FP{"Vegas", VegasFP::ME, CORTUNA_LOADER, {}, {}, "VegasFP"};
  Room VEGAS_J7{"Vegas", VegasJ7::ME, CORTUNA_LOADER, {}, {}, "VegasJ7"};
  Room VEGAS_JW{"Vegas", VegasJW::ME, CORTUNA_LOADER, {}, {}, "VegasJW"};
  Room VEGAS_MB{"Vegas", VegasMB::ME, CORTUNA_LOADER, {}, {}, "VegasMB"};
  Room VEGAS_MW{"Vegas", VegasMW::ME, CORTUNA_LOADER, {}, {}, "VegasMW"};
  Room VEGAS_R7{"Vegas", VegasR7::ME, CORTUNA_LOADER, {}, {}, "VegasR7"};
  Room VEGAS_VK{"Vegas", VegasVK::ME, CORTUNA_LOADER, {}, {}, "VegasVK"};
  Room VEGAS_W7{"Vegas", VegasW7::ME, CORTUNA_LOADER, {}, {}, "VegasW7"};
  Room POKER_DOUBLE{"Poker", PokerDB::ME, CORTUNA_LOADER, {}, {}, "PokerDB"};
  Room POKER_DEUCES{"Poker", PokerDW::ME, CORTUNA_LOADER, {}, {}, "PokerDW"};
  Room POKER_JACKS{"Poker", PokerJB::ME, CORTUNA_LOADER, {}, {}, "PokerJB"};

  // Secondary screens, with the names of the packs that contain their pictures.
  SecondaryScreen LEVEL_UP{
      "LEVEL_UP", nullptr,
      AUTO_INITIATED | NON_CLOSEABLE | PERSISTENT | TOP_IN_QUEUE | ROOMS_ONLY | KEEPS_AUTOPLAY, "LevelUp"};
  // One of three screens here with `OPEN_TO_OUTSIDE`; `SETTINGS` and `VARLO_AD` are the others.
  SecondaryScreen SHOP{"SHOP", &GROUP_STORE, FULL_SCREEN | HIGH_PRIORITY | OPEN_TO_OUTSIDE | KEEPS_AUTOPLAY,
                       "Shop"};
  SecondaryScreen SETTINGS{"SETTINGS", nullptr, HIGH_PRIORITY | OPEN_TO_OUTSIDE, "Settings"};
  // Unlike the other screens here with `FULL_SCREEN`, this one has no `HIGH_PRIORITY`.
  SecondaryScreen VIP_STARS{"VIP_STARS", &GROUP_VIP, FULL_SCREEN, "Vip"};
  // Grouped with the store screens and not with `VIP_STARS`. It is the only screen here with
  // `NON_QUEUEABLE`.
  SecondaryScreen VIP_STORE{"VIP_STORE", &GROUP_STORE, FULL_SCREEN | HIGH_PRIORITY | NON_QUEUEABLE,
                            "VipStore"};
  SecondaryScreen PROFL{"PROFL", &GROUP_PROFL, FULL_SCREEN | HIGH_PRIORITY, "Profile"};
  SecondaryScreen MARATHON{"MARATHON", nullptr, FULL_SCREEN | HIGH_PRIORITY, "Marathon"};
  SecondaryScreen DAILY_BONUS{"DAILY_BONUS", nullptr, FULL_SCREEN | HIGH_PRIORITY, "DailyBonus"};
  // The key need not resemble the id: here it is `common_feature_live`, so do not build keys from
  // ids.
  SecondaryScreen LIVE{"LIVE", nullptr, FULL_SCREEN | HIGH_PRIORITY, "common_feature_live"};
  SecondaryScreen LUCKY_SPIN{"LUCKY_SPIN", &GROUP_STORE, FULL_SCREEN | NON_CLOSEABLE | HIGH_PRIORITY,
                             "LuckSpin"};
  SecondaryScreen LIMITED_PROMO{"LIMITED_PROMO", &GROUP_STORE, FULL_SCREEN | HIGH_PRIORITY, "LimitedPromo"};
  SecondaryScreen DEAL_SPIN{"DEAL_SPIN", &GROUP_STORE, FULL_SCREEN | HIGH_PRIORITY, "DealSpin"};
  SecondaryScreen VELTO_LAST_WINNERS{"VELTO_LAST_WINNERS"};

  // Popups.
  PopupScreen TIME_BONUS{"TIME_BONUS", KEEPS_DIM};
  PopupScreen PURCHASE_SETTLED{"PURCHASE_SETTLED", NOTICE};
  PopupScreen PURCHASE_DISABLED{"PURCHASE_DISABLED", HIGH_PRIORITY};
  PopupScreen BLOCKED{"BLOCKED", BLOCKING};
  // The flags are joined with `|`, so this popup has all three properties together, whereas
  // `BLOCKED` has `BLOCKING` alone.
  PopupScreen MAINTENANCE{"MAINTENANCE", HIGH_PRIORITY | NON_CLOSEABLE | BLOCKING};
  PopupScreen UNDERAGE{"UNDERAGE", HIGH_PRIORITY};
  PopupScreen FEEDBACK_POPUP{"FEEDBACK_POPUP"};
  PopupScreen ENGINE_PING_TIMEOUT{"ENGINE_PING_TIMEOUT"};
  PopupScreen EMAIL_SENT{"EMAIL_SENT"};
  PopupScreen ADDRESS_SENT{"ADDRESS_SENT"};
  PopupScreen MAIL_SUPPORT{"MAIL_SUPPORT"};
  PopupScreen BINGO_VICTORY_HISTORY{"BINGO_VICTORY_HISTORY"};
  PopupScreen AUTO_BUY_POPUP{"AUTO_BUY_POPUP"};
  PopupScreen VIP_ONLY{"VIP_ONLY"};
  PopupScreen VIP_WARNING{"VIP_WARNING"};
  PopupScreen VIP_CONFIRM_SHOP{"VIP_CONFIRM_SHOP"};
  PopupScreen JACKPOT_INFO{"JACKPOT_INFO"};
  PopupScreen VELTO_JACKPOT_MISSED{"VELTO_JACKPOT_MISSED"};
  PopupScreen HELP_TOLVANI{"HELP_TOLVANI"};
  PopupScreen HELP_BRESMO{"HELP_BRESMO"};
  PopupScreen HELP_GRELLAN{"HELP_GRELLAN"};
  PopupScreen HELP_YULBO{"HELP_YULBO"};
  PopupScreen HELP_LOSTREL{"HELP_LOSTREL"};
  PopupScreen HELP_CAZRIN{"HELP_CAZRIN"};
  PopupScreen DERRAVIN_BONUS_INFO{"DERRAVIN_BONUS_INFO"};
  PopupScreen HELP_OMATRA{"HELP_OMATRA"};
  PopupScreen HELP_HULMO{"HELP_HULMO"};
  PopupScreen HELP_TRUNDA{"HELP_TRUNDA"};
  PopupScreen TRUNDA_GIFT_CONFIRMATION{"TRUNDA_GIFT_CONFIRMATION"};
  PopupScreen HELP_GLIMRA{"HELP_GLIMRA"};
  PopupScreen AGE_REQUIREMENT{"AGE_REQUIREMENT", NOTICE};
  PopupScreen GET_ADDRESS{"GET_ADDRESS", NON_CLOSEABLE};
  PopupScreen RESERVED_CARDS_EXIT_ROOM_CONFIRMATION{"RESERVED_CARDS_EXIT_ROOM_CONFIRMATION",
                                                    HIGH_PRIORITY | NON_CLOSEABLE | PERSISTENT};
  PopupScreen AUTO_INSUFFICIENT_BALANCE{"AUTO_INSUFFICIENT_BALANCE", NON_CLOSEABLE};
  // The other popups whose names start with `HELP_` are declared without flags; this one adds
  // `NON_CLOSEABLE`.
  PopupScreen HELP_ZAVI{"HELP_ZAVI", NON_CLOSEABLE};
  PopupScreen WEMDO_SPIN_BONUS_POPUP{"WEMDO_SPIN_BONUS_POPUP", NON_CLOSEABLE};
  PopupScreen HOUSE_HELP{"HOUSE_HELP", HIGH_PRIORITY};
  PopupScreen BOSSA_HELP{"BOSSA_HELP", HIGH_PRIORITY};
  PopupScreen SHANG_HELP{"SHANG_HELP", HIGH_PRIORITY};
  PopupScreen WILD_HELP{"WILD_HELP", HIGH_PRIORITY};
  PopupScreen FIESTA_HELP{"FIESTA_HELP", HIGH_PRIORITY};
  PopupScreen CARNIVAL_HELP{"CARNIVAL_HELP", HIGH_PRIORITY};
  PopupScreen DAZZLE_HELP{"DAZZLE_HELP", HIGH_PRIORITY};
  PopupScreen KARAOKE_HELP{"KARAOKE_HELP", HIGH_PRIORITY};
  PopupScreen VEGAS_HELP{"VEGAS_HELP", HIGH_PRIORITY};
  PopupScreen POKER_HELP{"POKER_HELP", HIGH_PRIORITY};
  PopupScreen GAME_LOCKED{"GAME_LOCKED", HIGH_PRIORITY};
  PopupScreen QUIBORATE_POPUP{"QUIBORATE_POPUP", HIGH_PRIORITY | NON_CLOSEABLE};
  PopupScreen LUCK_OFFER{"LUCK_OFFER", HIGH_PRIORITY | NON_CLOSEABLE};
  PopupScreen VORLIP_LOTTERY{"VORLIP_LOTTERY", HIGH_PRIORITY | NON_CLOSEABLE};
  PopupScreen HOUSE_LEPRECHAUNBONUS{"HOUSE_LEPRECHAUNBONUS", HIGH_PRIORITY | NON_CLOSEABLE};
  PopupScreen FIESTA_FREE_SPIN{"FIESTA_FREE_SPIN", HIGH_PRIORITY | NON_CLOSEABLE};
  PopupScreen VEGAS_FREE_SPIN{"VEGAS_FREE_SPIN", HIGH_PRIORITY | NON_CLOSEABLE};
  // Differs from `FIESTA_FREE_SPIN` and `VEGAS_FREE_SPIN` in `DO_NOT_KILL_AUTO`, which no other
  // screen here has.
  PopupScreen DAZZLE_FREE_SPIN{"DAZZLE_FREE_SPIN", HIGH_PRIORITY | NON_CLOSEABLE | DO_NOT_KILL_AUTO};
  PopupScreen WILD_FREE_SPIN{"WILD_FREE_SPIN", NON_CLOSEABLE | TOP_IN_QUEUE};
  PopupScreen FATAL_ERROR{"FATAL_ERROR", NOTICE | BLOCKING};
  PopupScreen DUPLICATE_LOGIN{"DUPLICATE_LOGIN", NOTICE | BLOCKING};
  PopupScreen REVERSE_STATS{"REVERSE_STATS", PERSISTENT | NON_CLOSEABLE};
  PopupScreen VARLO_AD{"VARLO_AD", HIGH_PRIORITY | PERSISTENT | OPEN_TO_OUTSIDE};
  // The id is `FACEBOOK_CONNECT`, shorter than the member's name, and the guest popup below
  // differs in the same way. Use the string when you look for the id.
  PopupScreen FACEBOOK_CONNECTION{"FACEBOOK_CONNECT", HIGH_PRIORITY | CANCEL_IF_QUEUED};
  PopupScreen FACEBOOK_GUEST_CONNECTION{"FACEBOOK_GUEST_CONNECT", HIGH_PRIORITY | CANCEL_IF_QUEUED};
  PopupScreen NOTIFICATION{"NOTIFICATION", AUTO_INITIATED};
  // `ROOMS_ONLY` makes `MobSinglesNavigationServices` drop this popup, as it does `LEVEL_UP`.
  PopupScreen SHARE{"SHARE", NON_CLOSEABLE | AUTO_INITIATED | TOP_IN_QUEUE | CANCEL_IF_QUEUED | ROOMS_ONLY};

  /// The rooms that the player can change to.
  const std::vector<PrimaryScreen*> PRIMARY_GAMES{&HALVUK,  &QUENZO, &LOSTREL,  &DESSIK, &AMBLO,  &ZAVI,
                                                  &CAZRIN,  &VELTO,  &GRELLAN,  &YULBO,  &BRESMO, &CORTUNA,
                                                  &TOLVANI, &WEMDO,  &DERRAVIN, &FRULO,  &HULMO,  &OMATRA,
                                                  &VORLIP,  &TRUNDA, &RUVALT,   &ESTOVA, &GLIMRA};
  /// Loading screens, which are shown while the lobby or a room loads.
  const std::vector<SecondaryScreen*> LOADERS{
      &LOBBY_LOADER,  &AMBLO_LOADER,  &CORTUNA_LOADER, &DESSIK_LOADER, &VELTO_LOADER,    &QUENZO_LOADER,
      &HALVUK_LOADER, &BRESMO_LOADER, &TOLVANI_LOADER, &ZAVI_LOADER,   &GRELLAN_LOADER,  &WEMDO_LOADER,
      &FRULO_LOADER,  &YULBO_LOADER,  &LOSTREL_LOADER, &CAZRIN_LOADER, &DERRAVIN_LOADER, &HULMO_LOADER,
      &OMATRA_LOADER, &TRUNDA_LOADER, &VORLIP_LOADER,  &RUVALT_LOADER, &ESTOVA_LOADER,   &GLIMRA_LOADER};

  /// Returns the screen that belongs to `game`. Throws when there is none.
  PrimaryScreen& resolvePrimaryScreen(const Gamee& game) const;
};

}  // namespace varlo
