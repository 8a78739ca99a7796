#pragma once

#include "domain/money/stats_money.h"
#include "engine/analytics/analytics.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// The base of the store's pages. It has a background, a panel for the page's content, and a back button.
class StorePage : public TouchableComponent {
 public:
  /// The size of the panel that holds a store page's content. On a narrow screen, the panel is scaled down.
  static constexpr int BOARD_WIDTH = 1022, BOARD_HEIGHT = 1287;
  /// Makes a page's panel smaller if the screen is narrow, and centres it between `top` and `bottom`.
  static void fitBoard(Component& board, double boardHeight, double top, double bottom);
  /// Opens the store at its tab with the deals. The current page stays open until the store is ready.
  static void toDeals();

 protected:
  /// Properties for large pictures with transparent parts. Without them, these parts would be opaque.
  static Props cutOut() { return {{BLEND_MODE, "normal"}, {SMOOTHING, "trilinear"}}; }
  /// Adds the background, and scales the page. Call this first, so that the background is behind everything
  /// else.
  void addWall(const char* picture);
  /// Adds an empty panel for the page's content, centred in the space below the HUD's bar.
  Ref<Component> addBoard();
  Ref<TouchableComponent> addBackButton(Handler release);
  /// Adds an arrow that does not close the page, but leads on to the store's deals. The back key closes the
  /// page.
  void addArrowToDeals(Handler release);
};

/// The amounts of a pack, for light backgrounds: coins in red, and below them cash in green.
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

/// Adds data to an event for the analytics: how the player has opened the store, the current screen, and the
/// balance.
AnalEvent storeEvent(AnalEvent event);

/// Scales a picture to a square, and centres it at a point.
void placeIcon(DisplayObject& icon, double size, double x, double y);

}  // namespace varlo
