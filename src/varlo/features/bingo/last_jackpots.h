#pragma once

#include "domain/navigation/screens.h"
#include "qorbin/statics.h"
#include "varlo/features/bingo/rounds.h"

namespace qorbin {
class UTimer;
}

namespace varlo {

/// Loads the last jackpots of the bingo game "Velto" before the popup opens that shows them.
class VeltoLastJackpotController : public Object {
 public:
  static inline Singleton<VeltoLastJackpotController> ME;
  /// How long the panel waits for the last jackpots. Then it opens without those that have not arrived.
  static constexpr int PATIENCE = 8 * Statics::SECOND;

  InvocationPreTaskBean pretask{"VeltoLastJackpotController", {this, &VeltoLastJackpotController::request}};
  /// Stores the jackpot that was won most recently in one of the two rooms, Toucan or Coral.
  void execute(const Ref<bingo::VeltoLastJackpot>& reply);

  // The last jackpots of the two Velto rooms. Null until they arrive.
  Ref<bingo::VeltoLastJackpot> toucanLastJackpot;
  Ref<bingo::VeltoLastJackpot> coralLastJackpot;

 private:
  void request();
  void finish();

  int awaited_ = 0;
  Ref<UTimer> timer_;
};

}  // namespace varlo
