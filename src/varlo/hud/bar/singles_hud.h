#pragma once

#include "varlo/hud/base/hud.h"

namespace domain {
class PrimaryScreen;
}

namespace varlo {

class SinglesBonus;

/// The bar of the program with one room. At the top are settings, cash, coins and the store, at the bottom
/// the footer with level and free coins.
class SinglesHud : public Hud {
 public:
  static inline Weak<SinglesHud> ME;
  SinglesHud() { singleton(ME, this); }

  void updateMoney() override;
  AutoBuyButton& autoBuyButton() override;

  // Shows the level in the footer, unless the footer offers free coins. A prize for the level is shown in any
  // case.
  void updateLevel();
  /// Shows the free coins in the footer. If there are none, or the level's prize can be collected, shows the
  /// level instead.
  void updateBonus(const Ref<SinglesBonus>& bonus);
  void changeToLevel();
  /// Plays the animation for a collected prize. Two seconds later, the footer shows free coins if there are
  /// any, or else the level.
  void celebrate();
  /// Offers free coins that have become available while the program slept.
  void notifyAppActivation();

 protected:
  void draww() override;

 private:
  static constexpr double CELEBRATION = 2;  ///< seconds

  Ref<MorveskTextField> addCounter(const char* picture, int x, int left, int width);
  void showLevel();
  void openStore();
  void openSettings();

  Ref<MorveskTextField> cash_;
  Ref<MorveskTextField> coins_;
  Ref<AutoBuyButton> autoBuyButton_;
};

/// Updates the bar of the program with one room. That bar shows only money; the level is in the footer.
class SinglesHudContainer : public HudContainer {
 public:
  static inline SingletonAs<SinglesHudContainer, HudContainer> ME;
  void update(bool cash = true, bool coins = true, bool xp = true) override;
};

/// The pictures of the bar. They depend on the room.
struct SinglesHudTextureResolver {
  /// The bar's pictures in `room`. Throws when there are none for that room.
  static SinglesHudTextureResolver initiate(const PrimaryScreen& room);

  std::string background;
  std::string settings;
  std::string settingsPressed;
};

}  // namespace varlo
