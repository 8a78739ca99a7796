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

/// Three karts side by side, each with the prize that it races for. The yellow one is for VIPs, and the one-room
/// program only shows it.
class ChooseKart : public Component {
 public:
  static inline Weak<ChooseKart> ME;
  ChooseKart() { singleton(ME, this); }

  /// The panels come one after another. `callback` is told the choice as they begin to go.
  void activate(Callback<const KartColor&> callback, bool isVip);
  /// Closes at once, and tells nobody.
  void deactivate();

  struct Offer {
    const KartColor* color;
    Ref<Component> panel;
    Ref<MorveskImage> paint;
    Ref<ChooseButton> button;  ///< null when it cannot be had in this program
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
