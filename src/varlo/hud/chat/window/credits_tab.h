#pragma once

#include <deque>

#include "domain/money/stats_money.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// Slides out from behind the top bar and counts rewards into the balance, one after the other. Their money is
/// booked and locked already; the tab lets go of it, also when it goes before its time.
class CreditsTab : public Component {
 public:
  void collectMoney(const StatsMoney& money, bool invite);
  /// Ends the count at once: nobody looks any more.
  void settle();
  /// A reward has been shown, with whether it was for an invitation.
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
  /// The balance as the bar's counters have it, and that much more.
  void showBalance(int more);

  std::deque<Reward> rewards_;  ///< the first one shows
  Ref<MorveskImage> coin_, cash_;
  Ref<MorveskTextField> field_;
};

/// A balloon of help that hangs from the top bar for a while.
class ZuvInstruction : public TouchableComponent {
 public:
  static constexpr const char *ON_RESCUE = "onrescue", *ON_CLAIM = "onclaim",
                              *ON_INVITEBOUNTY = "oninvitebounty";

  /// One that is out goes back instead. Throws for another type than the three.
  void open(std::string_view type);
  void close();

 protected:
  void draww() override;

 private:
  static constexpr int UP = -150, DOWN = 62;

  Ref<MorveskTextField> labelDescription_;
};

/// Tells what a player gets for each friend whom he brings.
class TextGetCoins : public Component {
 protected:
  void draww() override;
};

}  // namespace varlo
