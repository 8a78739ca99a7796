#pragma once

#include "varlo/components/lettering.h"
#include "varlo/hud/bar/labels/hud_buttons_controller.h"
#include "view/touchable_component.h"

namespace domain {
class StatsMoney;
}

namespace varlo {

class Zivovo;

/// A label of the store button: a plate that advertises one offer and leads to it. It reads its offer once,
/// when it is drawn; a subclass calls `addPlate` first.
class AbstractLabelButton : public TouchableComponent {
 protected:
  using Offer = HudButtonsController::Offer;
  /// The places on a plate.
  struct Place {
    int x, y, width, height;
  };
  static constexpr Place TOP{12, 7, 162, 38}, BOTTOM{10, 45, 166, 36};
  static constexpr Place BOTTOM_LEFT{7, 45, 78, 36}, BOTTOM_RIGHT{83, 45, 96, 36};
  static constexpr Place BESIDE_PICTURE{66, 5, 114, 76};
  static constexpr Lettering::Ink COINS{0xFFD84A, 0}, CASH{0x9BED29, 0};

  void addPlate(const char* picture, Offer popup = Offer::NONE);
  Ref<MorveskTextField> addLabel(Place place, const std::string& text, const Props& look);
  /// "1,200 + 50", each kind in its colour.
  Ref<Component> addAmounts(Place place, const StatsMoney& money, int fontSize = 30);
  void addPrice(Place place, const Product& product);
  void addCountdown(Place place, std::int64_t seconds);
  virtual void onClick();

  Ref<Component> container;  ///< what is written on the plate; it sinks under the finger

 private:
  Offer popup_ = Offer::NONE;
};

class DefaultLabelButton : public AbstractLabelButton {
 protected:
  void draww() override;
};

/// The deal of the day, or the spin that it has brought.
class DailyDealLabelButton : public AbstractLabelButton {
 protected:
  void draww() override;
};

class LimitedPromoLabelButton : public AbstractLabelButton {
 protected:
  void draww() override;
};

/// The bonus on the next purchase.
class AllPurchasesLabelButton : public AbstractLabelButton {
 protected:
  void draww() override;
};

/// The VIP combo of the player's stars; below it, struck through, what one star less would get.
class VipDealsLabelButton : public AbstractLabelButton {
 protected:
  void draww() override;
};

/// The free lucky spin, or the offer that it has left.
class LuckySpinLabelButton : public AbstractLabelButton {
 protected:
  void draww() override;
  /// One in five seconds: the spin is asked for over the network.
  void onClick() override;

 private:
  void alternate(bool offer);

  Ref<MorveskTextField> label_;
};

/// The piggy bank; it follows its changes.
class ZivovoLabelButton : public AbstractLabelButton {
 protected:
  void draww() override;

 private:
  void update(const Ref<Zivovo>& jar);
};

}  // namespace varlo
