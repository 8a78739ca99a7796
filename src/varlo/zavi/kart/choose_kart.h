#pragma once

#include <array>

#include "varlo/zavi/common/choice_button.h"
#include "varlo/zavi/kart/race.h"

namespace domain {
class StatsMoney;
}

namespace varlo::zavi {

class ChooseButton : public ChoiceButton {
 public:
  ChooseButton();
};

/// Lets the player choose one of three karts with different prizes. Only VIP players can choose the yellow
/// kart.
class ChooseKart : public Component {
 public:
  static inline Weak<ChooseKart> ME;
  ChooseKart() { singleton(ME, this); }

  /// Shows the three karts. `callback` is called with the kart that the player has chosen.
  void activate(Callback<const KartColor&> callback);
  /// Hides the choice of karts at once. Called when the screen of the race closes.
  void deactivate();

  struct Offer {
    const KartColor* color;
    Ref<Component> panel;
    Ref<MorveskImage> paint;
    /// the button for choosing this kart; null for the VIP players' kart in the program with one room, where
    /// it cannot be chosen
    Ref<ChooseButton> button;
  };
  std::array<Offer, 3> offers{{{&KartColor::RED}, {&KartColor::GREEN}, {&KartColor::YELLOW}}};

 protected:
  void draww() override;

 private:
  void addOffer(Offer& offer, int x);
  static void addPrize(Component& panel, const StatsMoney& prize);
  void updateVip();
  void turnButtons(bool on);
  void choose(const Offer& offer);

  Ref<Component> title_;
  Ref<Component> buttons_;
  Ref<MorveskImage> vipSign_;
  Callback<const KartColor&> chooseCallback_;
};

}  // namespace varlo::zavi
