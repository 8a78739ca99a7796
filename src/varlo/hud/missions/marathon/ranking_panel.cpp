/*
 * Shows the marathon's name, time, tasks and ranking, and before there is a marathon a box about
 * the team. `update` is the centre: it stops the countdown, empties `details_`, draws tasks and
 * ranking into it and then either starts the countdown again or writes that the marathon has
 * ended. Scores and the player's own points are read from `MarathonController` while drawing, so
 * new scores appear with the next `update`.
 */
#include "varlo/hud/missions/marathon/ranking_panel.h"

#include <algorithm>

#include "domain/texts/dictio.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "qorbin/text/text_utils.h"
#include "qorbin/time/time_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/countdown_text.h"
#include "varlo/components/lettering.h"
#include "varlo/features/missions/team_controllers.h"
#include "varlo/hud/missions/marathon/ranking_rows.h"
#include "varlo/hud/missions/marathon/task_column.h"

namespace varlo {

namespace {

/// The remaining time as a text, such as "02 DAYS + 05:03'07" or "45'10".
std::string daysAndClock(std::int64_t seconds) {
  auto clock = TimeUtils::formatDateFromMilliseconds(seconds * Statics::SECOND);
  // Whole days by integer division: 190987 seconds give 2, and anything below one day gives 0 and
  // returns the clock alone.
  auto days = seconds * Statics::SECOND / Statics::DAY;
  if (days == 0) return clock;
  return TextUtils::formatWithHeadingZeros(days, 2) + " " + Dictio::upper(days == 1 ? "day" : "day[p]") +
         " + " + clock;
}

}  // namespace

void MarathonsFullComp::draww() {
  MarathonPage::draww();
  time_ = addObject(make<CountdownText>(INNER_WIDTH, 48, Fonts::PTSANS_BOLD, daysAndClock),
                    Lettering::line(34, {0xFFEEAC, 0x142250}), {{X, MARGIN}, {Y, TOP - 12}});
  details_ = addComp({{X, MARGIN}, {TOUCHABLE, true}});
  // This box is visible from the start, and the first update with a marathon hides it.
  editBox_ = addComp({{X, MARGIN}, {Y, 400}});
  editBox_->addImage("marathon_box");
  editLabel_ = editBox_->addText(INNER_WIDTH - 100, 220, "", Fonts::BOOGALOO,
                                 Lettering::lines(70, Lettering::ON_BLUE), {{X, 50}, {Y, 30}});
}

void MarathonsFullComp::updateMyMarathonTeam(const Ref<MarathonTeam>& team) {
  editLabel_->text(Dictio::upper(team ? "manageteam" : "createteam"));
}

void MarathonsFullComp::update(const Ref<Marathon>& marathon) {
  // Stops even when the marathon is null. A countdown left running could also overwrite the text
  // for an ended marathon below.
  time_->stop();
  if (!marathon) return;
  editBox_->visible(false);
  title(marathon->nameKey);
  // The old children must go first, or each update would draw another set of tasks and ranking
  // over the last one.
  details_->removeChildren(0, -1, true);
  drawTasks(*marathon);
  drawRanking(*marathon);
  if (marathon->expired()) {
    time_->text(Dictio::upper("marathonEnded"));
  } else {
    startCountdown(*marathon);
  }
}

// Groups the tasks into columns by category, in the order in which the categories first appear.
// Tasks of another type, of a fourth category or beyond a column's limit are logged and left out.
void MarathonsFullComp::drawTasks(const Marathon& marathon) {
  constexpr int GAP = 6;
  std::vector<std::vector<const MarathonTask*>> columns;
  for (const auto& any : marathon.tasks) {
    const auto* task = dynamic_cast<const MarathonTask*>(any.get());
    // Reading `tasks[0]` needs no check, because a column is created together with its first task.
    auto column =
        std::ranges::find(columns, any->category, [](const auto& tasks) { return tasks[0]->category; });
    if (task && column == columns.end() && columns.size() < MOST_COLUMNS) {
      columns.push_back({task});
    } else if (task && column != columns.end() && column->size() < MarathonTaskComp::MOST_TASKS) {
      column->push_back(task);
    } else {
      Utils::log("no place for " + any->toString());
    }
  }
  // Without columns there is no heading, and the division below would be by zero.
  if (columns.empty()) return;

  details_->addText(INNER_WIDTH, 40, Dictio::upper("pointsDescriptionLabel"), Fonts::BOOGALOO,
                    Lettering::line(30, Lettering::ON_BLUE), {{Y, TOP + 42}});
  // One gap is added to the width because the last column has none after it: three columns give
  // (744 + 6) / 3 = 250, so each is 244 wide and they fill exactly 744.
  int step = (INNER_WIDTH + GAP) / static_cast<int>(columns.size()), x = 0;
  for (auto& tasks : columns) {
    details_->addComp(make<MarathonTaskComp>(step - GAP, tasks, MarathonController::ME->myPoints().get()),
                      {{X, x}, {Y, TOP + 84}});
    x += step;
  }
}

// Up to position 10, or with -1 for no position, the rows follow the podium directly. Further down
// the player's team is the fourth of the eight rows: with 30 teams, position 20 returns 16, which
// shows positions 17 to 24. Near the end the window stops at the last team, so position 25 returns
// 22 and shows 23 to 30.
int MarathonsFullComp::firstLowerRow(int teams, int myPosition) {
  if (myPosition < PODIUM + MAX_TEAMS_LIST) return PODIUM;
  return myPosition > teams - MAX_TEAMS_LIST ? teams - MAX_TEAMS_LIST : myPosition - 4;
}

void MarathonsFullComp::drawRanking(const Marathon& marathon) {
  constexpr int RANKING_TOP = 604;
  const auto& scores = MarathonController::ME->scores();
  auto mine = MarathonController::ME->myPoints();
  int teams = scores ? static_cast<int>(scores->points.size()) : 0;
  // Collects what a row shows for an index counted from 0. Past the last team it has just a
  // position and a prize. A score of 0 leaves the team empty, so such a place is not marked as the
  // player's either.
  auto placeAt = [&](int index) {
    RankingPlace place{.position = index + 1, .prize = marathon.getPrize(index)};
    if (index >= teams) return place;
    const auto& entry = scores->points[static_cast<std::size_t>(index)];
    if (entry->score != 0) place.team = marathon.resolveTeam(entry->teamId);
    place.score = entry->score;
    place.mine = place.team && entry == mine;
    return place;
  };

  for (int i = 0; i < PODIUM; ++i) {
    details_->addComp(make<MarathonTopTeamSlot>(placeAt(i)),
                      {{Y, RANKING_TOP + i * MarathonTopTeamSlot::STEP}});
  }
  // a team without points has no row of its own, so the ranking need not go down to it
  int first = firstLowerRow(teams, mine && mine->score != 0 ? mine->position : -1);
  // All eight rows are drawn even with fewer teams: with 5 teams, positions 6 to 11 have no team.
  for (int i = 0; i < MAX_TEAMS_LIST; ++i) {
    details_->addComp(
        make<MarathonTeamSlot>(placeAt(first + i)),
        {{X, INNER_WIDTH - MarathonTeamSlot::WIDTH}, {Y, RANKING_TOP + i * MarathonTeamSlot::STEP}});
  }
}

void MarathonsFullComp::startCountdown(const Marathon& marathon) {
  // Expired marathons do not get here, so one that is not running has yet to start.
  bool running = marathon.running();
  time_->prefix = Dictio::upper(running ? "willendin" : "startsIn") + " ";
  time_->startSeconds(running ? marathon.secondsToGo() : marathon.secondsToStart());
}

}  // namespace varlo
