#pragma once

#include "varlo/components/tags.h"
#include "varlo/zavi/screen/panel/payout.h"
#include "varlo/zavi/screen/panel/play_button.h"

namespace varlo::zavi {

class PowerUpPanel;

/// The button that opens the room's help page.
class HelpButton : public ButtonComponent {
 public:
  static inline Weak<HelpButton> ME;
  HelpButton() : ButtonComponent({.hasPressedState = true, .toggleable = true}) { singleton(ME, this); }

 protected:
  Ref<Component> defaultComp() override { return look(0xFFFFFF); }
  Ref<Component> pressedComp() override { return look(0xA6CDD3); }
  void pressHandler(const Touch* touch) override;

 private:
  static Ref<Component> look(std::uint32_t color);
};

/// The bottom panel: the power-up bar with the help button below it, the play and END buttons, and the payout
/// box. Create the ball rack before this panel. Otherwise the play button does not show the prices of extra
/// balls.
class ButtonPanel : public TouchableComponent {
 public:
  static inline Weak<ButtonPanel> ME;
  ButtonPanel() { singleton(ME, this); }

  /// The layouts with and without the END button, which ends the round while extra balls are offered.
  enum Layout { CANCELLABLE, NONCANCELLABLE };
  /// Shows or hides END, and moves the parts of the panel to make room for it or to fill its place.
  void state(Layout layout);
  /// Makes room for the END button without an animation. Called when autoplay stops while an extra ball is
  /// offered, because autoplay has no END button.
  void showExtraLayout();
  /// Shows the price of the next extra ball on the play button, and on the button that replaces it during
  /// autoplay.
  void update(const StatsMoney& money, bool isSuper = false);

  void showHelpButton();
  void hideHelpButton();
  /// Hides HELP while the squares of the dice board are visible, because they are in the same place as HELP.
  void leaveBeach(bool leave);
  /// Sets whether the player can end the round with a tap on the payout box, as with the END button.
  void payoutGestureTurn(bool on = true) { payoutTapArea_->visible(on); }
  void enableKeyboard();
  void disableKeyboard();

  Ref<Component> containerButtons;   ///< the play and END buttons, and the base that they lie on
  Ref<Component> autoPlayContainer;  ///< the play and END buttons, which are hidden during autoplay
  Ref<PlayButton> playButton;
  Ref<EndButton> endButton;
  Ref<Payout> payout;
  Ref<PowerUpPanel> powerUp;
  Ref<HelpButton> helpButton;
  Ref<FreeSpinTag> freeTag;
  Ref<FreeSpinBigTag> freeSpinBigTag;

 protected:
  void draww() override;

 private:
  void drawButtons();
  Ref<TouchableComponent> addTapArea(const Ref<TouchableComponent>& button, const Rectangle& area,
                                     Handler tapped);
  void arrange(Layout layout, bool slide);
  void onExtraTap();
  void onPayoutTap();

  Ref<TouchableComponent> onBeach_;
  /// the left half of the buttons' background; it moves to make room when the END button appears
  Ref<MorveskImage> base_;
  Ref<TouchableComponent> payoutTapArea_;
  int tappedPhase_ = 0;  ///< the play button's phase when the last tap on the large ball has begun
};

}  // namespace varlo::zavi
