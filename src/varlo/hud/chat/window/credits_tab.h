#pragma once

#include <deque>

#include "domain/money/stats_money.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// A panel below the top bar that celebrates rewards, one after the other: it shows the player's balance
/// growing by the reward. The money has been booked before, but it is locked: the counters of the game do not
/// show it. The panel unlocks it, even if the panel is closed early.
class CreditsTab : public Component {
 public:
  void collectMoney(const StatsMoney& money, bool invite);
  /// Ends the animation of all rewards, and unlocks their money at once. Called when the chat's window
  /// closes.
  void settle();
  /// Dispatched when the last reward has been shown. The value is true when that reward was for an
  /// invitation.
  Event<bool> COLLECTED{"COLLECTED"};

  void dispose() override;

 protected:
  void draww() override;

 private:
  static constexpr int CLOSED_Y = -100, OPENED_Y = 58;

  struct Reward {
    StatsMoney money;
    bool invite;
    bool locked = true;
  };
  void open();
  void countIn(double seconds, int step, int left);
  void count(int step, int left);
  void close();
  static void unlock(Reward& reward);
  /// Shows the player's balance plus `more`, the part of the reward that the animation has added so far.
  void showBalance(int more);

  std::deque<Reward> rewards_;  ///< the reward that the panel shows now, and those that wait for their turn
  Ref<MorveskImage> coin_, cash_;
  Ref<MorveskTextField> field_;
};

/// A hint below the top bar. It disappears after some time.
class ZuvInstruction : public TouchableComponent {
 public:
  static constexpr const char *ON_RESCUE = "onrescue", *ON_CLAIM = "onclaim",
                              *ON_INVITEBOUNTY = "oninvitebounty";

  /// Opens the hint for `type`, such as `ON_RESCUE`. If any hint is open already, only closes it. Throws for
  /// an unknown type.
  void open(std::string_view type);
  void close();

 protected:
  void draww() override;

 private:
  static constexpr int UP = -150, DOWN = 62;

  Ref<MorveskTextField> labelDescription_;
};

/// Shows the reward for each invited friend.
class TextGetCoins : public Component {
 protected:
  void draww() override;
};

}  // namespace varlo
