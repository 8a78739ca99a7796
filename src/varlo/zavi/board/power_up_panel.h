#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo::zavi {

struct Bonus;
class Tooltip;

/// The box at the left of the bottom panel, 200 by 89: the active power-up, and how long it still lasts. A tap
/// explains it.
class PowerUpPanel : public Component {
 public:
  static inline Weak<PowerUpPanel> ME;
  PowerUpPanel() { singleton(ME, this); }

  /// Shows icon, name and duration of the session's power-up.
  void updateBonus();
  /// Stakes 1, 2 and 3 have a colour each; the higher ones keep the last.
  void updateBarBackColor(int unitaryStake);
  /// For a moment the rounds that are left at this stake stand in the place of the name.
  void updateRemainingRounds();

  // The box is empty while the board throws a new icon into it.
  void hidePowerupName() { hide(label); }
  void showPowerupName() { show(label); }
  void hideIconContainer() { hide(iconContainer); }
  void showIconContainer() { show(iconContainer); }
  /// The middle of the icon, on the stage.
  Point iconSlot() const;
  static constexpr double ICON_SIZE = 0.8;  ///< clear of the frame

  Ref<Quad> mainFill;
  Ref<Quad> extraFill;  ///< what a doubling has added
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

  const Bonus* bonus_ = nullptr;  ///< none before the first update
  std::uint32_t stakeColor_ = 0x000000;
};

}  // namespace varlo::zavi
