#pragma once

#include <deque>
#include <vector>

#include "domain/money/stats_money.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// The counters for cash and coins in the app with many rooms. They do not show locked money.
class Money : public Component {
 public:
  enum Blink { BLINK_CASH = 1, BLINK_COIN = 2 };

  /// Called when a counter was clicked, with the store's tab to open: "CASH" or "COINS".
  Callback<const std::string&> openStore;

  void update();
  const std::string& cashDisplay() const { return cash_.value->text(); }
  const std::string& coinDisplay() const { return coin_.value->text(); }
  /// The middle of a counter's icon, in the bar's coordinates.
  Point iconOf(MoneyInventory kind) const;

  /// Adds a prize to its counter in steps: the first amount of `items` now, and another one every `speed`
  /// seconds. If an earlier prize is still being added, the rest of it is added at once.
  void startCashBumping(double speed, const std::vector<int>& items) { startBumping(cash_, speed, items); }
  void startCoinBumping(double speed, const std::vector<int>& items) { startBumping(coin_, speed, items); }
  void stopCash() { stopBumping(cash_); }
  void stopCoin() { stopBumping(coin_); }

  /// Lets the counter blink. Calls during the blinking are ignored.
  void startBlink(Blink target);
  void stopBlink();

 protected:
  void draww() override;

 private:
  struct Counter {
    MoneyInventory kind;
    const char* tab;
    Point bumped;  ///< how far the counter moves aside while it is enlarged
    Point home;
    Ref<TouchableComponent> plate;
    Ref<MorveskImage> background;
    Ref<MorveskTextField> value;
    std::deque<int> steps;  ///< amounts of a prize that the counter does not show yet
    bool large = false;     ///< whether it is enlarged, as at every second step
  };

  void build(Counter& counter, const char* picture, double x);
  void startBumping(Counter& counter, double speed, const std::vector<int>& items);
  void bump(Counter& counter);
  void unlockNext(Counter& counter);
  void stopBumping(Counter& counter);
  static void grow(Counter& counter, bool large);

  Counter cash_{MoneyInventory::CASH, "CASH", {-25, -5}};
  Counter coin_{MoneyInventory::COINS, "COINS", {-15, -7}};
  int blinks_ = 0;
};

}  // namespace varlo
