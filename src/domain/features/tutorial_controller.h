#pragma once

#include "domain/base.h"
#include "platform/core/singleton.h"

namespace domain {

/// The tutorials that two rooms show in a player's first sessions. The player's flags tell which ones are
/// still to be shown.
class TutorialController : public Object {
 public:
  static inline Singleton<TutorialController> ME;

  bool pendingHalvuk() const;
  bool pendingTrunda() const;
  bool pendingAll() const { return pendingHalvuk() && pendingTrunda(); }
  bool pendingAny() const { return pendingHalvuk() || pendingTrunda(); }
  bool pendingOneOnly() const { return pendingHalvuk() != pendingTrunda(); }

  bool activeHalvuk() const { return halvukRounds_ > 0; }
  /// Call this at the beginning of each round in the room Halvuk. Returns how many tutorial rounds are left,
  /// including this one.
  int tryConsumeHalvuk();
  bool tryConsumeTrunda();
  void forceEndTutorial();

  bool activeTrunda = false;
  bool trundaRoundBoughtIn = false;

 private:
  /// Whether the player gets tutorials: he must have few logins, and be able to pay for the tutorial's
  /// rounds.
  bool active() const;
  int halvukRounds_ = 0;
};

}  // namespace domain
