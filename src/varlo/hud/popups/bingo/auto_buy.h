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

// Auto buy: in a bingo room, the program can buy the player's cards for each round.

/// The button that the bar shows while the program buys cards for the player. A press opens a popup where the
/// player can stop this.
class AutoBuyButton : public TouchableComponent, public ActionEffectable {
 public:
  /// Shows what is bought for each round, and for how many more rounds: "3 CARDS (10)". `info` is the number
  /// of rounds. When it is 0, the button has no text.
  void updateInfo(int cards, int info, bool isSpecial = false);
  /// Adds the button's picture, which is the same for all rooms. Call this only in programs with bingo rooms,
  /// because the others do not have the picture.
  void setButtonTheme(const Gamee& bingo);
  /// Enables the button. It opens a popup where the player can stop the automatic purchase of bingo cards.
  /// `listener` is called when he does. The first of `args` is the bingo room whose last prizes the popup
  /// shows.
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

/// Lets the player start auto buy, which buys bingo cards for him before each round. Carry: the room, and a
/// callback that starts auto buy.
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

/// Shows the last prizes of a bingo room, and a button that stops the automatic purchase of bingo cards.
/// Carry: a callback for this button, and the room.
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
  /// Shows the prizes. Does nothing when the popup is closed or the prizes belong to another room.
  void updatePopup(const bingo::BingoWinnerLastPrizes& history);

 private:
  std::string roomId_;  ///< the requested room
};

}  // namespace varlo
