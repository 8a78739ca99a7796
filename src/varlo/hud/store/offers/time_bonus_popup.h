#pragma once

#include "domain/money/stats_money.h"
#include "domain/navigation/screen_controller.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class FreeSpinTag;
class PlateButton;

/// The button for a free round. The round is played in the room behind the popup.
class FreeSpinBonusButton : public TouchableComponent {
 public:
  Ref<FreeSpinTag> freeTag;
  void dispose() override;

 protected:
  void draww() override;
};

/// The popup for players without money. It offers the store, a bonus, inviting friends, or a free round. A
/// tap beside the buttons closes it.
class TimeBonusPopup : public Component {
 public:
  enum class State { DAILY_BONUS, CASH, FREE_SPIN };
  explicit TimeBonusPopup(MoneyInventory inventory) : inventory_(inventory) {}

  void state(State value);

  Event<MoneyInventory> CLICK_BUY{"CLICK_BUY_EVENT"};
  Event<> CLICK_INVITE{"CLICK_INVITE_EVENT"};
  Event<> CLICK_DAILY_BONUS{"CLICK_DAILY_BONUS_EVENT"};
  Event<> CLICK_FREE_SPIN{"CLICK_FREE_SPIN"};  ///< the player has pressed the button for the lucky spin

 protected:
  void draww() override;

 private:
  Ref<PlateButton> addRow(const char* key, const char* icon, std::uint32_t color, Callback<> release);
  /// Offers the daily bonus if it is available now or soon, otherwise the lucky spin.
  void offerBonus();
  /// Places the visible buttons one below the other, without gaps for hidden ones.
  void arrange();

  MoneyInventory inventory_;
  Ref<Component> box_;
  Ref<PlateButton> store_, lucky_, daily_, invite_;
  Ref<FreeSpinBonusButton> freeRound_;
};

/// Carry: the missing kind of money, "COINS" or "CASH".
class TimeBonusPopupController : public DynamicScreenController {
 public:
  void start(const Value::List& carry) override;
  static bool canInvite();
  static void closeTimeBonus();

 protected:
  Ref<DisplayObject> createComp(const Value::List& carry) override;

 private:
  static MoneyInventory lacking(const Value::List& carry);
  void onBuy(MoneyInventory inventory);
  void onInvite();
  void onFreeSpin();
  void onDailyBonus();
};

}  // namespace varlo
