/*
 * Shows how the race ended, with the amounts won. `draww` builds the parts once and hides them,
 * and `activate` fills them anew for each race. After a loss the title and the amounts appear at
 * once. After a win `celebrate` colours the driver and the kart, slides two bands in from the
 * sides and then reveals the texts. `deactivate` must follow, since the clips and the fireworks
 * run on until then.
 */
#include "varlo/zavi/kart/anima_end_race.h"

#include "domain/texts/dictio.h"
#include "platform/scene/filter.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/zavi/kart/fireworks.h"
#include "view/animation/frame_clip.h"

namespace varlo::zavi {

namespace {

// Height of a band with one row, and the extra height for each further row.
constexpr int BAND = 190, ROW = 124;

/// Paints the background of the title or of the prizes: a band in night blue with golden edges, like the
/// panels of the room.
void paintBand(Component& band, int height) {
  // The height depends on the number of prizes, so the old quads must go before new ones are
  // painted.
  band.removeChildren(0, -1, true);
  // Each quad covers the middle of the one before. At a height of 190 they are 190, 184 and 176
  // high, which leaves edges of 3 and 4 at the top and the bottom.
  for (auto [inset, color] : {std::pair{0, 0xE6A031}, {3, 0xFFE9A8}, {7, 0x203672}})
    band.addQuad(968, height - 2 * inset, color, {{Y, inset}});
}

}  // namespace

void AnimaEndRace::draww() {
  titleBand_ = addComp({{Y, 56}});
  prizeBand_ = addComp({{Y, 524}});
  paintBand(*titleBand_, BAND);
  fireworks_ = addComp(make<Fireworks>(Rectangle{40, 88, 688, 480}));
  addWinner();
  title = addText(728, 130, "", Fonts::RUMPELSTILTSKIN, Lettering::line(140), {{X, 20}});
  prizeBox = addComp();
  hide();
}

// Stacks the figure from pictures, each followed by a paint layer with the same props. Only the
// paint layers get a colour filter, and both driver clips run at 20 frames a second so that the
// paint stays on the body.
void AnimaEndRace::addWinner() {
  const Props SMOOTH{{SMOOTHING, "bilinear"}};
  const Props LEGS{{SCALE, 0.7}, {X, 126}, {Y, 84}}, BODY{{SCALE, 0.8}, {X, 68}, {Y, -100}};
  const Props KART{{SCALE_X, -0.8}, {SCALE_Y, 0.8}, {X, 336}};
  winner = addComp({{X, 216}, {Y, 300}});
  driver_ = winner->addMovie("ganhador_up", SMOOTH, BODY, {{FPS, 20}});
  driverPaint_ = winner->addMovie("up_ganhador_color", SMOOTH, BODY, {{FPS, 20}});
  winner->addImage("ganhador_lower_body", SMOOTH, LEGS);
  legsPaint_ = winner->addImage("ganhador_lower_body_color", SMOOTH, LEGS);
  winner->addImage("select_kart_base", SMOOTH, KART);
  kartPaint_ = winner->addImage("select_kart_color_over", SMOOTH, KART);
}

void AnimaEndRace::activate(const KartColor& color, RacePrize prize, bool won) {
  title->text(Dictio::upper(won ? "congratulations" : "almostThere"));
  title->nativeFilters({Filter::glow(won ? color.glow : 0x000000, 1, 10, 10, 8)});
  // The rows of the last race must go first, because `addAmount` places a row by counting those
  // already there.
  prizeBox->removeChildren(0, -1, true);
  addAmount(prize.coins, "ficha161_sk", 0xED1F24);
  addAmount(prize.cashin, "cashin106_sk", 0x276415);
  title->y(won ? 88 : 56);
  prizeBox->y(won ? 544 : 160);  // leaves room for the kart

  // Needs the rows to be in place: coins and cash together make two rows, so the height is 190 +
  // 124 * (2 - 1) = 314.
  paintBand(*prizeBand_, BAND + ROW * (prizeBox->numChildren() - 1));
  for (const auto& band : {titleBand_, prizeBand_}) band->visible(won);
  winner->visible(won);
  // After a win both texts stay hidden until the steps in `celebrate` show them on the bands.
  title->visible(!won);
  prizeBox->visible(!won);
  show();
  if (won) celebrate(color);
}

/// Adds a row with three stacked coins or banknotes and the amount, below the previous row.
void AnimaEndRace::addAmount(int amount, const char* picture, std::uint32_t glow) {
  // A kind that was not won gets no row, so the other one moves up to the top.
  if (amount == 0) return;
  auto row = prizeBox->addComp({{Y, prizeBox->numChildren() * ROW}});
  for (int i = 0; i < 3; ++i) {
    row->addImage(picture, {{SMOOTHING, "trilinear"}, {CENTER_PIVOTS, true}, {SCALE, 0.75}},
                  {{X, 60 + 16 * i}, {Y, 84 - 8 * i}});
  }
  auto text = row->addText(300, 150, amount, Fonts::OPENSANS_EXTRA_BOLD,
                           Lettering::line(100, {0xFFFFFF, glow}), {{H_ALIGN, "left"}, {X, 168}});
  // Centres pictures and text together in a width of 768. With the text at 168 and 200 wide, the
  // row starts at (768 - 168 - 200) / 2 = 200.
  row->x(int(768 - text->x() - text->textBounds().width) / 2);
}

void AnimaEndRace::celebrate(const KartColor& color) {
  driverPaint_->filter(color.driver.filter());
  legsPaint_->filter(color.driver.filter());
  kartPaint_->filter(color.large.filter());
  play(driver_, driverPaint_);
  fireworks_->start();

  // Puts the bands back outside, one on each side, so that they slide in again at every win. At
  // -100 a band of 968 reaches to 868 and so covers the whole width of 768.
  titleBand_->x(-968);
  prizeBand_->x(768);
  playSteps({
      {0.0, 0.3, titleBand_, {{X, -100}}},
      {0.1, 0.4, prizeBand_, {{X, -100}}},
      {0.4, title, {{VISIBLE, true}}},
      {0.4, prizeBox, {{VISIBLE, true}}},
  });
}

void AnimaEndRace::deactivate() {
  // Steps still waiting would otherwise show the title and the amounts later.
  stopSteps();
  stop(driver_, driverPaint_);
  fireworks_->clear();
  hide();
}

}  // namespace varlo::zavi
