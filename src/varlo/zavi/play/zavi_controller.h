#pragma once

#include "domain/context/controller.h"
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

/// Keeps the jackpot fresh while the room is open. The room's view owns it.
class JackpotController : public Object {
 public:
  static constexpr int INTERVAL = 60'000;  ///< ms

  /// Asks at once, and then every minute.
  void initiate();
  void dispose() { timer_.dispose(); }

 private:
  UTimer timer_{"JackpotController"};
};

/// Starts and ends the room: its engine, its view, and its link to the server. The room plays without any
/// answer from there.
class ZaviController : public VarloController {
 public:
  static inline One<ZaviController> ME;
  /// Whoever waits for the server's welcome gets the room without it after so many milliseconds.
  static constexpr int LONGEST_WAIT = 15'000;
  ZaviController();

  /// Makes sure that the room's messages are known.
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
