/*
 * Builds the game's events from one macro list and carries them to the missions. The list is
 * expanded twice: here into declarations of static references, and in game_events.cpp into the
 * definitions that create the objects, so a new row needs no change elsewhere. An event that
 * reaches VarloGameEventsController::delegate goes on with its arguments to
 * MissionEventProcessor::process, which is virtual and empty here, so missions need a subclass
 * that overrides it. The start-up has to call VarloGameEvents::wakeup and make the controller
 * before the first event that must be counted.
 */
#pragma once

#include "domain/games/game_event.h"
#include "varlo/base.h"

namespace varlo {

/// All events of the game. The second column names the winning pattern after which the player may be asked to
/// rate the game. If the third is true, the event comes with a number, and missions count it that many times.
#define VARLO_GAME_EVENTS(EVENT)                   \
  EVENT(CAZRIN_EXTRA, nullptr, false)              \
  EVENT(CAZRIN_PATTERN, "FULL", false)             \
  EVENT(CAZRIN_PAYOUT, nullptr, true)              \
  EVENT(CAZRIN_BONUS_SCULPTURE, nullptr, false)    \
  EVENT(CAZRIN_BONUS_BOX, nullptr, false)          \
  EVENT(CAZRIN_BELL_SLOTS, nullptr, false)         \
  EVENT(CAZRIN_FREE_EXTRA, nullptr, false)         \
  EVENT(LOSTREL_PAYOUT, nullptr, true)             \
  EVENT(LOSTREL_EXTRA, nullptr, false)             \
  EVENT(LOSTREL_PATTERN, "FULL", false)            \
  EVENT(LOSTREL_FREE_EXTRA, nullptr, false)        \
  EVENT(LOSTREL_BIRDS, nullptr, false)             \
  EVENT(FRULO_PAYOUT, nullptr, true)               \
  EVENT(FRULO_EXTRA, nullptr, false)               \
  EVENT(FRULO_PATTERN, "FULL", false)              \
  EVENT(FRULO_FREE_EXTRA, nullptr, false)          \
  EVENT(FRULO_FREE_SPIN, nullptr, false)           \
  EVENT(FRULO_BONUS_BALL, nullptr, false)          \
  EVENT(FRULO_ALL_IN, nullptr, false)              \
  EVENT(WEMDO_PAYOUT, nullptr, true)               \
  EVENT(WEMDO_EXTRA, nullptr, false)               \
  EVENT(WEMDO_PATTERN, "FULL", false)              \
  EVENT(WEMDO_WHEEL_SPINS, nullptr, false)         \
  EVENT(WEMDO_FREE_ROUND, nullptr, false)          \
  EVENT(WEMDO_FREE_EXTRA, nullptr, false)          \
  EVENT(HALVUK_PAYOUT, nullptr, true)              \
  EVENT(HALVUK_EXTRA, nullptr, false)              \
  EVENT(HALVUK_PATTERN, "FULL", false)             \
  EVENT(HALVUK_FREE_EXTRA, nullptr, false)         \
  EVENT(HALVUK_BONUS_SPINS, nullptr, false)        \
  EVENT(ZAVI_PAYOUT, nullptr, true)                \
  EVENT(ZAVI_EXTRA, nullptr, false)                \
  EVENT(ZAVI_PATTERN, "FULL", false)               \
  EVENT(ZAVI_FREE_EXTRA, nullptr, false)           \
  EVENT(ZAVI_DICE_RESULT, nullptr, true)           \
  EVENT(ZAVI_KART_WIN, nullptr, false)             \
  EVENT(BRESMO_PAYOUT, nullptr, true)              \
  EVENT(BRESMO_EXTRA, nullptr, false)              \
  EVENT(BRESMO_PATTERN, "FULL", false)             \
  EVENT(BRESMO_FREE_EXTRA, nullptr, false)         \
  EVENT(BRESMO_PALM_BONUS, nullptr, false)         \
  EVENT(CORTUNA_PAYOUT, nullptr, true)             \
  EVENT(CORTUNA_EXTRA, nullptr, false)             \
  EVENT(CORTUNA_PATTERN, "FULL", false)            \
  EVENT(CORTUNA_FREE_EXTRA, nullptr, false)        \
  EVENT(CORTUNA_BREAK_BIG_COCONUT, nullptr, false) \
  EVENT(QUENZO_PAYOUT, nullptr, true)              \
  EVENT(QUENZO_EXTRA, nullptr, false)              \
  EVENT(QUENZO_PATTERN, "FULL", false)             \
  EVENT(QUENZO_FREE_EXTRA, nullptr, false)         \
  EVENT(QUENZO_TILE_BALLS_DRAWN, nullptr, false)   \
  EVENT(DERRAVIN_PAYOUT, nullptr, true)            \
  EVENT(DERRAVIN_EXTRA, nullptr, false)            \
  EVENT(DERRAVIN_PATTERN, "10", false)             \
  EVENT(DERRAVIN_BIKE_COMPLETE, nullptr, false)    \
  EVENT(DERRAVIN_MARK_COMBO, nullptr, false)       \
  EVENT(DERRAVIN_POWERUP, nullptr, false)          \
  EVENT(DERRAVIN_BONUS_POWERUP, nullptr, false)    \
  EVENT(HULMO_EXTRA, nullptr, false)               \
  EVENT(HULMO_PATTERN, "FULL", false)              \
  EVENT(OMATRA_EXTRA, nullptr, false)              \
  EVENT(OMATRA_PAYOUT, nullptr, true)              \
  EVENT(OMATRA_PATTERN, "ZODIAC", false)           \
  EVENT(VORLIP_EXTRA, nullptr, false)              \
  EVENT(VORLIP_PAYOUT, nullptr, true)              \
  EVENT(VORLIP_PATTERN, "FULL", false)             \
  EVENT(RUVALT_EXTRA, nullptr, false)              \
  EVENT(RUVALT_PAYOUT, nullptr, true)              \
  EVENT(RUVALT_PATTERN, "JACKPOT", false)          \
  EVENT(RUVALT_BONUS_PLUSH, nullptr, false)        \
  EVENT(ESTOVA_EXTRA, nullptr, false)              \
  EVENT(ESTOVA_PAYOUT, nullptr, true)              \
  EVENT(ESTOVA_PATTERN, "FULL", false)             \
  EVENT(ESTOVA_KITE_BONUS_KEY, nullptr, false)     \
  EVENT(ESTOVA_ALL_EXTRA_CARDS, nullptr, false)    \
  EVENT(PIRRAK_EXTRA, nullptr, false)              \
  EVENT(PIRRAK_PAYOUT, nullptr, true)              \
  EVENT(PIRRAK_PATTERN, "?", false)                \
  EVENT(DUNVEL_EXTRA, nullptr, false)              \
  EVENT(DUNVEL_PAYOUT, nullptr, true)              \
  EVENT(DUNVEL_PATTERN, "?", false)                \
  EVENT(SERAVO_EXTRA, nullptr, false)              \
  EVENT(SERAVO_PAYOUT, nullptr, true)              \
  EVENT(SERAVO_PATTERN, "?", false)                \
  EVENT(KOLMET_EXTRA, nullptr, false)              \
  EVENT(KOLMET_PAYOUT, nullptr, true)              \
  EVENT(KOLMET_PATTERN, "?", false)                \
  EVENT(BRIVANA_EXTRA, nullptr, false)             \
  EVENT(BRIVANA_PAYOUT, nullptr, true)             \
  EVENT(BRIVANA_PATTERN, "?", false)               \
  EVENT(TRUNDA_PATTERN, nullptr, false)            \
  EVENT(TRUNDA_MARK_NUMBER, nullptr, false)        \
  EVENT(TRUNDA_POWERUP, nullptr, false)            \
  EVENT(TRUNDA_BUY_CARDS, nullptr, false)          \
  EVENT(YULBO_PATTERN, nullptr, false)             \
  EVENT(YULBO_BUY_POWERUP_PACK, nullptr, false)    \
  EVENT(YULBO_ROUND_GOOSE, nullptr, false)         \
  EVENT(YULBO_ROUND_SNAKE, nullptr, false)         \
  EVENT(YULBO_MARK_NUMBER, nullptr, false)         \
  EVENT(YULBO_POWERUP, nullptr, false)             \
  EVENT(YULBO_BUY_CARDS, nullptr, false)           \
  EVENT(GRELLAN_PATTERN, nullptr, false)           \
  EVENT(GRELLAN_RIDE_PRIZE, nullptr, false)        \
  EVENT(GRELLAN_MAX_STAKE, nullptr, false)         \
  EVENT(GRELLAN_BUY_CARDS, nullptr, false)         \
  EVENT(TOLVANI_PATTERN, nullptr, false)           \
  EVENT(TOLVANI_MARK_NUMBER, nullptr, false)       \
  EVENT(TOLVANI_POWERUP, nullptr, false)           \
  EVENT(TOLVANI_LUCK_NUMBER, nullptr, false)       \
  EVENT(TOLVANI_BUY_CARDS, nullptr, false)         \
  EVENT(AMBLO_PATTERN, nullptr, false)             \
  EVENT(AMBLO_BUY_CARDS, nullptr, false)           \
  EVENT(VELTO_PATTERN, nullptr, false)             \
  EVENT(VELTO_BUY_CARDS, nullptr, false)           \
  EVENT(GLIMRA_PATTERN, nullptr, false)            \
  EVENT(GLIMRA_MARK_NUMBER, nullptr, false)        \
  EVENT(GLIMRA_BUY_CARDS, nullptr, false)          \
  EVENT(KM_UPGRADE, nullptr, false)                \
  EVENT(VIP_GLIMLETS_SPEND, nullptr, false)        \
  EVENT(VIP_BADGE, nullptr, false)                 \
  EVENT(PROCESS_PAYMENT, nullptr, false)           \
  EVENT(ZUV_GIFT_PURCHASED, nullptr, false)        \
  EVENT(ZUV_COPY_LINK, nullptr, false)             \
  EVENT(ZUV_SEND_SPECIAL_MESSAGE, nullptr, false)  \
  EVENT(ZUV_ROOM_INVITE, nullptr, false)           \
  EVENT(ZUV_SEND_MESSAGE, nullptr, false)          \
  EVENT(DAILY_BONUS, nullptr, false)               \
  EVENT(CHAT_ACTION, nullptr, false)               \
  EVENT(CHAT_MESSAGE, nullptr, false)              \
  EVENT(SOLLEX_CROSS, nullptr, false)              \
  EVENT(FEEDBACKK, nullptr, false)                 \
  EVENT(TOURNEY_POINTS, nullptr, false)            \
  EVENT(VIDEO_TUTORIAL, nullptr, false)            \
  EVENT(MOB_ONLY_FACEBOOK, nullptr, false)         \
  EVENT(MOB_ONLY_RATING, nullptr, false)

/// All events of the game: `VarloGameEvents::ZAVI_EXTRA.dispatch()`.
class VarloGameEvents {
 public:
  // The class is only a scope for the static events, so no object of it can be made. Each name
  // refers to one GameEvent that all callers share.
  VarloGameEvents() = delete;
  /// Call this at the start. Without this call, the linker would leave out all events.
  static void wakeup();

// Only the name is used here; the dots take in the other two columns, which matter in
// game_events.cpp. There, the row of CAZRIN_PATTERN calls made with "FULL" and false, which sets
// the rating parameter and skips withMutiple. For ZAVI_PAYOUT, with nullptr and true, it is the
// other way round. The name also becomes the event's id, so renaming a row changes the id as well.
#define EVENT(name, ...) static GameEvent& name;
  // The references are bound while the static objects of game_events.cpp are initialised, in the
  // order of the rows. C++ sets no order between source files here, so the initialiser of a static
  // object in another file must not use an event. A name may stand in just one row, because a
  // second one would declare the same member again and not compile.
  VARLO_GAME_EVENTS(EVENT)
#undef EVENT
};

/// Passes events to the missions. This base class does nothing, because the program with one room has no
/// missions.
class MissionEventProcessor : public Object {
 public:
  // As an inline member, ME is shared by all source files that include this header. Without
  // inline, it would need a definition in exactly one source file.
  static inline Singleton<MissionEventProcessor> ME;
  // An override gets the shared event object and not a copy, so a change to it stays visible in
  // later uses of that event. The arguments come by reference too, so an override that needs them
  // after the call must copy them.
  virtual void process(GameEvent& event, const Value::List& args) {}
};

/// Passes the game's events on to the missions. Events are lost until the start-up has made this object.
class VarloGameEventsController : public GameEventsController {
 public:
  // This ME hides any ME inherited from GameEventsController, so VarloGameEventsController::ME is
  // the one declared here.
  static inline SingletonAs<VarloGameEventsController, GameEventsController> ME;
  // Overrides the function of the base class, so a call through GameEventsController reaches this
  // code. Each event is passed on without a filter; picking those that matter to a mission is left
  // to process. An exception thrown there goes on to the caller, because nothing is caught here.
  void delegate(GameEvent& event, const Value::List& args) override {
    // ME is read again for each event and not kept, so the event goes to the processor in place at
    // that moment. The call is direct, so a slow override holds up the caller of delegate.
    MissionEventProcessor::ME->process(event, args);
  }
};

}  // namespace varlo
