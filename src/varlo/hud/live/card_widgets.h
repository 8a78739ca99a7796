#pragma once

#include <string>
#include <vector>

#include "domain/money/stats_money.h"
#include "varlo/base.h"
#include "varlo/components/lettering.h"
#include "view/buttons/button_component.h"

namespace domain {
class Product;
class VarloProduct;
}  // namespace domain

namespace varlo {

// Parts that several live cards use.

/// One amount with its icon, centred on the origin: the coins, or the cash if there are no coins.
class MoneyLine : public Component {
 public:
  MoneyLine(const StatsMoney& money, double size, Lettering::Ink ink = Lettering::OUTLINED)
      : money_(money), size_(size), ink_(ink) {}
  /// Returns only the cash if there is any, otherwise the coins. A `MoneyLine` that gets both shows the
  /// coins, so use this where the cash must be shown.
  static StatsMoney cashFirst(const StatsMoney& money);

 protected:
  void draww() override;

 private:
  StatsMoney money_;
  double size_;
  Lettering::Ink ink_;
};

/// A progress bar with a text.
class CardBar : public Component {
 public:
  CardBar(int width, int height, double fraction, std::string words = "")
      : width_(width), height_(height), fraction_(fraction), words_(std::move(words)) {}
  void fill(double fraction);

 protected:
  void draww() override;

 private:
  int width_, height_;
  double fraction_;
  std::string words_;
  Ref<Component> fill_;
};

/// The picture with a game's name, centred on its origin and scaled to a box. If there is no picture, the
/// name is written as a text.
Ref<Component> gameLettering(const std::string& category, int width, int height);
/// The name of a game as the live cards write it. If the game has several variants, the name includes the
/// variant.
std::string describedRoomName(const std::string& gameId);

/// A green button that shows an amount of money. Handle its CLICK, which is not dispatched when the player
/// drags the page.
class BgGreenButton : public ButtonComponent {
 public:
  /// The button shows the money, and `words` below it.
  BgGreenButton(const StatsMoney& money, std::string words, int width, int height)
      : ButtonComponent({.hasPressedState = true, .hasDisabledState = true}),
        money_(money),
        words_(std::move(words)),
        width_(width),
        height_(height) {}

 protected:
  Ref<Component> defaultComp() override;
  Ref<Component> pressedComp() override;
  Ref<Component> disabledComp() override;
  void pressHandler(const Touch* touch) override;
  void releaseHandler(const Touch*) override { turn(isEnabled()); }

 private:
  Ref<Component> createLook(const Ref<MorveskImage>& plate, int sunk) const;

  StatsMoney money_;
  std::string words_;
  int width_, height_;
};

/// A button for buying coins or cash. It shows the amount and the price. After the purchase, it shows
/// "bought" instead of the price.
class SpinPurchaseButton : public BgGreenButton {
 public:
  static constexpr int BUTTON_WIDTH = 230, BUTTON_HEIGHT = 150;
  SpinPurchaseButton(const Product& product, bool bought);
};
/// The picture of a product, centred on its origin.
Ref<Component> productPicture(const VarloProduct& product, double height);
/// The price in the player's currency, or "" while it is unknown.
std::string priceOf(const Product& product);

/// The schedule of the coming rounds or tournaments. It slides over a live card when the player taps the
/// card's right edge, and disappears again after some seconds.
class SchedulePanel : public Component {
 public:
  static constexpr int TAB_WIDTH = 80;
  static constexpr std::size_t ROWS = 8;
  struct NextListItems {
    std::string label;
    StatsMoney money;
  };

  explicit SchedulePanel(std::string titleKey) : titleKey_(std::move(titleKey)) {}
  void update(const std::vector<NextListItems>& rows);

 protected:
  void draww() override;

 private:
  void addTab(Component& holder, const char* picture);
  void slide(bool open);

  std::string titleKey_;
  Ref<Component> panel_;
  Ref<Component> rows_;
};

}  // namespace varlo
