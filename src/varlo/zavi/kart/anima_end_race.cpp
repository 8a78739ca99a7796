#include "varlo/zavi/kart/anima_end_race.h"

#include "domain/texts/dictio.h"
#include "platform/scene/filter.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/zavi/kart/fireworks.h"
#include "view/animation/frame_clip.h"

namespace varlo::zavi {

void AnimaEndRace::draww() {
  int y = 56;
  for (auto& group : bands_) {
    group = addComp({{Y, std::exchange(y, y + 234)}});
    for (int inset : {0, 12, 24}) group->addQuad(968, 190 - 2 * inset, 0x142250, {{ALPHA, 0.3}, {Y, inset}});
  }
  fireworks_ = addComp(make<Fireworks>(Rectangle{40, 88, 688, 480}));
  addWinner();
  title = addText(728, 130, "", Fonts::RUMPELSTILTSKIN, Lettering::line(140), {{X, 20}});
  prizeBox = addComp();
  hide();
}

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
  prizeBox->removeChildren(0, -1, true);
  addAmount(prize.coins, "ficha161_sk", 0xED1F24);
  addAmount(prize.cashin, "cashin106_sk", 0x276415);
  title->y(won ? 88 : 56);
  prizeBox->y(won ? 544 : 160);  // clear of the kart

  for (const auto& group : bands_) group->visible(won);
  winner->visible(won);
  title->visible(!won);
  prizeBox->visible(!won);
  show();
  if (won) celebrate(color);
}

/// A row of three stacked pieces and the amount, in the middle of the screen and below the rows before it.
void AnimaEndRace::addAmount(int amount, const char* picture, std::uint32_t glow) {
  if (amount == 0) return;
  auto row = prizeBox->addComp({{Y, prizeBox->numChildren() * 124}});
  for (int i = 0; i < 3; ++i) {
    row->addImage(picture, {{SMOOTHING, "trilinear"}, {CENTER_PIVOTS, true}, {SCALE, 0.75}},
                  {{X, 60 + 16 * i}, {Y, 84 - 8 * i}});
  }
  auto text = row->addText(300, 150, amount, Fonts::OPENSANS_EXTRA_BOLD,
                           Lettering::line(100, {0xFFFFFF, glow}), {{H_ALIGN, "left"}, {X, 168}});
  row->x(int(768 - text->x() - text->textBounds().width) / 2);
}

void AnimaEndRace::celebrate(const KartColor& color) {
  driverPaint_->filter(color.driver.filter());
  legsPaint_->filter(color.driver.filter());
  kartPaint_->filter(color.large.filter());
  play(driver_, driverPaint_);
  fireworks_->start();

  auto& [top, middle, bottom] = bands_;
  top->x(-968);
  middle->x(768);
  bottom->x(-968);
  playSteps({
      {0.0, 0.3, top, {{X, -100}}},
      {0.0, 0.3, middle, {{X, -100}}},
      {0.1, 0.4, bottom, {{X, -100}}},
      {0.4, title, {{VISIBLE, true}}},
      {0.4, prizeBox, {{VISIBLE, true}}},
  });
}

void AnimaEndRace::deactivate() {
  stopSteps();
  stop(driver_, driverPaint_);
  fireworks_->clear();
  hide();
}

}  // namespace varlo::zavi
