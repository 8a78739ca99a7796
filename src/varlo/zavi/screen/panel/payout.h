#pragma once

#include <memory>

#include "domain/money/stats_money.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace platform {
class RuntimeTimer;
}

namespace varlo::zavi {

/// The box at the right of the bottom panel. Between rounds it shows the stake, which a press changes. During
/// a round, and for some time after counting the prize, it shows the payout.
class Payout : public TouchableComponent {
 public:
  static inline Weak<Payout> ME;
  Payout();
  ~Payout() override;

  /// Shows a payout. If it has cash and coins, only the cash is shown. An empty payout only removes the
  /// previous amount.
  void update(const StatsMoney& money);
  /// Clears the payout.
  void clear();
  /// Shows the payout at once.
  void showPrizeComp();
  /// Waits for a moment, which is longer after a larger payout. Then shows the stake again and enables
  /// presses.
  void showBetComp();
  void updateBetLabel(int number);
  /// Opens the tab above the box, with the price of a round.
  void openTotalPrice();
  void closeTotalPrice();

  bool showsPrize() const { return prize_->visible(); }
  int amount() const { return amount_; }

  void dispose() override;

 protected:
  void draww() override;

 private:
  void drawTotalTag();
  void turnTo(bool prize);
  void onBetDue();
  void walkStake();

  int amount_ = 0;
  Ref<Component> prize_;
  Ref<MorveskImage> coin_;
  Ref<MorveskImage> cash_;
  Ref<MorveskTextField> amountLabel_;
  Ref<Component> bet_;
  Ref<MorveskTextField> betLabel_;
  Ref<Component> totalTag_;
  Ref<MorveskTextField> totalLabel_;
  /// timer for showing the stake again; it also runs while the app sleeps
  std::unique_ptr<RuntimeTimer> backToBet_;
};

}  // namespace varlo::zavi
