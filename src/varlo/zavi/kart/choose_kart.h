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

/// Three karts with their prizes, from which the player chooses. The yellow one is for VIP players, so in the
/// program with one room it cannot be chosen.
class ChooseKart : public Component {
 public:
  static inline Weak<ChooseKart> ME;
  ChooseKart() { singleton(ME, this); }

  /// Shows the panels one after the other. `callback` is called with the choice when they begin to disappear.
  void activate(Callback<const KartColor&> callback, bool isVip);
  /// Closes at once without calling the callback.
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
  void turnButtons(bool on);
  void choose(const Offer& offer);

  Ref<Component> title_;
  Ref<Component> buttons_;
  Ref<MorveskImage> vipSign_;
  Callback<const KartColor&> chooseCallback_;
};

}  // namespace varlo::zavi
