#pragma once

#include "domain/context/controller.h"
#include "qorbin/statics.h"
#include "qorbin/time/utimer.h"
#include "varlo/games/game_session.h"

namespace varlo::zavi {

class ZaviJackpot;

class ZaviHello : public GameHello {
 public:
  ZaviHello();
  RemoteCommand getGameWelcomeCommand() override;
  void failed() override;
};

class ZaviRemoteClassRegistry {
 public:
  ZaviRemoteClassRegistry() = delete;
  static void registerAllClasses();
};

/// Updates the jackpot while the room is open. The room's view owns this object.
class JackpotController : public Object {
 public:
  static constexpr int INTERVAL = Statics::MINUTE;

  /// Asks for the jackpot now, and then every minute.
  void initiate();
  void dispose() { timer_.dispose(); }

 private:
  UTimer timer_{"JackpotController"};
};

/// Opens and closes the room: its engine, its view and its connection to the server. The room opens even if
/// the server does not answer.
class ZaviController : public VarloController {
 public:
  static inline Singleton<ZaviController> ME;
  /// The longest time that the room waits for the server's welcome. After that it opens without it.
  static constexpr int LONGEST_WAIT = 15 * Statics::SECOND;
  ZaviController();

  /// Registers the names under which the server knows the classes of the room's messages.
  static void wakeup() { ZaviRemoteClassRegistry::registerAllClasses(); }
  void startInner() override;
  void start(Callback<> mainCallback = {}) override;
  void dispose() override;

  void onWelcome(const Ref<GameWelcome>& welcome);

 private:
  void initiate() override;
  void onJackpot(const Ref<ZaviJackpot>& jackpot);

  Ref<UTimer> patience_;
};

}  // namespace varlo::zavi
