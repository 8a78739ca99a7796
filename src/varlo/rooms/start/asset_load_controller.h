#pragma once

#include "qorbin/time/utimer.h"
#include "varlo/base.h"

namespace varlo {

/// Binds what ships with the program, between the last download and the first screen, once.
class AssetLoadController : public Object {
 public:
  static inline One<AssetLoadController> ME;
  static constexpr int PHASES = 9;

  /// Calls back when all phases are through: before it returns, unless the start takes breaths.
  void load(Callback<> callback);

  /// For devices that end a program which does not answer for long: a pause follows each phase.
  bool BREAK_STARTUP_TO_AVOID_1502 = false;
  /// In milliseconds. It grows with the longest phase.
  int BREAK_STARTUP_TO_AVOID_1502_TIMEOUT = 30;

 private:
  void afterPause(int millis);
  void timedPhase();
  static void makePhase(int phase);

  Callback<> callback_;
  int phase_ = 0;  ///< the last one that is through
  Ref<UTimer> pause_;
};

}  // namespace varlo
