#pragma once

#include "qorbin/time/utimer.h"
#include "varlo/base.h"

namespace varlo {

/// Loads the fonts, pictures and sounds that all screens share. Runs once, after the downloads and before the
/// first screen.
class AssetLoadController : public Object {
 public:
  static inline Singleton<AssetLoadController> ME;
  static constexpr int PHASES = 9;

  /// Loads all files and then calls back. The callback may be called before this function returns.
  void load(Callback<> callback);

  /// When true, there is a pause after each phase, for devices that end programs that do not respond.
  bool BREAK_STARTUP_TO_AVOID_1502 = false;
  /// The pause after each phase of the loading, in milliseconds. Without pauses, some devices would end the
  /// program, because it does not respond while it loads.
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
