#pragma once

#include "domain/money/stats_money.h"
#include "domain/navigation/screen_controller.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class CollectDailyBonusButton;
class CountdownText;
class DailyBonusTimeBar;
class MotionMoney3d;

/// The screen of the daily bonus. It shows the days of the bonus, and the money to collect or the time until
/// there is some. After a minute without a touch, it collects the money or closes by itself.
class DailyBonusScreen : public TouchableComponent {
 public:
  /// Shows a new state.
  void updateDailyBonus();
  /// Collects the available money, once. The callback is called when the screen has closed, or at once if
  /// there is nothing to collect.
  void collectBonus(Callback<> externalCallBack = {});

 protected:
  void draww() override;

 private:
  static constexpr int COLUMN = 768;  ///< width of the screen's content, which fits on every device
  static constexpr int DAYS = 7;
  /// seconds without a touch until the screen collects or closes by itself
  static constexpr double AUTO_CLOSE = 60;
  static constexpr double LONGEST_COLLECTION = 20;

  void drawTitle();
  void drawDays();
  void drawButtons();
  void drawVip();

  bool ready() const;
  void startDailyTime();
  void onTimer();
  void collectStats(const StatsMoney& money);
  void track(int day, int percent, bool collected) const;
  void finish();
  void close();

  bool hasParcialFlag_ = true;
  bool collected_ = false;  ///< collecting has started
  int collectedDay_ = 0;
  int collectedBefore_ = 0;  ///< for analytics: how much of the day's bonus was already collected, in percent
  Callback<> externalCallBack_;

  Ref<Component> column_;
  Ref<DailyBonusTimeBar> timeBar_;
  Ref<CollectDailyBonusButton> collect_;
  Ref<Component> waiting_;
  Ref<CountdownText> countdown_;
  Ref<MotionMoney3d> flight_;
};

class DailyBonusScreenController : public DynamicScreenController {
 public:
  /// Updates the screen, if it is open.
  static void updateDailyBonus();

 protected:
  Ref<DisplayObject> createComp(const Value::List& carry) override;
};

}  // namespace varlo
