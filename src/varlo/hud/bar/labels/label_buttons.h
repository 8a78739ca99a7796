#pragma once

#include "varlo/components/lettering.h"
#include "varlo/hud/bar/labels/hud_buttons_controller.h"
#include "view/touchable_component.h"

namespace domain {
class StatsMoney;
}

namespace varlo {

class Zivovo;

/// A label on the store button. It advertises an offer, and a click opens the offer. Subclasses must call
/// `addPlate` first, because it creates the container for the label's texts.
class AbstractLabelButton : public TouchableComponent {
 protected:
  using Offer = HudButtonsController::Offer;
  /// The area of a text on the store button's label.
  struct Place {
    int x, y, width, height;
  };
  static constexpr Place TOP{12, 7, 162, 38}, BOTTOM{10, 45, 166, 36};
  static constexpr Place BOTTOM_LEFT{7, 45, 78, 36}, BOTTOM_RIGHT{83, 45, 96, 36};
  static constexpr Place BESIDE_PICTURE{66, 5, 114, 76};
  static constexpr Lettering::Ink COINS{0xFFD84A, 0}, CASH{0x9BED29, 0};

  void addPlate(const char* picture, Offer popup = Offer::NONE);
  Ref<MorveskTextField> addLabel(Place place, const std::string& text, const Props& look);
  /// Shows how much money an offer contains. For example, "1,200+50" means 1,200 coins and 50 cash.
  Ref<Component> addAmounts(Place place, const StatsMoney& money, int fontSize = 30);
  void addPrice(Place place, const Product& product);
  void addCountdown(Place place, std::int64_t seconds);
  virtual void onClick();

  /// holds all texts and pictures of the label, and moves down while the label is pressed
  Ref<Component> container;

 private:
  Offer popup_ = Offer::NONE;
};

class DefaultLabelButton : public AbstractLabelButton {
 protected:
  void draww() override;
};

/// The store button's label for the deal of the day. While the player can spin the deal's wheel, the label
/// advertises that spin.
class DailyDealLabelButton : public AbstractLabelButton {
 protected:
  void draww() override;
};

class LimitedPromoLabelButton : public AbstractLabelButton {
 protected:
  void draww() override;
};

/// The store button's label for the bonus on the next purchase.
class AllPurchasesLabelButton : public AbstractLabelButton {
 protected:
  void draww() override;
};

/// The store button's label for the VIP pack of the player's level. The pack of the level below is shown
/// crossed out.
class VipDealsLabelButton : public AbstractLabelButton {
 protected:
  void draww() override;
};

/// The store button's label for the free lucky spin, or for the offer that follows the spin.
class LuckySpinLabelButton : public AbstractLabelButton {
 protected:
  void draww() override;
  /// Opens the lucky spin. When the player has spun already, buys the product that the wheel has offered.
  /// Further taps are ignored for five seconds.
  void onClick() override;

 private:
  void alternate(bool offer);

  Ref<MorveskTextField> label_;
};

/// The store button's label for the piggy bank, with the coins that are in it now.
class ZivovoLabelButton : public AbstractLabelButton {
 protected:
  void draww() override;

 private:
  void update(const Ref<Zivovo>& jar);
};

}  // namespace varlo
