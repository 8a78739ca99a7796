#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo::zavi {

struct Bonus;
class Tooltip;

/// The box at the left of the bottom panel, 200 by 89. It shows the active power-up and its remaining
/// duration. A tap explains the power-up.
class PowerUpPanel : public Component {
 public:
  static inline Weak<PowerUpPanel> ME;
  PowerUpPanel() { singleton(ME, this); }

  /// Shows icon, name and duration of the active power-up.
  void updateBonus();
  /// Sets the colour of the bar that shows the power-up's remaining rounds. The colour depends on the stake.
  void updateBarBackColor(int unitaryStake);
  /// Shows the remaining rounds for a moment instead of the name.
  void updateRemainingRounds();

  // Hide and show the power-up's name and icon in this panel. Both are hidden while a new icon flies from the
  // board to the panel.
  void hidePowerupName() { hide(label); }
  void showPowerupName() { show(label); }
  void hideIconContainer() { hide(iconContainer); }
  void showIconContainer() { show(iconContainer); }
  /// The middle of the icon in the stage's coordinates.
  Point iconSlot() const;
  /// scale of the power-up's icon, small enough not to touch the box's frame
  static constexpr double ICON_SIZE = 0.8;

  Ref<Quad> mainFill;
  Ref<Quad> extraFill;  ///< the rounds that the player has added by doubling the power-up's duration
  Ref<MorveskTextField> label;
  Ref<Component> iconContainer;
  Ref<Tooltip> tooltip;

 protected:
  void draww() override;

 private:
  void fill(double main, double extra);
  void writeName();
  void toggleTooltip();
  void hideTooltip();

  const Bonus* bonus_ = nullptr;  ///< the power-up that the box shows; null before the first update
  std::uint32_t stakeColor_ = 0x000000;
};

}  // namespace varlo::zavi
