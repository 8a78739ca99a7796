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

  /// Shows a payout in cash or in coins. An empty payout removes the previous amount.
  void update(const StatsMoney& money);
  /// Clears the payout.
  void clear();
  /// Shows the payout at once.
  void showPrizeComp();
  /// Shows the stake again after a pause, so that the player can change it. The pause is longer after a
  /// larger payout.
  void showBetComp();
  void updateBetLabel(int number);
  /// Sets whether the player can change the stake. Free rounds have the lowest one.
  void offerStakes(bool on);
  bool offersStakes() const { return bet_->alpha() == 1; }
  /// Shows the price of the next round, in a tab above the payout box.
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
  /// shows the stake again some time after a payout
  std::unique_ptr<RuntimeTimer> backToBet_;
};

}  // namespace varlo::zavi
