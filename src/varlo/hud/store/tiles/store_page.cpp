/*
 * Holds the layout that the store's pages share, the amounts of a pack, and helpers for analytics
 * and icons. A page calls addWall() first, which also scales it, and then puts a board and a back
 * button on top. Positions are computed from HudLayout, so they follow the size of the screen.
 */
#include "varlo/hud/store/tiles/store_page.h"

#include "domain/context/context.h"
#include "domain/money/main_stats.h"
#include "domain/navigation/navigation_services.h"
#include "domain/varlo_statics.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/buttons.h"
#include "varlo/components/lettering.h"
#include "varlo/hud/base/hud_layout.h"
#include "varlo/navigation/screens.h"

namespace varlo {

void StorePage::addWall(const char* picture) {
  scale(VarloStatics::SCALE_MIRSOLEN());
  auto wall = addImage(picture, {{NAME, "wall"}});
  wall->x(std::floor((HudLayout::width() - wall->width()) / 2));
  // makes the background a little wider, because rounding could leave a gap at the screen's edge
  wall->width(wall->width() + 2);
  wall->height(HudLayout::height() + 2);
}

Ref<Component> StorePage::addBoard() {
  auto board = addComp({{NAME, "board"}});
  fitBoard(*board, BOARD_HEIGHT, HudLayout::BAR_HEIGHT, HudLayout::height());
  return board;
}

// Only the width limits the scale. At a screen width of 511 the scale is 0.5 and x is 0; a board
// 1000 high between 100 and 1100 then lands at (1200 - 500) / 2 = 350. `boardHeight` is the height
// before scaling.
void StorePage::fitBoard(Component& board, double boardHeight, double top, double bottom) {
  double scale = std::min(1.0, static_cast<double>(HudLayout::width()) / BOARD_WIDTH);
  board.scale(scale);
  board.x(std::floor((HudLayout::width() - BOARD_WIDTH * scale) / 2));
  board.y(std::floor((top + bottom - boardHeight * scale) / 2));
}

Ref<TouchableComponent> StorePage::addBackButton(Handler release) {
  auto back =
      addComp(make<SecondaryScreenBackButton>(false), {{NAME, "back"}, {RELEASE, std::move(release)}});
  back->scale(88 / back->height());
  back->pos(12, HudLayout::BAR_HEIGHT + 14);
  return back;
}

// Clears the button's keys, so that the back key does not call `release`.
void StorePage::addArrowToDeals(Handler release) { addBackButton(std::move(release))->assignKeys({}); }

void StorePage::toDeals() { Screens::ME->SHOP.trigger(nullptr, {"FEATURE"}); }

// --- amounts

void PackAmounts::set(const StatsMoney& money) {
  removeChildren(0, -1, true);
  if (!money.cashAndCoins()) {
    // A single line may take more than half the height, but a narrow box limits it: 200 by 100
    // gives min(100, 58) = 58, with 21 above it.
    int height = std::min(height_, width_ / 4 + 8);
    return addLine(money.hasCash(), money.hasCash() ? money.cash : money.coins, (height_ - height) / 2,
                   height);
  }
  addLine(false, money.coins, 0, height_ / 2);
  addLine(true, money.cash, height_ / 2, height_ / 2);
}

void PackAmounts::addLine(bool cash, int amount, int top, int height) {
  int icon = icons_ ? std::min(height - 4, 52) : 0;
  auto text = addText(width_ - icon, height, TextUtils::formatNumber(amount), Fonts::BOOGALOO,
                      Lettering::line(height * 0.78, {cash ? 0x1D6E2Eu : 0xC2181Bu, 0}),
                      {{NAME, cash ? "cash" : "coins"}, {X, icon}, {Y, top}});
  if (!icons_) return;
  // Moves the icon up to the centred text, with a gap of 6. In a width of 200 with an icon of 52
  // and a text of 80, it starts at (148 - 80) / 2 - 6 = 28. A text that fills its box gives 0.
  double slack = std::max(0.0, (width_ - icon - text->textBounds().width) / 2 - 6);
  placeIcon(*addImage(cash ? "cashinhud_sk" : "fichahud_sk"), icon, slack + icon / 2.0, top + height / 2.0);
}

AnalEvent storeEvent(AnalEvent event) {
  return event.withStrProp("store_origin")
      .withStrParam("primary", navigator()->primary() ? navigator()->primary()->id : "")
      .withIntParam("coins", MainStats::ME->coins())
      .withIntParam("cash", MainStats::ME->cash());
}

void placeIcon(DisplayObject& icon, double size, double x, double y) {
  // Measures the picture at scale 1, so an earlier scale has no effect. The longer side then gets
  // `size`: 80 by 40 with size 40 becomes 40 by 20.
  icon.scale(1);
  icon.scale(size / std::max(icon.width(), icon.height()));
  icon.x(x - icon.width() / 2);
  icon.y(y - icon.height() / 2);
}

}  // namespace varlo
