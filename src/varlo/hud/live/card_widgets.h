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

// The pieces that the cards share.

/// An amount behind the picture of its kind, around its origin. Of a sum in both kinds it shows the coins.
class MoneyLine : public Component {
 public:
  MoneyLine(const StatsMoney& money, double size, Lettering::Ink ink = Lettering::OUTLINED)
      : money_(money), size_(size), ink_(ink) {}
  /// For prizes whose cash counts more.
  static StatsMoney cashFirst(const StatsMoney& money);

 protected:
  void draww() override;

 private:
  StatsMoney money_;
  double size_;
  Lettering::Ink ink_;
};

/// A groove that is filled so far, with words on it.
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

/// The lettering of a game or a kind of task, around its origin and inside a box. What has no room here has no
/// lettering either, and is written.
Ref<Component> gameLettering(const std::string& category, int width, int height);
/// A room as its tournaments and tasks name it: with its kind, where it has several.
std::string describedRoomName(const std::string& gameId);

/// The green button of the cards, with money on it. Use its CLICK, which a drag does not bring.
class BgGreenButton : public ButtonComponent {
 public:
  /// The words stand under the money.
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

/// Sells a product: what it gives, and its price, or that it is bought.
class SpinPurchaseButton : public BgGreenButton {
 public:
  static constexpr int BUTTON_WIDTH = 230, BUTTON_HEIGHT = 150;
  SpinPurchaseButton(const Product& product, bool bought);
};
/// The heap of money that stands for a product, around its origin.
Ref<Component> productPicture(const VarloProduct& product, double height);
/// In the player's currency; "" while it is not known.
std::string priceOf(const Product& product);

/// What comes later, in a panel that slides over its card at a tap on the card's right edge, and goes again.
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
