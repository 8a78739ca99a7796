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

/// The screen for a new level: a machine with six prizes. Every player gets three of them, and one more for
/// each VIP level. The prizes have been booked before the screen opens, but the counters do not show their
/// money yet. Only collecting them closes the screen.
class LevelUpScreen : public TouchableComponent {
 public:
  static constexpr int TOTAL_SLOTS = 6;
  static constexpr double TIME_TO_COLLECT = 10;  ///< seconds until the prizes are collected without a press
  static constexpr double TIME_TO_AUTO_PLAY_COLLECT = 1;
  static constexpr double TIME_TO_SHOW_HAND_POINTER = 5;

  /// How many prizes the player gets.
  static int openSlots();

  /// Starts the slot machine that shows the level's prizes. `paid` is the locked money that the player has
  /// won.
  void start(int level, const std::vector<Ref<StatsMoney>>& prizes, const StatsMoney& paid);
  /// Closes the screen. Prizes that the counters do not show yet are shown now.
  void dispose() override;

  Event<> RELEASE_INTENT{"LEVEL_UP_RELEASE_INTENT"};

 protected:
  void draww() override;

 private:
  static constexpr int MIDDLE = 456;  ///< x of the slot machine's middle, not counting its lever

  void showLevel(int level);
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

/// Raises the level and books the prizes together, so that nothing is lost if the program ends.
class LevelUpScreenController : public DynamicScreenController {
 public:
  /// Opens the screen for a new level.
  static void request();

  void start(const Value::List& carry) override;

 protected:
  Ref<DisplayObject> createComp(const Value::List& carry) override;
  void dispose() override;

 private:
  void onReleaseIntent();

  /// the music that was playing before the screen opened; it returns when the screen closes
  std::string music_;
};

}  // namespace varlo
