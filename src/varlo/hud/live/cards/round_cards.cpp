/*
 * Draws the cards that announce the next special bingo round with its room, start and prize, and
 * lists later rounds in a schedule. The base class does the layout and gets the content from the
 * subclass through `announce`, so the two kinds of round differ in their data source and in how
 * they word the times. Without an announcement the card removes itself.
 */
#include "varlo/hud/live/cards/round_cards.h"

#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "engine/data/remote_props.h"
#include "qorbin/statics.h"
#include "qorbin/text/text_utils.h"
#include "qorbin/time/time_utils.h"
#include "varlo/components/mission_helper.h"
#include "varlo/features/live/next_rounds.h"

namespace varlo {

namespace {

/// `day` is 1 for Sunday.
std::string weekdayName(int day) { return Dictio::upper("DayOfWeek_" + std::to_string(day)); }
std::string twoDigits(std::int64_t number) { return TextUtils::formatWithHeadingZeros(number, 2); }
// Takes the hour of the day from the round's time and drops the minutes: a time of 50 hours gives
// 50 % 24 = 2, so "02:00".
std::string startOf(const SpecialRound& round) {
  return twoDigits(round.getTime() / Statics::HOUR % 24) + ":00";
}
// A round without a prize yields a default `StatsMoney`, so callers need no null check.
StatsMoney sumOf(const Ref<StatsMoney>& money) { return money ? *money : StatsMoney(); }

std::string listedDay(Date date) {
  if (TimeUtils::isTomorrow(date)) return Dictio::upper("tomorrow");
  if (TimeUtils::isToday(date)) return Dictio::upper("today");
  return TextUtils::formatShortDate(date, TextUtils::MODE_SHORT_DATE_4, "/");
}

}  // namespace

void RoundFeatureCard::build() {
  setBackground("feature_megatreasure_bg1");
  auto chest = backgroundImg->addImage(chest_, Lettering::around(150, 152), {{SCALE, 0.86}});
  playSteps({{0.0, halfBeat_, chest, {{SCALE, 0.96}, {REVERSE, true}, {REPEAT_COUNT, 0}}, "easeInQuad"}});
  // The panel is added to the card and not to `contentHolder`, so it survives the emptying before
  // each `onUpdate`.
  listRounds_ = addComp(make<SchedulePanel>("nextRounds"));
}

void RoundFeatureCard::onUpdate() {
  constexpr double END = CARD_WIDTH - SchedulePanel::TAB_WIDTH, MIDDLE = (LEFT + END) / 2;
  auto round = announce();
  if (!round) return drop();
  addTitle(round->when, LEFT, END);
  contentHolder->addComp(gameLettering(round->bingo->id, END - LEFT - 40, 84), {{X, MIDDLE}, {Y, 122}});
  addLine({LEFT, 172, END - LEFT, 40}, Dictio::upper("Pot"), 28, GOLDEN);
  contentHolder->addComp(make<MoneyLine>(round->prize, 54), {{X, MIDDLE}, {Y, 246}});
  listRounds_->update(round->following);
  // `round` is a local, so the tap keeps its own copies of the two references. The area stops at
  // END to leave the schedule's tab free for touches.
  addTapArea(
      {this, [bingo = round->bingo, room = round->room] { MissionHelper::ME->goToGamee(bingo, room); }},
      {0, 0, END, CARD_HEIGHT});
}

std::optional<RoundFeatureCard::Announcement> SpecialRoundFeatureCard::announce() const {
  auto rounds = nextSpecialRounds();
  const auto& next = rounds.nextRound;
  if (!next || !next->bingoFeed) return {};
  auto day = next->hoursToGo() < 24 ? Dictio::upper("today") : weekdayName(next->getWeekDay());
  Announcement told{
      next->bingoFeed->bingoo, next->roomFeed(), day + " - " + startOf(*next), sumOf(next->money), {}};
  // Separates today's later rounds from those of other days. At 21 h there are 3 hours left, so a
  // round in 2 hours is listed by its time alone and one in 3 hours gets its weekday in front.
  int hoursLeftToday = 24 - TimeUtils::calendarOf(RemoteProps::ME->props.asDate("RemoteNow")).hour;
  for (const auto& round : rounds.nextRounds) {
    // The room's name is read through `bingoFeed`, so a round without one is left out of the list.
    if (!round->bingoFeed) continue;
    auto later = round->hoursToGo() < hoursLeftToday ? "" : weekdayName(round->getWeekDay()) + " - ";
    auto room = VarloStatics::getGameName(round->bingoFeed->bingoo->id);
    told.following.push_back({later + startOf(*round) + " - " + room, sumOf(round->money)});
  }
  return told;
}

std::optional<RoundFeatureCard::Announcement> MegaTreasureFeatureCard::announce() const {
  auto rounds = nextMegaRounds();
  const auto& next = rounds.nextRound;
  if (!next) return {};
  auto start = TimeUtils::calendarOf(next->date());
  // `weekdayName` counts from 1 for Sunday, hence the added 1: weekday 3 becomes "DayOfWeek_4".
  auto day = TimeUtils::isToday(next->date()) ? Dictio::upper("today") : weekdayName(start.weekday + 1);
  // Midnight is written "00:05", but other hours get no leading zero, as in "9:05".
  auto time = (start.hour == 0 ? "00" : std::to_string(start.hour)) + ":" + twoDigits(start.minute);
  Announcement told{next->bingo, next->roomFeed(), day + " - " + time, sumOf(next->prize), {}};
  for (const auto& round : rounds.nextRounds) {
    auto label = listedDay(round->date()) + " - " + TimeUtils::formaterHours(round->date()) + " - " +
                 VarloStatics::getGameName(round->bingo->id);
    told.following.push_back({label, sumOf(round->prize)});
  }
  return told;
}

}  // namespace varlo
