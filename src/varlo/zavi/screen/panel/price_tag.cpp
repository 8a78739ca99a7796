/*
 * Places an icon and a text side by side so that the pair is centred on x = 0. `draww` has to run
 * first, because `update` and `clear` write to the children it creates.
 */
#include "varlo/zavi/screen/panel/price_tag.h"

#include <cmath>

#include "domain/texts/dictio.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"

namespace varlo::zavi {

void PriceTag::draww() {
  icon_ = addImage("ficha57_sk", {{ALPHA, iconAlpha_}});
  amount_ = addText(136, 56, "", Fonts::SOURCESANS_BOLD, Lettering::line(36, ink_),
                    {{H_ALIGN, "left"}, {CENTER_PIVOT_Y, true}});
  clear();
}

void PriceTag::update(const StatsMoney& money) {
  constexpr double ICON_HEIGHT = 36, GAP = 4;
  bool cash = money.cash > 0;
  // Cash wins when both amounts are set; coins count only when there is no cash.
  int amount = cash ? money.cash : money.coins;
  auto* picture = amount <= 0 ? "contfreeball" : cash ? "cashin77_sk" : "ficha57_sk";
  icon_->texture(Picture(picture).texture());
  apply(*icon_, {{SCALE, ICON_HEIGHT / icon_->texture()->height()}, {Y, -ICON_HEIGHT / 2}});
  amount_->fontSize(amount > 0 ? 36 : 32);
  amount_->text(amount > 0 ? TextUtils::formatNumber(amount) : Dictio::upper("free"));

  // With an icon 36 wide and a text that ends at 60, the icon goes to -(36 + 4 + 60) / 2 = -50 and
  // the text to -10, so the pair spans -50 to 50.
  icon_->x(std::round(-(icon_->width() + GAP + amount_->textBounds().right()) / 2));
  amount_->x(icon_->x() + icon_->width() + GAP);
  show();
}

void PriceTag::clear() {
  amount_->text("");
  hide();
}

}  // namespace varlo::zavi
