#pragma once

#include <string>

#include "platform/core/signal.h"

namespace platform {

struct RatingTexts {
  std::string title;
  std::string description;
  std::string rateNow;
  std::string later;
  std::string never;
};

/// When the prompt shows by itself; 0 leaves a condition out.
struct RatingConditions {
  int launches = 0;
  int events = 3;  ///< significant events, counted by the program
  int days = 0;    ///< since the first launch
  int remindDays = 0;
};

/// The device's question whether the player wants to rate the app. It counts launches and significant events
/// between the starts of the program and asks when they reach its conditions.
class RatingPrompt : public Object {
 public:
  RatingPrompt(std::string appId, RatingTexts texts, RatingConditions conditions);

  Signal<> displayed;
  Signal<> rate;  ///< the store page opens by itself
  Signal<> later;
  Signal<> never;

  void countLaunch();
  void countEvent();
  void show();  ///< at once, whatever was counted
  void show(const RatingTexts& texts);
  /// The counters start again.
  void reset();
  /// Asks again also after an answer that was meant for good.
  void testMode(bool on) { testMode_ = on; }

 private:
  void count(const char* what);
  void chosen(int button);

  std::string appId_;
  RatingTexts texts_;
  RatingConditions conditions_;
  bool testMode_ = false;
  bool showing_ = false;
};

}  // namespace platform
