#pragma once

#include "varlo/hud/base/hud.h"

namespace domain {
class PrimaryScreen;
}

namespace varlo {

class SinglesBonus;

/// The bar of the program with one room: settings, cash, coins and the store at the top, and the footer with
/// level and free coins at the bottom.
class SinglesHud : public Hud {
 public:
  static inline Weak<SinglesHud> ME;
  SinglesHud() { singleton(ME, this); }

  void updateMoney() override;
  AutoBuyButton& autoBuyButton() override;

  // The footer shows one thing at a time. What can be collected is never taken out of it for something that
  // cannot, and the level's prize comes before the free coins.
  void updateLevel();
  /// Without a bonus it shows the level.
  void updateBonus(const Ref<SinglesBonus>& bonus);
  void changeToLevel();
  /// Something has been collected: chips fly, and after a moment the footer shows what is next.
  void celebrate();
  /// Free coins that fell due while the program slept are offered.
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

/// This bar has money only; the level lives in the footer.
class SinglesHudContainer : public HudContainer {
 public:
  static inline OneOf<SinglesHudContainer, HudContainer> ME;
  void update(bool cash = true, bool coins = true, bool xp = true) override;
};

/// The pictures of the bar, which has the look of its room.
struct SinglesHudTextureResolver {
  /// Throws for a room without them.
  static SinglesHudTextureResolver initiate(const PrimaryScreen& room);

  std::string background;
  std::string settings;
  std::string settingsPressed;
};

}  // namespace varlo
