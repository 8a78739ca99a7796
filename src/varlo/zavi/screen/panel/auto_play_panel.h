#pragma once

#include "domain/money/stats_money.h"
#include "varlo/components/sinking_plate.h"

namespace varlo::zavi {

class PriceTag;

/// The button that ends autoplay. It also shows the kind of autoplay. It takes the place of the play button,
/// and has the same keys. It comes by itself, so at first it does not hear a hand that strikes such a key
/// again and again.
class CancelAutoPlayButton : public SinkingPlate {
 public:
  /// Call this when it has come into view.
  void appears();
  bool refuses() override;

  virtual void showMode(bool withExtras) {}
  /// Shows the price of the extra ball that autoplay will buy next.
  virtual void updatePrice(const StatsMoney& money) {}
  virtual void hidePrice() {}

 protected:
  void draww() override;

 private:
  double appearedAt_ = 0;
};

/// This room's button for ending autoplay.
class CancelAutoButton : public CancelAutoPlayButton {
 public:
  void showMode(bool withExtras) override;
  void updatePrice(const StatsMoney& money) override;
  void hidePrice() override;

 protected:
  void draww() override;

 private:
  Ref<MorveskTextField> mode_;
  Ref<MorveskTextField> hint_;
  Ref<PriceTag> price_;
};

/// Lies over the play button. Holding the play button down opens a menu with two kinds of autoplay. After a
/// choice there is a button that ends it. Autoplay also ends when the player goes to another screen.
class AutoPlayPanel : public Component {
 public:
  static inline Weak<AutoPlayPanel> ME;
  /// `autoHandler` is called when the player starts or ends autoplay. It is passed whether autoplay is on,
  /// and whether autoplay buys extra balls.
  AutoPlayPanel(Ref<TouchableComponent> buttonCancel, Ref<CancelAutoPlayButton> buttonCancelAuto,
                Callback<bool, bool> autoHandler);

  enum State { MENU_CLOSED, MENU_OPENED };
  State state() const { return state_; }
  void showAutoModeOptions();
  void hideAutoModeOptions();

  void cancelAutoPlay();
  /// Whether the player holds down the button that ends autoplay.
  bool stopHeld() const { return buttonCancelAuto_->sunk(); }
  void updateButtonPrice(const StatsMoney& money) { buttonCancelAuto_->updatePrice(money); }
  void hideButtonPrice() { buttonCancelAuto_->hidePrice(); }
  /// The menu.
  const Ref<Component>& getContainerButtons() const { return menu_; }

  /// Hiding the panel also closes its menu.
  void visible(bool value) override;
  using Component::visible;

 protected:
  void draww() override;

 private:
  void addOption(bool withExtras);
  void choose(bool withExtras);
  void closeMenu();
  void putAway();

  Ref<TouchableComponent> buttonCancel_;
  Ref<CancelAutoPlayButton> buttonCancelAuto_;
  Callback<bool, bool> autoHandler_;
  Ref<Component> menu_;
  State state_ = MENU_CLOSED;
};

}  // namespace varlo::zavi
