/*
 * Shows the active power-up's icon, name and remaining share, and opens a tooltip on a tap.
 * updateBonus stores the session's bonus in bonus_, which writeName and the tooltip read later.
 * The label serves two purposes: updateRemainingRounds puts a number in it for a moment, and
 * writeName brings back the name. stakeColor_ is shared by the main bar and that number.
 */
#include "varlo/zavi/board/power_up_panel.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/texts/dictio.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/zavi/board/icon_power_up.h"
#include "varlo/zavi/common/tooltip.h"
#include "varlo/zavi/session/bonus_session.h"
#include "view/text/dynamic_text.h"
#include "view/touchable_component.h"

namespace varlo::zavi {

void PowerUpPanel::draww() {
  auto box = addComp<TouchableComponent>({{ENABLED, true}, {RELEASE, {this, &PowerUpPanel::toggleTooltip}}});
  const Props SLOT{{X, 93}, {Y, 59}};
  box->addQuad(92, 15, 0x112232, SLOT);
  mainFill = box->addQuad(92, 15, 0xFFCC41, SLOT);
  extraFill = box->addQuad(92, 15, 0x568006, SLOT, {{VISIBLE, false}});
  box->addImage("contpowerup");
  label = box->addText(93, 51, "", FontResolver::resolveFontName(Fonts::SOURCESANS_BLACK),
                       {{FONT_SIZE, 20}, {LEADING, -5}, {X, 93}, {Y, 8}});
  iconContainer = addComp({{X, 49}, {Y, 44}});
  tooltip = addComp<Tooltip>({{VISIBLE, false}, {RELEASE, {this, &PowerUpPanel::hideTooltip}}});
  tooltip->y(-tooltip->height() - 5);
}

Point PowerUpPanel::iconSlot() const { return iconContainer->localToGlobal({}); }

// --- what it shows

void PowerUpPanel::updateBonus() {
  bonus_ = BonusSession::ME->bonus();
  // Without a bonus the panel keeps what it shows.
  if (!bonus_) return;
  iconContainer->removeChildren(0, -1, true);
  iconContainer->addImage(IconPowerUp::getSign(*bonus_), {{CENTER_PIVOTS, true}, {SCALE, ICON_SIZE}});
  double share = double(BonusSession::ME->remainingRounds()) / BonusSession::ME->rollingRounds();
  // With 15 rounds left of 10 rolled, share is 1.5: the main bar is full and the extra bar half
  // full.
  fill(std::clamp(share, 0.0, 1.0), std::clamp(share - 1, 0.0, 1.0));
  // Stops the steps of updateRemainingRounds, which may have left the label half faded; hence the
  // alpha below.
  stopSteps();
  writeName();
  label->alpha(1);
}

void PowerUpPanel::fill(double main, double extra) {
  juggler->removeTweens(mainFill, extraFill);
  extraFill->visible(extra > 0);
  if (MorveskContext::ME->mobile()) {
    mainFill->scaleX(main);
    extraFill->scaleX(extra);
  } else {
    juggler->tween(mainFill, 1, {{SCALE_X, main}, {DELAY, 0.65}});
    // The main bar needs 0.65 + 1 = 1.65 seconds, so the extra bar starts when it is done.
    juggler->tween(extraFill, 1, {{SCALE_X, extra}, {DELAY, 1.65}});
  }
}

void PowerUpPanel::updateBarBackColor(int unitaryStake) {
  static constexpr std::uint32_t COLORS[] = {0xFFCC41, 0xE3732B, 0xE32B3F};
  // Other stakes keep the last colour.
  if (unitaryStake >= 1 && unitaryStake <= 3) stakeColor_ = COLORS[unitaryStake - 1];
  mainFill->color(stakeColor_);
}

void PowerUpPanel::updateRemainingRounds() {
  setDynamics(label, {{TEXT, TextUtils::formatNumber(BonusSession::ME->remainingRoundsForStake())},
                      {AUTO_SCALE, false},
                      {FONT_SIZE, 46},
                      {COLOR, stakeColor_},
                      {ALPHA, 1}});
  // The text changes at 1.8, while the label is invisible.
  playSteps({
      {1.5, 1.8, label, {{ALPHA, 0}}},
      {1.8, {this, &PowerUpPanel::writeName}},
      {1.8, 2.1, label, {{ALPHA, 1}}},
  });
}

void PowerUpPanel::writeName() {
  setDynamics(label, {{TEXT, bonus_ ? Dictio::upper(bonus_->bonusName) : ""},
                      {FONT_SIZE, 20},
                      {AUTO_SCALE, true},
                      {COLOR, 0xA6CDD3}});
}

// --- the tooltip

void PowerUpPanel::toggleTooltip() {
  if (!bonus_) return;
  if (tooltip->visible()) return hideTooltip();
  std::string name(bonus_->bonusName);
  tooltip->title(Dictio::upper(name));
  tooltip->desc(Dictio::string(name + "Desc"));
  show(tooltip);
  delayCall("tooltip", juggler->delayCall({this, &PowerUpPanel::hideTooltip}, 5));
}

void PowerUpPanel::hideTooltip() {
  // A leftover call would close a tooltip that was opened again within the five seconds.
  destroyCall("tooltip");
  hide(tooltip);
}

}  // namespace varlo::zavi
