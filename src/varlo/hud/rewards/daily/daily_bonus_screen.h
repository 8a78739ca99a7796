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

/// The week's ladder, the day's bar, and either the money that is due or the time until more is. Left alone for
/// a minute, it collects or closes by itself. Drawing it throws when `DailyBonus3::ME` is not whole.
class DailyBonusScreen : public TouchableComponent {
 public:
  /// Shows what a new state has due.
  void updateDailyBonus();
  /// Collects what is due, once. The callback comes after the screen has closed: at once when nothing is due.
  void collectBonus(Callback<> externalCallBack = {});

 protected:
  void draww() override;

 private:
  static constexpr int COLUMN = 768;  ///< what every screen has room for
  static constexpr int DAYS = 7;
  static constexpr double AUTO_CLOSE = 60;  ///< seconds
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
  bool collected_ = false;  ///< a collection has begun
  int collectedDay_ = 0;
  int collectedBefore_ = 0;  ///< percent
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
  /// Refreshes the screen, if it is open.
  static void updateDailyBonus();

 protected:
  Ref<DisplayObject> createComp(const Value::List& carry) override;
};

}  // namespace varlo
