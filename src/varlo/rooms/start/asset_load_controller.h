#pragma once

#include "qorbin/time/utimer.h"
#include "varlo/base.h"

namespace varlo {

/// Loads the fonts, pictures and sounds that all screens share. Runs once, after the downloads and before the
/// first screen.
class AssetLoadController : public Object {
 public:
  static inline One<AssetLoadController> ME;
  static constexpr int PHASES = 9;

  /// Runs all phases of the loading and then calls back. Without pauses between the phases, the callback is
  /// called before this function returns.
  void load(Callback<> callback);

  /// When true, there is a pause after each phase, for devices that end programs that do not respond.
  bool BREAK_STARTUP_TO_AVOID_1502 = false;
  /// The length of the pauses while loading, in milliseconds. It grows with the longest phase.
  int BREAK_STARTUP_TO_AVOID_1502_TIMEOUT = 30;

 private:
  void afterPause(int millis);
  void timedPhase();
  static void makePhase(int phase);

  Callback<> callback_;
  int phase_ = 0;  ///< the last completed phase
  Ref<UTimer> pause_;
};

}  // namespace varlo
