/*
 * Draws a bar of payout fields and keeps its amounts, lights and VIP parts up to date. `draww`
 * builds all the children once, and the other methods only change their text, visibility or
 * position, except for the VIP pictures, which are rebuilt. Payouts come from the paytable of the
 * coming round, the jackpot from its session and the layout from the active bonus. The jackpot
 * amount and its percentage share one place, so only one of them is meant to be visible.
 */
#include "varlo/zavi/screen/prizes/jackpot_panel.h"

#include "domain/context/game_services.h"
#include "domain/varlo_statics.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/features/bingo/jackpots.h"
#include "varlo/games/games.h"
#include "varlo/navigation/screens.h"
#include "varlo/zavi/session/bonus_session.h"
#include "varlo/zavi/session/jackpot.h"
#include "varlo/zavi/session/zavi_engine.h"

namespace varlo::zavi {

namespace {

// The fields start at 0, 156 and 312 and the VIP field at 468, so the strip is 3 * 156 + 168 = 636
// wide without the box.
constexpr int BAR_FIELD = 156;  ///< width of a field
constexpr int BAR_VIP = 168;
constexpr int BAR_BOX = 120;

Ref<MorveskTextField> addAmount(Component& to, int x, int width) {
  return to.addText(
      width, 40, "0", Fonts::OPENSANS_EXTRA_BOLD,
      {{FONT_SIZE, 24}, {COLOR, 0xFFFFFF}, {RESIZE_OFFSET, true}, {X, x}, {Y, 2}, {TOUCHABLE, false}});
}

}  // namespace

void JackpotPanel::draww() {
  strip_ = addComp();
  strip_->addImage("barrasuperior");
  // the field with the payout of the box pattern, at the left end of the panel
  box_ = strip_->addComp({{X, 1 - BAR_BOX}});
  box_->addImage("barraquadrado");
  boxAmount_ = addAmount(*box_, 46, 68);
  // This lies in the second field, the one for the double line. It is added before the loop so
  // that the light and the amount are drawn over it.
  doubled_ = strip_->addImage("barradobro", {{X, BAR_FIELD}, {VISIBLE, false}});
  for (int x = 0; auto [field, name] : {std::pair{&line_, "1L"}, {&doubleLine_, "2L"}, {&full_, "bingo"}}) {
    field->light =
        strip_->addImage(std::string("barrasuperior_") + name + "_light", {{X, x}, {VISIBLE, false}});
    field->amount = addAmount(*strip_, x + 46, 102);
    x += BAR_FIELD;
  }

  auto vip = strip_->addComp<TouchableComponent>(
      {{X, 3 * BAR_FIELD}, {ENABLED, true}, {RELEASE, {this, &JackpotPanel::onVip}}});
  // This empty layer is added before the amounts, so the picture that `updateVip` puts into it
  // later stays behind them.
  vipField_ = vip->addComp();
  jackpot_ = addAmount(*vip, 50, 106);
  percentage_ = addAmount(*vip, 50, 106);
  hide(percentage_);
  // The tag does not take touches, so a tap on it can still reach the VIP field below.
  vipTag_ = strip_->addComp({{X, 3 * BAR_FIELD + 60}, {Y, 34}, {TOUCHABLE, false}});
  updateVip();
  VarloEvents::ME->UPDATE_VIP_STATUS.listen({this, [this] {
                                               // while the room closes, its pictures are gone already
                                               if (ZaviEngine::ME->newRound) updateVip();
                                             }});

  updateBonus();
}

void JackpotPanel::updateVip() {
  int stars = GameServices::ME->vipStars();
  // Both layers are emptied before the early return, so a player without stars gets the plain
  // picture and no tag.
  vipField_->removeChildren(0, -1, true);
  vipTag_->removeChildren(0, -1, true);
  vipField_->addImage(stars > 0 ? "barravipon" : "barravipoff");
  if (stars < 1) return;
  vipTag_->addImage("tarja_jack_vip" + std::to_string(stars));
  vipTag_->addText(42, 26, "+" + std::to_string(JackpotMarkupController::ME->myPercentageMarkup()) + "%",
                   Fonts::PTSANS_BOLD_CHAT_22, Lettering::line(22), Lettering::around(76, 13));
}

void JackpotPanel::update() {
  const auto& coming = ZaviEngine::ME->newRound;
  // Without a coming round there is no paytable, and the amounts shown last stay.
  if (!coming) return;
  auto pays = [table = coming->paytable()](const PatternGroup& group) {
    return TextUtils::formatNumber(table.payout(group));
  };
  line_.amount->text(pays(PatternGroup::LINE));
  doubleLine_.amount->text(pays(PatternGroup::DOUBLE_LINE));
  full_.amount->text(pays(PatternGroup::FULL));
  boxAmount_->text(pays(PatternGroup::BOX));
  jackpot_->text(TextUtils::formatNumber(ZaviJackpotSession::ME->jackpot().cashValue()));
}

void JackpotPanel::updateBonus() {
  bool box = BonusSession::ME->is(BoxPatternBonus), doubled = BonusSession::ME->is(DoublePayoutBonus);
  box_->visible(box);
  // The box field begins at 1 - 120 = -119 inside the strip, so moving the strip by 119 puts the
  // box at the panel's left edge.
  strip_->x(box ? BAR_BOX - 1 : 0);
  doubled_->visible(doubled);
  doubleLine_.amount->color(doubled ? 0xFEEE35 : 0xFFFFFF);
  // Without the box, x is (768 - 636) / 2 = 66. With it, x is (768 - 119 - 636) / 2 = 6.5, rounded
  // down to 6. The strip has to be moved first, because its position is used here.
  x(std::floor((768 - strip_->x() - 3 * BAR_FIELD - BAR_VIP) / 2));
}

void JackpotPanel::updateBarBackColorAndValues(int unitaryStake) {
  const auto& jackpot = ZaviJackpotSession::ME->jackpot();
  jackpot_->text(TextUtils::formatNumber(jackpot.cashValue()));
  percentage_->text(std::to_string(jackpot.percentage()) + "%");
  // The text's colours for the stakes 1, 2 and 3. At a higher stake, the text keeps its last colour.
  constexpr std::uint32_t colors[] = {0xFFCC41, 0xE3732B, 0xE32B3F};
  // Stake 2 takes `colors[1]`. The check also keeps the index within the array for stakes below 1.
  if (unitaryStake >= 1 && unitaryStake <= 3) percentage_->color(colors[unitaryStake - 1]);

  hide(jackpot_);
  // Alpha is set again because an earlier call may have been interrupted in the middle of the fade
  // below.
  setDynamics(percentage_, {{VISIBLE, true}, {ALPHA, 1}});
  playSteps({
      {1.5, 1.8, percentage_, {{ALPHA, 0}}},
      {1.8, percentage_, {{VISIBLE, false}, {ALPHA, 1}}},
      {1.8, jackpot_, {{VISIBLE, true}}},
  });
}

void JackpotPanel::highLightCard(const Pattern& pattern) {
  // The box has no light, so a box pattern turns all three lights off.
  line_.light->visible(pattern.group == PatternGroup::LINE);
  doubleLine_.light->visible(pattern.group == PatternGroup::DOUBLE_LINE);
  full_.light->visible(pattern.group == PatternGroup::FULL);
}

void JackpotPanel::stopHighlight() { hide(line_.light, doubleLine_.light, full_.light); }

void JackpotPanel::onVip() {
  // A tap has no effect while the jackpot reports no valid update.
  if (!ZaviJackpotSession::ME->jackpot().validUpdate()) return;
  ZaviJackpotSession::ME->request();
  Screens::ME->JACKPOT_INFO.trigger(nullptr, {&*ZaviVBB::ME});
}

void JackpotPanel::dispose() {
  TouchableComponent::dispose();
  // `ME` is cleared only by the panel it points to, so disposing an old panel does not detach a
  // newer one.
  if (ME.get() == this) ME = nullptr;
}

}  // namespace varlo::zavi
