#pragma once

#include <string>
#include <vector>

#include "domain/money/stats_money.h"
#include "domain/navigation/screen_controller.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class HandPointer;
class LevelUpSlot;
class MotionMoney3d;
class PlateButton;
class SeagullLandsOnLever;

/// The machine that shows the six prizes of a new level: three for everybody, one more for each VIP star. They
/// are booked and locked by the time it starts; collecting lets them fly, and nothing else ends it.
class LevelUpScreen : public TouchableComponent {
 public:
  static constexpr int TOTAL_SLOTS = 6;
  static constexpr double TIME_TO_COLLECT = 10;  ///< seconds
  static constexpr double TIME_TO_AUTO_PLAY_COLLECT = 1;
  static constexpr double TIME_TO_SHOW_HAND_POINTER = 5;

  /// How many of the prizes are the player's.
  static int openSlots();

  /// `paid` is what is locked for it; a level may have no prizes.
  void start(int level, const std::vector<Ref<StatsMoney>>& prizes, const StatsMoney& paid);
  /// What has not flown yet shows on the counters at once.
  void dispose() override;

  Event<> RELEASE_INTENT{"LEVEL_UP_RELEASE_INTENT"};

 protected:
  void draww() override;

 private:
  static constexpr int MIDDLE = 456;  ///< of the machine, which has its lever on the left

  void runSlots();
  void endRun();
  void collect();
  void finish();

  StatsMoney locked_;
  Ref<MorveskImage> background_;
  Ref<Component> panel_;
  std::vector<Ref<MorveskTextField>> digits_;
  std::vector<Ref<LevelUpSlot>> slots_;
  Ref<SeagullLandsOnLever> seagull_;
  Ref<PlateButton> collect_;
  Ref<HandPointer> hand_;
  Ref<MotionMoney3d> flight_;
};

/// Raises the level and books its prizes in one moment, so that a program that ends loses neither.
class LevelUpScreenController : public DynamicScreenController {
 public:
  /// The only way to the screen. No experience is gained until it has closed, or has been refused.
  static void request();

  void start(const Value::List& carry) override;

 protected:
  Ref<DisplayObject> createComp(const Value::List& carry) override;
  void dispose() override;

 private:
  void onReleaseIntent();

  std::string music_;  ///< what played before
};

}  // namespace varlo
