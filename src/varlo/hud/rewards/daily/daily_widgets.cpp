/*
 * Draws the small pieces of the daily bonus page: the days, the VIP gem, the collect button, the
 * strip and the phrase. The first three build their pictures in `draww`, while the strip and the
 * phrase rebuild theirs with every `setState`. The button must be drawn before it gets its amount,
 * since `draww` creates the row that `valueToCollect` fills.
 */
#include "varlo/hud/rewards/daily/daily_widgets.h"

#include "domain/texts/dictio.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/components/play_keys.h"
#include "varlo/components/sinking_plate.h"
#include "varlo/features/vip/vip_levels.h"
#include "varlo/hud/rewards/daily/time_bar.h"

namespace varlo {

// --- the days

void BonusDayIndicator::draww() {
  const bool today = state_ == STATE_ON;
  const bool open = today || state_ == STATE_TO_COLLECT;
  // The pictures are numbered from 1 in the order of the enum: STATE_ON gives "daily_chips1",
  // STATE_LOCKED_VIP_3 gives "daily_chips5". Moving a state changes its pictures.
  const auto look = std::to_string(state_ + 1);

  if (today) addImage("daily_on", {{X, -70}, {Y, -220}});
  if (money_.hasCash()) addImage("daily_cash" + look, {{X, -50}, {Y, -146}});
  addImage("daily_chips" + look, {{X, -50}, {Y, -106}});
  if (state_ == STATE_COLLECTED) addImage("daily_check1_sk", Lettering::around(0, -46));

  addText(98, 50, TextUtils::formatNumber(money_.coins), Fonts::BOOGALOO,
          Lettering::line(today ? 44 : 34, {today  ? 0xB51415u
                                            : open ? 0x8A0000u
                                                   : 0x7D5A3Cu,
                                            0}),
          {{X, -49}, {Y, 10}});
  if (!money_.hasCash()) return;
  addText(98, 38, "+" + std::to_string(money_.cash), Fonts::BOOGALOO,
          Lettering::line(today ? 34 : 28, {open ? 0x00640Eu : 0x4F6B48u, 0}), {{X, -49}, {Y, 52}});
}

void DailyBonusVipLock::draww() {
  auto gem = addImage(VipLevel::of(vip_).lock, {{CENTER_PIVOTS, true}});
  // Brings the gem to a height of 72, whatever the size of its picture: one that is 144 high gets
  // a scale of 0.5.
  gem->scale(72 / gem->height());
  addText(80, 34, Dictio::upper("vip"), Fonts::PTSANS_BOLD, Lettering::line(25, Lettering::ON_BLUE),
          {{X, -40}, {Y, 30}});
}

// --- the button

void CollectDailyBonusButton::draww() {
  addImage("bt_daily_green1", {{CENTER_PIVOTS, true}});
  // Caption and amount share this parent, so that `removeEffect` can fade both with one alpha.
  words_ = addComp();
  words_->addText(280, 60, Dictio::upper("collect"), Fonts::BOOGALOO,
                  Lettering::line(44, Lettering::ON_GREEN), {{X, -140}, {Y, -55}});
  value_ = words_->addComp(make<MoneyRow>(280, 52), {{X, -140}, {Y, 0}});
  sinkUnderFinger(*this, *words_, 3);
  assignKeys(PLAY_KEYS);
  enable();
}

void CollectDailyBonusButton::valueToCollect(const StatsMoney& money) { value_->showMoney(money); }

void CollectDailyBonusButton::removeEffect() {
  disable();
  words_->alpha(0.5);
  BumpingEffect::ME->unregister(*this);
}

void CollectDailyBonusButton::dispose() {
  if (auto* effect = BumpingEffect::ME.peek()) effect->unregister(*this);
  TouchableComponent::dispose();
}

// --- the words below

void DailyBonusInfoBar::setState(State state, int value, int days) {
  // Indexed by `state`, so the order must be that of the enum.
  constexpr const char* KEYS[] = {"welcomebonusremain", "vipbonuswillexpire", "vipbonusexpired"};
  const bool welcome = state == STATE_WELCOME_BONUS;
  auto text = Dictio::get(KEYS[state], {{"value", value}});
  // `days` counts in this state alone: 1 takes "day", while 0 or 5 takes "day[p]".
  if (state == STATE_VIP_EXPIRING)
    text += " " + std::to_string(days) + " " + Dictio::get(days == 1 ? "day" : "day[p]");

  // Without this, a second call would put its picture and text on top of the first ones.
  removeChildren(0, -1, true);
  addImage(welcome ? "welcome_message" : "expiring_message");
  addText(650, 48, text, Fonts::PTSANS_BOLD, Lettering::line(29, {welcome ? 0x9FDCFAu : 0xFFFFFFu, 0}),
          {{X, 25}, {Y, 3}});
}

void Phrase::setState(State state) {
  constexpr struct {
    const char *picture, *text, *link;
    bool shines;
  } LOOKS[] = {{"amethyst_bonus", "bonusPhraseVip", "seeMore", true},
               {"othervip_bonus", "vipincrease", "goToVip", true},
               {"expiring_bonus", "starstipinfo", "goToVip", false}};
  // Four states share three looks. STATE_VIP_EXPIRED is 3 and is cut to 2, the look of
  // STATE_VIP_EXPIRING; without the cut it would read past the array.
  const auto& look = LOOKS[std::min(state, STATE_VIP_EXPIRING)];

  // The last look does not set `shine_` again, so the old particle has to be let go here.
  shine_ = nullptr;
  removeChildren(0, -1, true);
  addImage(look.picture);
  addText(540, 82, Dictio::get(look.text), Fonts::PTSANS_BOLD, Lettering::lines(32), {{X, 172}, {Y, 14}});
  addText(540, 40, Dictio::upper(look.link), Fonts::PTSANS_BOLD, Lettering::line(25, {0xFFD84A, 0}),
          {{UNDERLINE, true}, {H_ALIGN, "right"}, {X, 166}, {Y, 94}});
  if (look.shines) {
    shine_ = make<CommonParticle>("vipIconShine", this, 92, 75);
    shine_->start();
  }
  delayCall("arm", juggler->delayCall({this, &Phrase::enable}, 1.3));
}

}  // namespace varlo
