#pragma once

#include "domain/base.h"
#include "platform/core/one.h"

namespace domain {

/// The tutorials of a player's first sessions in two rooms. The player's flags tell what is still pending.
class TutorialController : public Object {
 public:
  static inline One<TutorialController> ME;

  bool pendingHalvuk() const;
  bool pendingTrunda() const;
  bool pendingAll() const { return pendingHalvuk() && pendingTrunda(); }
  bool pendingAny() const { return pendingHalvuk() || pendingTrunda(); }
  bool pendingOneOnly() const { return pendingHalvuk() != pendingTrunda(); }

  bool activeHalvuk() const { return halvukRounds_ > 0; }
  /// Starts the tutorial or takes one round off it; answers the rounds that remain.
  int tryConsumeHalvuk();
  bool tryConsumeTrunda();
  void forceEndTutorial();

  bool activeTrunda = false;
  bool trundaRoundBoughtIn = false;

 private:
  /// Only players of few logins who can pay for the rounds are shown a tutorial.
  bool active() const;
  int halvukRounds_ = 0;
};

}  // namespace domain
