#pragma once

#include <string>
#include <string_view>

#include "platform/core/signal.h"
#include "platform/data/form.h"

namespace platform {

struct RatingTexts {
  std::string title;
  std::string description;
  std::string rateNow;
  std::string later;
  std::string never;
};

/// The dialog opens when all of these numbers have been reached. 0 switches a condition off.
struct RatingConditions {
  int launches = 0;
  int events = 3;  ///< how often `RatingPrompt::countEvent` must have been called
  int days = 0;    ///< how many days must have passed since the first start
  int remindDays = 0;
};

/// The device's dialog that asks for a rating. It counts the program's starts and the events that the program
/// reports. It opens as soon as the `RatingConditions` are met.
class RatingPrompt : public Object {
 public:
  RatingPrompt(RatingTexts texts, RatingConditions conditions);

  Signal<> displayed;
  Signal<> rate;  ///< called when the player wants to rate the game; the listener must open the store's page
  Signal<> later;
  Signal<> never;

  void countLaunch();
  void countEvent();
  void show();  ///< shows the dialog at once, without checking the conditions
  void show(const RatingTexts& texts);
  /// Resets the counters.
  void reset();
  /// In test mode the dialog is also shown to a player who has rated the game or refused for good.
  void testMode(bool on) { testMode_ = on; }

 private:
  double counter(std::string_view name) const;
  void counter(std::string_view name, double value);
  /// Days since a stored moment. At least 0, because the clock may have been set back.
  double days(std::string_view since) const;
  void count(const char* what);
  void chosen(int button);

  RatingTexts texts_;
  RatingConditions conditions_;
  /// The values that decide whether the dialog opens. They are stored, so they survive a restart.
  Form counters_;
  bool testMode_ = false;
  bool showing_ = false;
};

}  // namespace platform
