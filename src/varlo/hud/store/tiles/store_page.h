#pragma once

#include "domain/money/stats_money.h"
#include "engine/analytics/analytics.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// A page of the store's family, in the HUD's units: a wall that fills the screen, a board on it, a way back.
class StorePage : public TouchableComponent {
 public:
  /// What stands on a board is laid out for the widest screen.
  static constexpr int BOARD_WIDTH = 1022, BOARD_HEIGHT = 1287;
  /// Scales a board to the screen and centres it between `top` and `bottom`.
  static void fitBoard(Component& board, double boardHeight, double top, double bottom);
  /// Where every offer leads back to. The page stays until the store is ready to take its place.
  static void toDeals();

 protected:
  /// For a picture that is as large as a wall and is none: those are drawn without blending.
  static Props cutOut() { return {{BLEND_MODE, "normal"}, {SMOOTHING, "trilinear"}}; }
  /// First of all: it scales the page.
  void addWall(const char* picture);
  /// All the room below the bar.
  Ref<Component> addBoard();
  Ref<TouchableComponent> addBackButton(Handler release);
};

/// The amounts of a pack in a box, for a light ground: coins in red, below them cash in green.
class PackAmounts : public Component {
 public:
  PackAmounts(int width, int height, bool icons = true) : width_(width), height_(height), icons_(icons) {}
  void set(const StatsMoney& money);
  using Component::set;

 private:
  void addLine(bool cash, int amount, int top, int height);

  int width_;
  int height_;
  bool icons_;
};

/// Adds how the player came into the store, where he is and what he owns.
AnalEvent storeEvent(AnalEvent event);

/// Scales a picture into a square and puts its middle there.
void placeIcon(DisplayObject& icon, double size, double x, double y);

}  // namespace varlo
