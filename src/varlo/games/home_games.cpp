/*
 * Chooses the games for the first page from the times of last visits, the played counts in
 * GameLevelsController and the number of logins. The server's sessions arrive through fields() and
 * execute(), and hit() then stamps single entries. The choice is built on the first request and
 * kept until execute() or hit() drops it, so other changes show only after one of these calls.
 */
#include "varlo/games/home_games.h"

#include <algorithm>

#include "domain/player/player_info.h"
#include "engine/data/remote_props.h"
#include "platform/core/clock.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "varlo/games/levels.h"

namespace varlo {

using Games = std::vector<Ref<Gamee>>;

void GameActivity::hit() { date = Date{static_cast<double>(DeviceClock::ME->now())}; }

// Exactly 8 days counts as stale and exactly 90 does not: 7.9 gives false, 89.9 gives true.
// Without a date the answer is false; with one, this throws until the server's time is known.
bool GameActivity::stale() const {
  if (!date) return false;
  if (!RemoteProps::ME) throw MorveskError("the server's time is not known");
  double days = (RemoteProps::ME->props.asDate("RemoteNow").time - date->time) / Statics::DAY;
  return days >= 8 && days < 90;
}

std::string GameActivity::toString() const {
  // RemoteProps is tested first because stale() would throw for a dated game before the server's
  // time is known.
  return "GameActivity[" + game->toString() + "," + (date ? numberToText(date->time) : "null") + "," +
         logText(RemoteProps::ME && stale()) + "]";
}

void ScreenSessions::hit(const Gamee& game) {
  if (auto* activity = activities_.find(game.normalize())) activity->hit();
}

std::vector<GameActivity> ScreenSessions::activities() const {
  std::vector<GameActivity> all;
  for (const auto& [game, activity] : activities_) all.push_back(activity);
  return all;
}

void ScreenSessions::fields(Fields& f) {
  f.pairs("activities", activities_, [&](Ref<Gamee>& game, GameActivity& activity) {
    f.object("game", game);
    if (!game) throw MorveskError("a session without a game");
    f.date("date", activity.date);
    // activities() returns the values without their keys, so each value must carry its game.
    activity.game = game;
  });
}

std::string ScreenSessions::dump() const {
  std::string text;
  for (const auto& [game, activity] : activities_) {
    text += "\n" + game->id + "=" + (activity.date ? numberToText(activity.date->time) : "null");
  }
  return text;
}

std::string HomeGames::toString() const {
  auto name = [](const Ref<Gamee>& game) { return game ? game->toString() : "null"; };
  std::string text = "HomeGames[";
  for (const auto& game : games) text += name(game) + ",";
  return text + "dis=" + name(discoverable) + ",rep=" + name(replayable) + "]";
}

void ScreenSessionsController::execute(const Ref<ScreenSessions>& sessions) {
  sessions_ = sessions;
  homeGames_.reset();
}

void ScreenSessionsController::hit(const Gamee* game) {
  // This happens for null too, so a return to the lobby lets the next request choose again.
  homeGames_.reset();
  if (sessions_ && game) sessions_->hit(*game);
}

const HomeGames& ScreenSessionsController::retrieveHomeGames() {
  if (!homeGames_) {
    homeGames_ = build();
    Utils::log(homeGames_->toString());
  }
  return *homeGames_;
}

namespace {

bool holds(const Games& games, const Ref<Gamee>& game) {
  return std::ranges::find(games, game) != games.end();
}

template <class Test>
Games chosen(const Games& games, Test test) {
  Games some;
  std::ranges::copy_if(games, std::back_inserter(some), test);
  return some;
}

/// Chooses one of the games by the number of logins, so that the player is offered another one after each
/// login.
Ref<Gamee> todays(const Games& games) {
  // With 3 games and a count of 7 this takes index 7 % 3 = 1, and a count of 8 takes index 2. The
  // test for an empty list prevents a division by zero.
  return games.empty() ? nullptr : games[static_cast<std::size_t>(PlayerInfo::ME->loginCount) % games.size()];
}

// Until the played counts arrive, getLevel() returns 10, so no game passes as untried and the
// result is null.
Ref<Gamee> untriedGame(const Games& offered, const GameLevelsController& levels) {
  return todays(chosen(
      offered, [&](const auto& game) { return levels.testAccess(*game) && levels.getLevel(*game) == 0; }));
}

Ref<Gamee> newGame(const Games& offered, const GameLevelsController& levels) {
  auto forced = chosen(offered, [&](const auto& game) { return levels.forceNewGamee(*game); });
  return forced.empty() ? untriedGame(offered, levels) : forced.front();
}

}  // namespace

Games ScreenSessionsController::discoverables() const {
  const auto& levels = *GameLevelsController::ME;
  auto game = untriedGame(levels.getGamesList(true, true), levels);
  return game ? Games{game} : Games();
}

HomeGames ScreenSessionsController::build() const {
  const auto& levels = *GameLevelsController::ME;
  auto offered = levels.getGamesList(true, true);
  auto discoverable = newGame(offered, levels);
  auto replayable = todays(chosen(offered, [&](const auto& game) {
    const auto* activity = sessions_ ? sessions_->retrieve(*game) : nullptr;
    return game != discoverable && activity && levels.testAccess(*game) && levels.getLevel(*game) > 0 &&
           activity->stale();
  }));

  auto activities = sessions_ ? sessions_->activities() : std::vector<GameActivity>();
  // The latest visit comes first. A missing date counts as -1 and goes to the end, and equal times
  // keep the table's order.
  std::ranges::stable_sort(activities, std::greater(),
                           [](const auto& activity) { return activity.date ? activity.date->time : -1; });
  Games candidates;
  for (const auto& activity : activities) {
    if (activity.game == discoverable || activity.game == replayable) continue;
    if (levels.playable(*activity.game)) candidates.push_back(activity.game);
  }
  auto fillIns = chosen(offered, [&](const auto& game) {
    return game != discoverable && game != replayable && !holds(candidates, game);
  });
  candidates.insert(candidates.end(), fillIns.begin(), fillIns.end());

  HomeGames home;
  constexpr std::size_t PLACES = 4;
  if (discoverable) {
    home.discoverable = discoverable;
  } else {
    home.replayable = replayable;
  }
  auto special = discoverable ? discoverable : replayable;
  // One place is kept for the special game: 6 candidates shrink to 3 plus that one, or to 4
  // without it. The minimum matters because resize() to a larger size would append null games.
  candidates.resize(std::min(candidates.size(), special ? PLACES - 1 : PLACES));
  if (special) candidates.push_back(special);
  home.games = std::move(candidates);
  return home;
}

}  // namespace varlo
