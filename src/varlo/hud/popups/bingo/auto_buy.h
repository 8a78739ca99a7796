#pragma once

#include <string>

#include "varlo/hud/popups/popup.h"
#include "view/animation/attention.h"

namespace domain {
class Gamee;
}

namespace varlo {

namespace bingo {
class BingoWinnerLastPrize;
class BingoWinnerLastPrizes;
}  // namespace bingo

// In a bingo room the player may have his next cards bought for him in each round.

/// On the bar while that is on: says what is bought, and opens the room's last prizes.
class AutoBuyButton : public TouchableComponent, public ActionEffectable {
 public:
  /// Without rounds to come, `info`, it says nothing.
  void updateInfo(int cards, int info, bool isSpecial = false);
  /// Gives it its picture, which only a program with bingo rooms has. All rooms take the same.
  void setButtonTheme(const Gamee& bingo);
  /// The listener turns auto buy off. The arguments are the room and its welcome.
  void registerListeners(Callback<> listener, Value::List args = {});
  bool shouldEffect() const override { return isEnabled() && visible(); }

 protected:
  void draww() override;

 private:
  void onRelease();

  Ref<MorveskImage> icon_;
  Ref<MorveskTextField> text_;
  Callback<> listener_;
  Value::List args_;
};

/// Explains it and offers it. Carry: the room, and what turns it on.
class AutoBuyPopup : public BoxPopup {
 public:
  explicit AutoBuyPopup(const Carry& carry) : activate_(carry.handler(1)) {}

 protected:
  void draww() override;

 private:
  void onActivate();
  Handler activate_;
};
using AutoBuyPopupController = CentredPopupController<AutoBuyPopup>;

/// The last prizes of the room, and the way to turn auto buy off. Carry: what does that, the room, its welcome.
class VictoryHistoryPopup : public BoxPopup {
 public:
  static constexpr std::size_t MOST_ROWS = 5;
  explicit VictoryHistoryPopup(const Carry& carry) : deactivate_(carry.handler(0)) {}
  void updateInfos(const bingo::BingoWinnerLastPrizes& history);

 protected:
  void draww() override;

 private:
  void addRow(const bingo::BingoWinnerLastPrize& prize, double y);
  void onDeactivate();

  Handler deactivate_;
  Ref<MorveskTextField> title_;
  Ref<Component> rows_;
};

class VictoryHistoryPopupController : public CentredPopupController<VictoryHistoryPopup> {
 public:
  void start(const Value::List& carry) override;
  /// Nothing while the popup is closed, and for the prizes of another room.
  void updatePopup(const bingo::BingoWinnerLastPrizes& history);

 private:
  std::string roomId_;  ///< that was asked
};

}  // namespace varlo
