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
  /// How many milliseconds the panel waits for the last jackpots. Then it opens without those that have not
  /// arrived.
  static constexpr int PATIENCE = 8000;

  InvocationPreTaskBean pretask{"VeltoLastJackpotController", {this, &VeltoLastJackpotController::request}};
  /// Stores the last jackpot of the room that the message names: Toucan or Coral. If the message names
  /// neither, the jackpot is stored for Toucan, or for Coral if Toucan has one already.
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
