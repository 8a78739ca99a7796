#pragma once

#include <vector>

#include "domain/money/stats_money.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// The two counters of the bar with many rooms. They show the balance less what the bar's services keep
/// locked, can pump while they count a prize up, and blink.
class Money : public Component {
 public:
  enum Blink { BLINK_CASH = 1, BLINK_COIN = 2 };

  /// A counter was clicked; the bar opens the store on that tab: "CASH" or "COINS".
  Callback<const std::string&> openStore;

  void update();
  const std::string& cashDisplay() const { return cash_.value->text(); }
  const std::string& coinDisplay() const { return coin_.value->text(); }
  /// The middle of a counter's picture, on the bar.
  Point iconOf(MoneyInventory kind) const;

  /// Unlocks one item after the other, `speed` seconds apart, the first at once. What a run before it has
  /// left is unlocked at once.
  void startCashBumping(double speed, const std::vector<int>& items) { startBumping(cash_, speed, items); }
  void startCoinBumping(double speed, const std::vector<int>& items) { startBumping(coin_, speed, items); }
  void stopCash() { stopBumping(cash_); }
  void stopCoin() { stopBumping(coin_); }

  /// Six tints in all, however often it is asked for meanwhile.
  void startBlink(Blink target);
  void stopBlink();

 protected:
  void draww() override;

 private:
  struct Counter {
    MoneyInventory kind;
    const char* tab;
    Point bumped;  ///< how far it moves when it grows
    Point home;
    Ref<TouchableComponent> plate;
    Ref<MorveskImage> background;
    Ref<MorveskTextField> value;
    std::deque<int> steps;  ///< that it has yet to count
  };

  void build(Counter& counter, const char* picture, double x);
  void startBumping(Counter& counter, double speed, const std::vector<int>& items);
  void bump(Counter& counter, double speed, bool large);
  void unlockNext(Counter& counter);
  void stopBumping(Counter& counter);
  static void grow(Counter& counter, bool large);

  Counter cash_{MoneyInventory::CASH, "CASH", {-25, -5}};
  Counter coin_{MoneyInventory::COINS, "COINS", {-15, -7}};
  int blinks_ = 0;
};

}  // namespace varlo
