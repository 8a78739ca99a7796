/*
 * Builds the daily bonus bar from the values that `DailyBonus3::ME` has while `draww` runs. The
 * blue fill is added before the green one, which therefore covers it, and the money comes on top
 * of both. Both fills measure against AREA_FULL, so that time and percentages share one scale.
 * Amounts go through `BonusCheck`, which places them, to `MoneyRow`, which makes them fit.
 */
#include "varlo/hud/rewards/daily/time_bar.h"

#include "domain/texts/dictio.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/features/rewards/daily_bonus.h"

namespace varlo {

void DailyBonusTimeBar::draww() {
  const auto& bonus = *DailyBonus3::ME;
  const Props atTrack{{X, AREA_FULL.x}, {Y, AREA_FULL.y}};

  addImage("daily_bar3", atTrack, {{Key::WIDTH, AREA_FULL.width}});
  addComp<BlueBar>(atTrack,
                   {{NAME, "passed"}, {CLIP_RECT, Rectangle{0, 0, AREA_FULL.width, AREA_FULL.height}}})
      ->updateBar(bonus.elapsedMinutes, bonus.percentToCollect == 0, partial_);
  addComp<GreenBar>(atTrack, {{NAME, "earned"}})
      ->updateBar(bonus.percentCollected, bonus.percentToCollect, partial_);
  addImage("daily_bg3", {{NAME, "daily_bg3"}, {Y, 50}});
  if (!partial_) {
    addComp(make<BonusCheck>(bonus.getTodayMoney(), false, AREA_FULL));
    return;
  }

  // Each part ends where its share of the track ends: 25% of 654 is 163.5, and AREA_1 is 164 wide.
  // Keep the percentages rising, because `before` hands each one to the next part as its lower
  // limit.
  const struct {
    Rectangle area;
    int percent;
    const char* hours;
  } PARTS[] = {{AREA_1, 25, "6h"}, {AREA_2, 50, "12h"}, {AREA_3, 100, "24h"}};
  int before = 0;
  for (const auto& [area, percent, hours] : PARTS) {
    const double end = area.x + area.width;
    addComp(make<BonusCheck>(bonus.moneyBetween(before, percent), bonus.percentCollected >= percent, area));
    addText(70, 40, Dictio::string(hours), Fonts::PTSANS_BOLD, Lettering::line(26, Lettering::CREAM),
            {{X, end - (percent < 100 ? 35 : 60)}, {Y, 12}});
    if (percent < 100) addImage("daily_bar4", {{X, end - 9}, {Y, 50}});
    before = percent;
  }
}

// --- the fills

void BlueBar::draww() {
  bar_ = addImage("daily_bar2");
  edge_ = addComp({{Y, bar_->height() / 2}});
  particle_ = make<CommonParticle>("DBChargingParticle", edge_.get());
}

void BlueBar::updateBar(double minutes, bool showParticle, bool hasParcialFlag) {
  constexpr double DAY = 24 * 60;
  // Half a day is 720 minutes and gives 327 of 654. The clamp keeps the fill on the track for
  // times outside the day.
  const int length =
      static_cast<int>(DailyBonusTimeBar::AREA_FULL.width * std::clamp(minutes / DAY, 0.0, 1.0));
  bar_->width(length);
  edge_->x(length - 6);
  // With three amounts, the blue edge has particles only while nothing can be collected. With one
  // amount it has them all the time.
  if (showParticle || !hasParcialFlag) {
    particle_->start();
  } else {
    particle_->stop();
  }
}

void GreenBar::draww() {
  bar_ = addImage("daily_bar1", {{VISIBLE, false}});
  glitter_ = addComp();
  particle_ = make<CommonParticle>("DBCollectParticle", glitter_.get());
}

void GreenBar::updateBar(int collected, int toCollect, bool hasParcialFlag) {
  // Takes the larger value, not the sum: 25 collected and 50 to collect fill 50%. With one amount,
  // the green part stays empty until `toCollect` is 100.
  const int percent =
      std::clamp(hasParcialFlag || toCollect == 100 ? std::max(collected, toCollect) : 0, 0, 100);
  // Rounded up, while the blue length is rounded down: at 6 hours and 25%, green is 164 long and
  // blue 163.
  const int length = static_cast<int>(std::ceil(DailyBonusTimeBar::AREA_FULL.width * percent / 100));
  bar_->visible(length > 0);
  bar_->width(length);
  particle_->stop();
  if (toCollect <= 0 || length == 0) return;
  glitter_->clipRect({0, 0, static_cast<double>(length), bar_->height()});
  particle_->pos(length / 2, static_cast<int>(bar_->height()));
  particle_->start();
  // The emitter sits in the middle, so it needs half the length to each side: for a bar of 164,
  // that is 82 around x 82.
  if (const auto& system = particle_->particle()) system->values.emitterXVariance = length / 2.0;
}

// --- the money

void BonusCheck::draww() {
  pos(static_cast<int>(area_.x), static_cast<int>(area_.y));
  auto row =
      addComp(make<MoneyRow>(static_cast<int>(area_.width) - 24, static_cast<int>(area_.height)), {{X, 12}});
  row->showMoney(money_);
  if (!collected_) return;
  row->alpha(0.6);
  addImage("daily_check1_sk", {{SCALE, 0.75}}, Lettering::around(area_.width / 2, -22));
}

void MoneyRow::showMoney(const StatsMoney& money) {
  removeChildren(0, -1, true);
  auto row = addComp();
  for (auto [picture, amount] : {std::pair("ficha57_sk", money.coins), {"cashin77_sk", money.cash}}) {
    if (amount == 0) continue;
    const double left = row->numChildren() > 0 ? row->width() + 6 : 0;
    auto icon = row->addImage(picture, {{SCALE, height_ / 80.0}, {X, left}});
    icon->y((height_ - icon->height()) / 2);
    row->addText(width_, height_, TextUtils::formatNumber(amount), Fonts::BOOGALOO,
                 Lettering::line(height_ * 0.72, Lettering::ON_BLUE),
                 {{AUTO_SCALE, false}, {AUTO_SIZE, "horizontal"}, {X, left + icon->width() + 2}});
  }
  // `width()` includes the scale afterwards: a row of 350 in a box of 280 shrinks to 0.8 and
  // starts at x 0. An empty row has no width and does not reach the division.
  if (row->width() > width_) row->scale(width_ / row->width());
  row->x((width_ - row->width()) / 2);
  row->y(height_ * (1 - row->scaleY()) / 2);
}

}  // namespace varlo
