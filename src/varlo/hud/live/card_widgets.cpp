/*
 * Draws the small parts that the live cards share: amounts of money, progress bars, game names,
 * product pictures, green buttons and the sliding schedule. A card creates a part and places it by
 * its origin. The part assembles its children in draww, or, for a button, in one look per state.
 * BgGreenButton and the rows of SchedulePanel both show their amounts through MoneyLine.
 * CardBar::fill and SchedulePanel::update change children that draww creates, so they need a
 * component that has been drawn.
 */
#include "varlo/hud/live/card_widgets.h"

#include <algorithm>

#include "domain/store/products.h"
#include "domain/texts/dictio.h"
#include "platform/data/unicode.h"
#include "qorbin/text/text_utils.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/icon_names.h"
#include "varlo/components/mission_helper.h"
#include "varlo/components/plate_button.h"
#include "varlo/components/sinking_plate.h"
#include "varlo/games/levels.h"
#include "varlo/hud/live/feature_card.h"
#include "varlo/sounds/touch_sounds.h"

namespace varlo {

// --- money

StatsMoney MoneyLine::cashFirst(const StatsMoney& money) {
  return money.hasCash() ? StatsMoney::makeCash(money.cash) : money;
}

void MoneyLine::draww() {
  bool cash = money_.cashOnly();
  auto icon = addImage(cash ? "cashins175_sk" : "ficha161_sk");
  icon->scale(size_ * 1.12 / icon->height());
  auto words = TextUtils::formatNumber(cash ? money_.cash : money_.coins);
  // Estimates the width of the text as 0.62 of the letter size per character, plus a margin. Size
  // 42 with five characters gives 130.2 + 12.6 + 8, cut to 150. The same value then centres icon
  // and amount as one block.
  int box = static_cast<int>(size_ * 0.62 * static_cast<double>(words.size()) + size_ * 0.3 + 8);
  auto amount =
      addText(box, static_cast<int>(size_ * 1.5), words, Fonts::BOOGALOO, Lettering::line(size_, ink_));
  double left = -(icon->width() + box) / 2;
  setDynamics(icon, {{X, left}, {Y, -icon->height() / 2}});
  setDynamics(amount, {{X, left + icon->width()}, {Y, -size_ * 0.77}});
}

Ref<Component> productPicture(const VarloProduct& product, double height) {
  auto holder = Component::createComp();
  auto heap =
      holder->addImage(VarloIconNames::getPromoIconName(product.motionEquivalentCategory(), product.item));
  // Scales the longer side to `height`, so that a wide picture does not outgrow its place: 200 x
  // 100 at height 80 gets the scale 0.4 and becomes 80 x 40. The scale sits on the inner picture,
  // which leaves the holder's own scale to the caller.
  apply(*heap, {{SCALE, height / std::max(heap->width(), heap->height())}, {CENTER_PIVOTS, true}});
  return holder;
}

std::string priceOf(const Product& product) { return product.myPrice ? product.myPrice->label() : ""; }

// --- progress

void CardBar::draww() {
  addComp(RoundQuad::drawRoundQuad(width_, height_, 10, 0x142250));
  // Drawn at full width, 3 inside the frame on each side; fill() only clips it and does not
  // squeeze its round left end.
  fill_ = addComp(RoundQuad::drawRoundQuad(width_ - 6, height_ - 6, 10, 0x4CC43F), {{X, 3}, {Y, 3}});
  fill(fraction_);
  if (words_.empty()) return;
  addText(width_, height_ + 8, words_, Fonts::BOOGALOO, Lettering::line(height_ * 0.76, Lettering::OUTLINED),
          {{Y, -5}});
}

// Clamps the fraction to 0..1. In a bar 200 wide, 0.25 shows 48.5 of the inner 194. A strip
// narrower than 1 is hidden. The value is not kept in `fraction_`, which only supplies the first
// filling.
void CardBar::fill(double fraction) {
  double filled = (width_ - 6) * std::clamp(fraction, 0.0, 1.0);
  setDynamics(fill_, {{VISIBLE, filled >= 1}, {CLIP_RECT, Rectangle{0, 0, filled, 1.0 * height_}}});
}

// --- names

Ref<Component> gameLettering(const std::string& category, int width, int height) {
  auto holder = Component::createComp();
  auto game = MissionHelper::ME->getGame(category);
  auto picture = VarloIconNames::getSmallGameIconName(category);
  // A game that is not playable gets the text too, even if it has a picture.
  if (game && picture && GameLevelsController::playable(*game)) {
    auto image = holder->addImage(*picture);
    // The smaller ratio makes the picture fit both ways: 300 x 60 in a box of 150 x 42 takes 0.5,
    // not 0.7, and becomes 150 x 30.
    apply(*image,
          {{SCALE, std::min(width / image->width(), height / image->height())}, {CENTER_PIVOTS, true}});
  } else {
    holder->addText(width, height, describedRoomName(category), Fonts::BOOGALOO,
                    Lettering::line(height * 0.7, Lettering::OUTLINED), Lettering::around(0, 0));
  }
  return holder;
}

std::string describedRoomName(const std::string& gameId) {
  // Ids match in any letter case, and getTaskName also receives the lower-case form.
  auto id = lowerCase(gameId);
  if (id == "tolvani") return Dictio::upper("Tolv") + " " + Dictio::upper("TolvaniDiver");
  if (id == "velto") return Dictio::upper("Velto") + " " + Dictio::upper("VeltoPro");
  if (id == "dessik") return Dictio::upper("dessik");
  if (id == "cortuna") return Dictio::upper("Corval");
  return MissionHelper::ME->getTaskName(id);
}

// --- buttons

Ref<Component> BgGreenButton::defaultComp() {
  return createLook(PlateButton::plate(width_, height_, PlateStyle::GREEN), 0);
}
Ref<Component> BgGreenButton::pressedComp() {
  return createLook(PlateButton::plate(width_, height_, PlateStyle::GREEN, PlateButton::Look::DOWN), 4);
}
Ref<Component> BgGreenButton::disabledComp() {
  return createLook(PlateButton::plate(width_, height_, PlateStyle::GREEN, PlateButton::Look::OFF), 0);
}

// Builds the content of one button state on its plate. `sunk` moves amounts and words down
// together, by 4 in the pressed look, so that they follow the plate.
Ref<Component> BgGreenButton::createLook(const Ref<MorveskImage>& plate, int sunk) const {
  constexpr int WORDS = 50, RIM = 12;
  auto look = createState(plate);
  double room = height_ - WORDS - RIM - 6, middle = width_ / 2.0, top = 10 + sunk;
  // A MoneyLine draws one currency, so an amount with both needs two lines in a smaller size. In a
  // button 150 high, `room` is 82: unpressed, the coins are placed at 32.14 and the cash at 71.5,
  // but a single amount at 55.1.
  if (money_.cashAndCoins()) {
    look->addComp(make<MoneyLine>(StatsMoney::makeCoins(money_.coins), 31),
                  {{X, middle}, {Y, top + room * 0.27}});
    look->addComp(make<MoneyLine>(StatsMoney::makeCash(money_.cash), 31),
                  {{X, middle}, {Y, top + room * 0.75}});
  } else {
    look->addComp(make<MoneyLine>(money_, 42), {{X, middle}, {Y, top + room * 0.55}});
  }
  look->addText(width_ - 30, WORDS, words_, Fonts::BOOGALOO, Lettering::line(32, {0xFFEEAC, 0x19232A}),
                {{X, 15}, {Y, height_ - WORDS - RIM + sunk}});
  return look;
}

void BgGreenButton::pressHandler(const Touch* touch) {
  TouchSounds::click();
  ButtonComponent::pressHandler(touch);
}

// The product must have its money set. `bought` picks the words once, so a purchase needs a new
// button.
SpinPurchaseButton::SpinPurchaseButton(const Product& product, bool bought)
    : BgGreenButton(*product.money, bought ? Dictio::upper("bought") : priceOf(product), BUTTON_WIDTH,
                    BUTTON_HEIGHT) {}

// --- the schedule

void SchedulePanel::draww() {
  constexpr int WIDE = FeatureCard::CARD_WIDTH, HIGH = FeatureCard::CARD_HEIGHT;
  // This tab is added before the cover, which therefore lies above it when open. The cover waits
  // one card width to the left, and the clipping below hides whatever is outside the card while it
  // slides.
  addTab(*this, "feature_tourney_mais");
  auto cover = addComp<TouchableComponent>({{X, -WIDE}, {VISIBLE, false}, {ENABLED, true}});
  panel_ = cover;
  panel_->addImage("feature_schedule_bg");
  panel_->addText(620, 52, Dictio::upper(titleKey_), Fonts::BOOGALOO,
                  Lettering::line(34, {0xFFDD66, 0x19232A}), {{X, 40}, {Y, 14}});
  rows_ = panel_->addComp({{X, 24}, {Y, 70}});
  addTab(*panel_, "feature_tourney_x");
  apply(*this, {{CLIP_RECT, Rectangle{0, 0, WIDE, HIGH}}});
}

void SchedulePanel::addTab(Component& holder, const char* picture) {
  auto tab = holder.addComp<TouchableComponent>({{X, FeatureCard::CARD_WIDTH - TAB_WIDTH}, {ENABLED, true}});
  // Lets the whole strip at the right edge take the tap, not just the picture.
  tab->addQuad(TAB_WIDTH, FeatureCard::CARD_HEIGHT, 0, {{ALPHA, 0}});
  auto sign = tab->addImage(picture, Lettering::around(34, FeatureCard::CARD_HEIGHT / 2));
  sinkUnderFinger(*tab, *sign, 3);
  // Serves both tabs: at x = 0 the panel is open and a tap closes it, while at any other x, even
  // in the middle of a slide, a tap opens it.
  tab->CLICK.listen({this, [this] {
                       TouchSounds::swish();
                       slide(panel_->x() != 0);
                     }});
}

void SchedulePanel::slide(bool open) {
  constexpr double STAYS = 6;
  // The panel must be visible before it moves in, and may be hidden only after the 0.3 seconds of
  // moving out. Opening also plans the closing, 6 seconds later.
  std::vector<Step> steps{{0.0, panel_, {{VISIBLE, true}}},
                          {0.0, 0.3, panel_, {{X, open ? 0 : -FeatureCard::CARD_WIDTH}}, "easeOutCirc"}};
  steps.push_back(open ? Step{STAYS, {this, [this] { slide(false); }}}
                       : Step{0.3, panel_, {{VISIBLE, false}}});
  playSteps(std::move(steps));
}

void SchedulePanel::update(const std::vector<NextListItems>& rows) {
  rows_->removeChildren(0, -1, true);
  for (std::size_t i = 0; i < std::min(rows.size(), ROWS); ++i) {
    // Fills the left column before the right one, four rows each: row 5 lands at x 334, y 53.
    // Entries beyond ROWS are left out.
    auto row = rows_->addComp()->pos(static_cast<int>(i / 4) * 334, static_cast<int>(i % 4) * 53);
    row->addImage("feature_list_band");
    row->addText(192, 46, rows[i].label, Fonts::MAIN, Lettering::line(28), {{X, 8}, {H_ALIGN, "left"}});
    row->addComp(make<MoneyLine>(rows[i].money, 23, Lettering::WHITE), {{X, 268}, {Y, 24}});
  }
}

}  // namespace varlo
