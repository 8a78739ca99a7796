#pragma once

#include "varlo/components/tags.h"
#include "varlo/zavi/screen/panel/payout.h"
#include "varlo/zavi/screen/panel/play_button.h"

namespace varlo::zavi {

class PowerUpPanel;

/// Opens the room's help page.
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

/// The foot of the room: the power-up bar with the help button below it, the play and END buttons on their
/// base, and the payout box. It is drawn after the ball rack, whose prices it shows and whose large ball it
/// makes a second play button.
class ButtonPanel : public TouchableComponent {
 public:
  static inline Weak<ButtonPanel> ME;
  ButtonPanel() { singleton(ME, this); }

  /// With END, and without.
  enum Layout { CANCELLABLE, NONCANCELLABLE };
  /// Slides the buttons into that layout. In a free round they are hidden.
  void state(Layout layout);
  /// Shows the buttons with END, at once.
  void showExtraLayout();
  /// The price of the next extra ball, for the play button and for that of autoplay.
  void update(const StatsMoney& money, bool isSuper = false);

  void showHelpButton();
  void hideHelpButton();
  /// HELP lies where the squares of the board show: it goes while they do, whatever else hides it.
  void leaveBeach(bool leave);
  /// While it is on, a tap on the payout box presses END.
  void payoutGestureTurn(bool on = true) { payoutTapArea_->visible(on); }
  void enableKeyboard();
  void disableKeyboard();

  Ref<Component> containerButtons;   ///< the base and all that stands on it
  Ref<Component> autoPlayContainer;  ///< the two buttons alone; autoplay hides it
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
  Ref<TouchableComponent> addTapArea(const Rectangle& area, Handler tapped);
  void arrange(Layout layout, bool slide);
  void onExtraTap();
  void onPayoutTap();

  Ref<TouchableComponent> onBeach_;
  Ref<MorveskImage> base_;  ///< its left half, which moves out to make room for END
  Ref<TouchableComponent> payoutTapArea_;
};

}  // namespace varlo::zavi
