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

/// The button on the bar while auto buy is on. It shows what is bought, and opens the room's last prizes.
class AutoBuyButton : public TouchableComponent, public ActionEffectable {
 public:
  /// Shows how many cards are bought for each round, or that it is a special card. Behind that stands `info`,
  /// the number of remaining rounds. When `info` is 0, the button has no text.
  void updateInfo(int cards, int info, bool isSpecial = false);
  /// Adds the button's picture, which is the same for all rooms. Call this only in programs with bingo rooms,
  /// because the others do not have the picture.
  void setButtonTheme(const Gamee& bingo);
  /// A press on the button opens the popup with the room's last prizes. `listener` is called when the player
  /// ends auto buy there. `args` are passed to the popup: the room and, if there is one, the `GameWelcome`
  /// that the server sent when the room opened.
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

/// Explains and offers auto buy. Carry: the room, and a callback that starts it.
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

/// The last prizes of a bingo room, with a button to end auto buy. Carry: the callback for that button, the
/// room and, if there is one, the `GameWelcome` that the server sent when the room opened.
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
