/*
 * Shows the ladder of daily bonuses and lets the player collect today's money, either whole or in
 * parts. draww builds the fixed parts once; updateDailyBonus then switches between the collect
 * button and a countdown whenever the shared DailyBonus3 changes. collectBonus runs once per
 * screen: it sends the request, and the answer starts the flight of the money, after which finish
 * closes the screen and calls the waiting callback. A timer drives the same path if the player
 * does nothing.
 */
#include "varlo/hud/rewards/daily/daily_bonus_screen.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/features/server_features.h"
#include "domain/money/main_stats.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "engine/analytics/analytics.h"
#include "qorbin/log/utils.h"
#include "varlo/components/buttons.h"
#include "varlo/components/countdown_text.h"
#include "varlo/components/lettering.h"
#include "varlo/components/money_motion.h"
#include "varlo/components/plate_button.h"
#include "varlo/features/rewards/daily_bonus.h"
#include "varlo/features/vip/vip_status.h"
#include "varlo/games/game_events.h"
#include "varlo/games/inventories.h"
#include "varlo/hud/base/hud_layout.h"
#include "varlo/hud/rewards/daily/daily_widgets.h"
#include "varlo/hud/rewards/daily/time_bar.h"
#include "varlo/navigation/screens.h"

namespace varlo {

// --- what is on it

void DailyBonusScreen::draww() {
  if (!DailyBonus3::ME) throw MorveskError("no daily bonus");
  auto page = addComp({{SCALE, VarloStatics::SCALE_MIRSOLEN()}});
  const int middle = HudLayout::width() / 2;
  for (auto [picture, y] : {std::pair("daily_bg1", 70), {"daily_bg2", 768}}) {
    auto wall = page->addImage(picture, {{Y, y}});
    // The picture's width is known only after it was added, so it is centred in a second step.
    wall->x(middle - wall->width() / 2);
  }
  column_ = page->addComp({{X, middle - COLUMN / 2}});
  drawDays();
  drawTitle();
  drawButtons();
  drawVip();
  page->addComp(make<SecondaryScreenBackButton>(false),
                {{NAME, "back"}, {X, 10}, {Y, 90}, {CLICK, {this, &DailyBonusScreen::close}}});
  flight_ = addComp<MotionMoney3d>();

  // This needs the column, the button and the countdown, so it comes after the parts are drawn.
  updateDailyBonus();
  // collectBonus later sets its own, shorter timer under the same name.
  delayCall("autoClose", juggler->delayCall({this, &DailyBonusScreen::onTimer}, AUTO_CLOSE));
}

void DailyBonusScreen::drawTitle() {
  column_->addText(320, 84, Dictio::upper("BONUS"), Fonts::BOOGALOO, Lettering::line(72, Lettering::ON_RED),
                   Lettering::around(COLUMN / 2, 222));
  column_->addText(320, 50, Dictio::upper("Day" + std::to_string(DailyBonus3::ME->day)), Fonts::BOOGALOO,
                   Lettering::line(40, {0xFFE27A, Lettering::ON_RED.edge}),
                   Lettering::around(COLUMN / 2, 278));
}

/// Draws the days of the bonus, including those that need a higher VIP level.
void DailyBonusScreen::drawDays() {
  using Day = BonusDayIndicator;
  const auto& bonus = *DailyBonus3::ME;
  const auto mine = bonus.myMoneys();
  const auto longest = bonus.dmoneys->resolveMoneys(DailyBonusMoneys::VIP3);
  // The ladder shows the longer of the player's own list and the VIP 3 list, but at most seven
  // days.
  const int days = std::min<int>(DAYS, static_cast<int>(std::max(mine.size(), longest.size())));
  // The current day must lie on the ladder, or there would be no day to highlight and point at.
  if (bonus.day < 1 || bonus.day > days) throw MorveskError("no day " + std::to_string(bonus.day));

  for (int day = 1; day <= days; ++day) {
    // The days climb to the right: day 1 is at 66, 640 and day 7 at 702, 472, which leaves 66 on
    // both sides of the column.
    const int x = 66 + 106 * (day - 1), y = 640 - 28 * (day - 1);
    // VIP level needed for this day: 2 for the sixth, 3 for the seventh. The other days need none.
    const int vip = day - 4;
    auto state = day < bonus.day ? Day::STATE_COLLECTED : Day::STATE_TO_COLLECT;
    // Days that have passed and the current day are never locked, whatever the VIP level is now.
    // For day 5, vip is 1, which is below the first locked level.
    const bool locked = vip >= 2 && VipStatus2::now().stars < vip && day > bonus.day;
    if (locked) state = vip == 2 ? Day::STATE_LOCKED_VIP_2 : Day::STATE_LOCKED_VIP_3;
    if (day == bonus.day) state = Day::STATE_ON;

    // Days beyond the player's own list show the VIP 3 money. With five days of his own, days 6
    // and 7 come from the longer list, so the index stays in range.
    const auto& ladder = day <= std::ssize(mine) ? mine : longest;
    const auto name = "Day" + std::to_string(day);
    column_->addComp(make<Day>(*ladder[day - 1], state), {{NAME, name}, {X, x}, {Y, y}});
    column_->addText(98, 34, Dictio::upper(name), Fonts::BOOGALOO, Lettering::line(25),
                     Lettering::around(x, 750));
    if (locked) column_->addComp(make<DailyBonusVipLock>(vip), {{X, x}, {Y, y - 74}});
    if (day != bonus.day) continue;
    auto pointer = column_->addImage("daily_pointer", Lettering::around(x, 806));
    MTween->to(pointer, 0.8, {{Y, 796}, {REPEAT_COUNT, 0}, {REVERSE, true}}, "easeInOut", true);
  }
}

void DailyBonusScreen::drawButtons() {
  // The lambda is needed because collectBonus takes a callback; a click passes none, so the
  // default applies.
  collect_ = column_->addComp<CollectDailyBonusButton>(
      {{NAME, "collect"}, {X, COLUMN / 2}, {Y, 1024}, {CLICK, {this, [this] { collectBonus(); }}}});
  BumpingEffect::ME->enroll(collect_, 8);

  waiting_ = column_->addComp({{Y, 966}});
  waiting_->addText(340, 44, Dictio::lower("nextBonus") + ":", Fonts::PTSANS_BOLD,
                    Lettering::line(30, Lettering::CREAM), {{X, 80}});
  countdown_ = waiting_->addObject(make<CountdownText>(340, 70, Fonts::PTSANS_BOLD), Lettering::line(56),
                                   {{NAME, "countdown"}, {X, 80}, {Y, 40}});
  waiting_->addComp(make<PlateButton>("OK", PlateStyle{.color = PlateStyle::ORANGE, .width = 220}),
                    {{NAME, "ok"}, {X, 440}, {Y, 14}, {CLICK, {this, &DailyBonusScreen::close}}});
}

void DailyBonusScreen::drawVip() {
  constexpr int VIP_PERCENT = 50;
  const auto& vip = VipStatus2::now();
  auto info = column_->addComp<DailyBonusInfoBar>({{X, 34}, {Y, 1102}});
  // The phrase moves down by 28 when the bar above it has something to say about the end of the
  // VIP status.
  auto phrase = column_->addComp<Phrase>({{NAME, "vip"}, {X, 14}, {Y, vip.expirable() ? 1164 : 1136}});
  phrase->CLICK.listen({this, [this] {
                          // The money is collected first, and the VIP page opens when this screen
                          // has closed.
                          collectBonus({&*Screens::ME, [] { Screens::ME->VIP_STARS.trigger(); }});
                        }});
  if (!vip.expirable()) return phrase->setState(vip.vip() ? Phrase::STATE_VIP : Phrase::STATE_NO_VIP);
  phrase->setState(Phrase::STATE_VIP_EXPIRING);
  info->setState(vip.expired() ? DailyBonusInfoBar::STATE_VIP_EXPIRED : DailyBonusInfoBar::STATE_VIP_EXPIRING,
                 VIP_PERCENT, vip.daysLeft());
}

// --- what is due

bool DailyBonusScreen::ready() const {
  // With partial collection, a quarter of the bonus is enough to collect; otherwise it must be
  // complete.
  return DailyBonus3::ME->percentToCollect >= (hasParcialFlag_ ? 25 : 100);
}

void DailyBonusScreen::updateDailyBonus() {
  // News from the server must not bring back the button or the countdown while the money is being
  // collected.
  if (collected_) return;
  auto& bonus = *DailyBonus3::ME;
  // The flag forbids partial collection, hence the negation. Without parts, nothing can count as
  // partly collected, so the shared percentage is reset too.
  hasParcialFlag_ = !MainStats::ME->containsFlag(VarloFlagInventory::NO_PARTIAL_DAILY_BONUS);
  if (!hasParcialFlag_) bonus.percentCollected = 0;

  // The bar takes the flag when it is created, so a new one replaces it on each update. Index 0
  // puts it behind the rest of the column.
  if (timeBar_) timeBar_->dispose();
  timeBar_ = column_->addCompAt(0, make<DailyBonusTimeBar>(hasParcialFlag_),
                                {{X, (COLUMN - DailyBonusTimeBar::WIDTH) / 2}, {Y, 816}});
  collect_->visible(ready());
  waiting_->visible(!ready());
  if (!ready()) return startDailyTime();
  // A countdown still running from the last state would ask the server again although there is
  // money to collect.
  countdown_->stop();
  collect_->valueToCollect(*bonus.moneyToCollect());
}

void DailyBonusScreen::startDailyTime() {
  constexpr int HOUR = 3600;
  const auto& bonus = *DailyBonus3::ME;
  // Without parts, 100 stands in for the stored 0, which would otherwise take 18 hours off the
  // wait for the whole bonus.
  const int percent = hasParcialFlag_ ? bonus.percentCollected : 100;
  // secondsToGo counts to the complete bonus, so the time between the next part and the end is
  // taken off. With nothing collected and 20 hours to go, the countdown shows 2 hours; with 25
  // percent collected and 13 hours to go, it shows 1 hour.
  const int afterNextPart = percent == 0 ? 18 * HOUR : percent == 25 ? 12 * HOUR : 0;
  // At the end of the countdown, the program asks the server for news. The answer may be that 0 seconds are
  // left. A countdown of 0 would send the next request at once, and so on without a pause. So count at least
  // one second.
  countdown_->startSeconds(std::max(1, bonus.secondsToGo() - afterNextPart),
                           {this, [] { DailyBonusManager::ME->request(); }});
}

void DailyBonusScreen::onTimer() {
  // Collecting sets the timer again. When that one ends, collected_ is true, so the screen closes
  // instead of collecting twice.
  if (ready() && !collected_) return collectBonus();
  const auto& bonus = *DailyBonus3::ME;
  if (!collected_ && bonus.readyToCollect()) track(bonus.day, bonus.percentCollected, false);
  close();
}

// --- collecting

void DailyBonusScreen::collectBonus(Callback<> externalCallBack) {
  // The callback is stored before the test below, so a click on the VIP phrase while the money is
  // flying still decides what opens afterwards.
  if (externalCallBack) externalCallBack_ = externalCallBack;
  if (std::exchange(collected_, true)) return;

  auto& bonus = *DailyBonus3::ME;
  auto money = bonus.enabled && ready() ? bonus.moneyToCollect() : std::nullopt;
  // The event is sent even when there is no money; its second value is then empty.
  VarloGameEvents::DAILY_BONUS.dispatch(bonus.day, money ? Value(make<StatsMoney>(*money)) : Value());
  // If neither an answer nor a refusal arrives within 20 seconds, onTimer closes the screen.
  delayCall("autoClose", juggler->delayCall({this, &DailyBonusScreen::onTimer}, LONGEST_COLLECTION));
  collect_->removeEffect();

  if (!money || money->coinsEquivalent() <= 0) {
    // With nothing to collect, the screen closes only for a caller who wants to go on to something
    // else.
    if (externalCallBack) finish();
    return;
  }
  // The bonus is shared, so it is disabled before the request; the test of enabled above then
  // finds no money a second time.
  bonus.enabled = false;
  // The day and the percentage are kept for track, which runs after the flight, when the shared
  // bonus may already have moved on.
  collectedDay_ = bonus.day;
  collectedBefore_ = bonus.percentCollected;
  // The listener is in place before the request goes out, so a refusal cannot be missed. If the
  // request is not sent at all, the screen finishes at once.
  DailyBonusController::ME->REFUSED.listen({this, &DailyBonusScreen::finish});
  if (!DailyBonusController::ME->notifyCollection(*money, {this, &DailyBonusScreen::collectStats})) finish();
}

void DailyBonusScreen::collectStats(const StatsMoney& money) {
  // The answer can arrive after the screen was closed. There is nothing left to animate then, so
  // the money goes straight to the hud.
  if (isDisposed()) return hud()->unlockRest("DailyBonusScreen", money);
  flight_->playMotion(money, {this, [this] {
                                track(collectedDay_, collectedBefore_, true);
                                delayCall2({this, &DailyBonusScreen::finish}, 0.4);
                              }});
}

void DailyBonusScreen::track(int day, int percent, bool collected) const {
  Analytics::ME->track(AnalEvent("DAILY")
                           .withStrProp("daily_origin")
                           .withIntParam("day", day)
                           .withIntParam("percent", percent)
                           .withIntParam("collected", collected));
}

void DailyBonusScreen::finish() {
  // Closing may end the life of this screen, so the callback is copied first and called from the
  // local variable.
  auto next = externalCallBack_;
  close();
  next();
}

/// Closes the screen, even if another page covers it. Afterwards shows the player a letter, if there is one
/// and no other page opens.
void DailyBonusScreen::close() {
  navigator()->releaseSecondary(&Screens::ME->DAILY_BONUS);
  hud<InboxServices>()->notifyInboxMessages();
}

// --- the controller

Ref<DisplayObject> DailyBonusScreenController::createComp(const Value::List&) {
  InboxxController::ME->notifyVisit(screen()->id);
  try {
    return Component::createComp<DailyBonusScreen>();
  } catch (const std::exception&) {
    // Logs the two states that the screen is drawn from, then passes the same exception on to the
    // caller.
    Utils::log("DailyBonus3.ME: " + Utils::toString(DailyBonus3::ME.ref()),
               "VipStatus2.ME: " + Utils::toString(VipStatus2::ME.ref()));
    throw;
  }
}

void DailyBonusScreenController::updateDailyBonus() {
  // The cast gives null when no such screen is open, and the update is then skipped; the next
  // screen reads the new state in its draww.
  auto screen = std::dynamic_pointer_cast<DailyBonusScreen>(Screens::ME->DAILY_BONUS.component());
  if (screen) screen->updateDailyBonus();
}

}  // namespace varlo
