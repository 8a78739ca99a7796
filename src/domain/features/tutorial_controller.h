#pragma once

#include "domain/base.h"
#include "platform/core/one.h"

namespace domain {

/// The tutorials that two rooms show in a player's first sessions. The player's flags tell which ones are
/// still to be shown.
class TutorialController : public Object {
 public:
  static inline One<TutorialController> ME;

  bool pendingHalvuk() const;
  bool pendingTrunda() const;
  bool pendingAll() const { return pendingHalvuk() && pendingTrunda(); }
  bool pendingAny() const { return pendingHalvuk() || pendingTrunda(); }
  bool pendingOneOnly() const { return pendingHalvuk() != pendingTrunda(); }

  bool activeHalvuk() const { return halvukRounds_ > 0; }
  /// Starts the tutorial of the room Halvuk if it is still to be shown. Otherwise lowers the number of its
  /// remaining rounds by one, down to 0. Returns that number.
  int tryConsumeHalvuk();
  bool tryConsumeTrunda();
  void forceEndTutorial();

  bool activeTrunda = false;
  bool trundaRoundBoughtIn = false;

 private:
  /// True for players with few logins who can pay for the tutorial's rounds.
  bool active() const;
  int halvukRounds_ = 0;
};

}  // namespace domain
