#pragma once

#include <array>

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo::zavi {

struct Pattern;

/// The bar above the cards. It shows the payout of each pattern at the current stake, and the VIP jackpot. It
/// stays centred in the room.
class JackpotPanel : public TouchableComponent {
 public:
  static inline Weak<JackpotPanel> ME;
  JackpotPanel() { singleton(ME, this); }

  /// Updates the amounts for the next round.
  void update();
  /// Shows how the active power-up changes the payouts.
  void updateBonus();
  /// Shows for a moment which part of the jackpot can be won at this stake.
  void updateBarBackColorAndValues(int unitaryStake);

  /// Highlights the payout of `pattern` and no other.
  void highLightCard(const Pattern& pattern);
  void stopHighlight();

  void dispose() override;

 protected:
  void draww() override;

 private:
  /// The payout of one pattern, as shown on the panel above the cards, and the light that highlights it.
  struct Field {
    Ref<MorveskImage> light;
    Ref<MorveskTextField> amount;
  };

  /// Shows whether the player plays for the jackpot.
  void updateVip();
  void onVip();

  Ref<Component> box_;
  Ref<MorveskTextField> boxAmount_;
  Ref<Component> strip_;
  Field line_, doubleLine_, full_;
  Ref<MorveskImage> doubled_;
  Ref<Component> vipField_;
  Ref<Component> vipTag_;
  Ref<MorveskTextField> jackpot_;
  Ref<MorveskTextField> percentage_;
};

/// The picture in the popup where the player can tell friends about a jackpot.
class ShareJackpotIcon : public Component {
 protected:
  void draww() override { addImage("sZaviBingo", {{SMOOTHING, "bilinear"}, {BLEND_MODE, "none"}}); }
};

}  // namespace varlo::zavi
