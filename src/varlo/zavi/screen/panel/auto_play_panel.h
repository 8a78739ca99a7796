#pragma once

#include "domain/money/stats_money.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo::zavi {

class PriceTag;

/// The button that says which autoplay runs, and ends it.
class CancelAutoPlayButton : public TouchableComponent {
 public:
  virtual void showMode(bool withExtras) {}
  /// The price of the extra ball that autoplay is about to buy.
  virtual void updatePrice(const StatsMoney& money) {}
  virtual void hidePrice() {}
};

/// That button as this room has it. Without a price it says that a press turns autoplay off.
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

/// Lies over the play button. Holding that one opens its menu of two kinds of autoplay; choosing one leaves
/// the button that ends it again. It also ends autoplay when the player turns to another screen.
class AutoPlayPanel : public Component {
 public:
  static inline Weak<AutoPlayPanel> ME;
  /// The handler turns autoplay on or off, with extra balls or without.
  AutoPlayPanel(Ref<TouchableComponent> buttonCancel, Ref<CancelAutoPlayButton> buttonCancelAuto,
                Callback<bool, bool> autoHandler);

  enum State { MENU_CLOSED, MENU_OPENED };
  State state() const { return state_; }
  void showAutoModeOptions();
  void hideAutoModeOptions();

  void cancelAutoPlay();
  void updateButtonPrice(const StatsMoney& money) { buttonCancelAuto_->updatePrice(money); }
  void hideButtonPrice() { buttonCancelAuto_->hidePrice(); }
  /// The menu.
  const Ref<Component>& getContainerButtons() const { return menu_; }

  /// Hidden with autoplay off, whoever ended it, it puts its menu and its button away.
  void visible(bool value) override;
  using Component::visible;

 protected:
  void draww() override;

 private:
  void addOption(bool withExtras);
  /// The button sinks a little under the finger.
  void react(const Ref<TouchableComponent>& button, Callback<> released);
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
