#pragma once

#include "domain/navigation/screens.h"
#include "varlo/features/bingo/rounds.h"

namespace qorbin {
class UTimer;
}

namespace varlo {

/// Requests the last jackpot of each Velto room before their panel opens.
class VeltoLastJackpotController : public Object {
 public:
  static inline One<VeltoLastJackpotController> ME;
  /// After so many milliseconds the panel opens without the missing answers.
  static constexpr int PATIENCE = 8000;

  InvocationPreTaskBean pretask{"VeltoLastJackpotController", {this, &VeltoLastJackpotController::request}};
  /// Handles an answer. If it does not name its room, it counts for the Toucan room, or for the Coral room
  /// when Toucan has its answer already.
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
