#pragma once

#include <array>

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo::zavi {

struct Pattern;

/// The bar above the cards: what each pattern pays at this stake, and what the VIP jackpot is worth. It keeps
/// itself in the middle of the room.
class JackpotPanel : public TouchableComponent {
 public:
  static inline Weak<JackpotPanel> ME;
  JackpotPanel() { singleton(ME, this); }

  /// The amounts for the coming round; nothing while there is none.
  void update();
  /// Marks what the power-up changes: the box gets a field, a doubled double line a colour.
  void updateBonus();
  /// For a moment the jackpot gives way to the share of it that this stake plays for.
  void updateBarBackColorAndValues(int unitaryStake);

  /// Lights the field of the pattern, and no other.
  void highLightCard(const Pattern& pattern);
  void stopHighlight();

  void dispose() override;

 protected:
  void draww() override;

 private:
  /// A part of the bar with an amount on it.
  struct Field {
    Ref<MorveskImage> light;
    Ref<MorveskTextField> amount;
  };

  void addStars(int stars);
  void onVip();

  Ref<Component> box_;
  Ref<MorveskTextField> boxAmount_;
  Ref<Component> strip_;
  Field line_, doubleLine_, full_;
  Ref<MorveskImage> doubled_;
  Ref<MorveskTextField> jackpot_;
  Ref<MorveskTextField> percentage_;
};

/// The picture with which a player tells of a full card.
class ShareJackpotIcon : public Component {
 protected:
  void draww() override { addImage("sZaviBingo", {{SMOOTHING, "bilinear"}, {BLEND_MODE, "none"}}); }
};

}  // namespace varlo::zavi
