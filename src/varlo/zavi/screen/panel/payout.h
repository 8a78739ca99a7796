#pragma once

#include <memory>

#include "domain/money/stats_money.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace platform {
class RuntimeTimer;
}

namespace varlo::zavi {

/// The box at the right end of the bottom panel. Between rounds it shows the stake, which a press walks on;
/// from the start of a round until a while after its count it shows the payout.
class Payout : public TouchableComponent {
 public:
  static inline Weak<Payout> ME;
  Payout();
  ~Payout() override;

  /// Shows a payout; of one in both kinds of money, the cash. With nothing to show the box stays as it is.
  void update(const StatsMoney& money);
  /// Empties the payout display.
  void clear();
  /// Turns to the payout display at once.
  void showPrizeComp();
  /// Turns back to the stake, and takes presses again: the later, the larger the payout on show.
  void showBetComp();
  void updateBetLabel(int number);
  /// The tab above the box with the price of a round.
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
  std::unique_ptr<RuntimeTimer> backToBet_;  ///< runs on while the app sleeps
};

}  // namespace varlo::zavi
