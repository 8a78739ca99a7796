/*
 * Builds the store's first page and fits it to its content. Drawing makes a transparent ground,
 * the column of cards and the help link; align() then places them, and runs again on each RESIZED
 * of the column.
 */
#include "varlo/hud/store/screen/home_purchase.h"

#include "varlo/hud/base/hud_layout.h"
#include "varlo/hud/store/tiles/store_help.h"

namespace varlo {

void HomePurchase::draww() {
  ground_ = addQuad(HudLayout::width(), height_, 0, {{ALPHA, 0}});
  featureCards_ = addComp(DealCardsMaker::ME->createCards());
  featureCards_->RESIZED.listen({this, &HomePurchase::align});
  help_ = addComp<HelpPurchaseBtn>({{X, (HudLayout::width() - HelpPurchaseBtn::LINK_WIDTH) / 2}},
                                   {{VISIBLE, HelpPurchaseBtn::available()}});
  align();
}

void HomePurchase::align() {
  constexpr int TOP = 90, GAP = 30, MARGIN = 16;
  Point size = featureCards_->columnSize();
  // An empty column reports width 0, so the scale stays 1 and nothing is divided by zero.
  double scale = size.x > 0 ? std::min(1.0, (HudLayout::width() - 2 * MARGIN) / size.x) : 1;
  setDynamics(featureCards_,
              {{SCALE, scale}, {X, std::floor((HudLayout::width() - size.x * scale) / 2)}, {Y, TOP}});
  help_->y(std::floor(TOP + size.y * scale + GAP));
  ground_->height(std::max<double>(height_, help_->y() + HelpPurchaseBtn::LINK_HEIGHT + 2 * GAP));
  y(std::max(y(), height_ - ground_->height()));  // a card that goes must not leave a gap at the end
}

}  // namespace varlo
