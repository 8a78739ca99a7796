#pragma once

#include "domain/navigation/screens.h"
#include "varlo/features/bingo/rounds.h"

namespace qorbin {
class UTimer;
}

namespace varlo {

/// Asks for the last jackpot of each Velto room, before the panel that shows them opens.
class VeltoLastJackpotController : public Object {
 public:
  static inline One<VeltoLastJackpotController> ME;
  /// Milliseconds, after which the panel opens with what has come.
  static constexpr int PATIENCE = 8000;

  InvocationPreTaskBean pretask{"VeltoLastJackpotController", {this, &VeltoLastJackpotController::request}};
  /// Each reply goes to the room that it names; one that names neither, to the first that has none.
  void execute(const Ref<bingo::VeltoLastJackpot>& reply);

  // Null until they have come.
  Ref<bingo::VeltoLastJackpot> toucanLastJackpot;
  Ref<bingo::VeltoLastJackpot> coralLastJackpot;

 private:
  void request();
  void finish();

  int awaited_ = 0;
  Ref<UTimer> timer_;
};

}  // namespace varlo
