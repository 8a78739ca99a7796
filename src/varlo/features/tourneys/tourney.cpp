/*
 * Reads, writes and logs the messages about tournaments. Each `fields` method describes its
 * message once for both directions, and several of them check after reading that required parts
 * have arrived, so that other code can use these without null checks. The file also selects one
 * game's tournaments from the list, derives countdowns from a message's age, and converts money
 * into multiples of the stake for the player's reports.
 */
#include "varlo/features/tourneys/tourney.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/player/player_info.h"
#include "qorbin/log/utils.h"
#include "varlo/games/game_engine.h"

namespace varlo {

namespace {

/// "TP[a,b,c]"
template <class... Parts>
std::string logForm(const char* name, Parts&&... parts) {
  std::string text;
  ((text += logText(parts) + ","), ...);
  // Each part has added a comma, and the last one becomes the bracket: "TECrit" with 3 and 10
  // gives "TECrit[3,10]". At least one part is needed, or there is no last character.
  text.back() = ']';
  return name + ("[" + text);
}

}  // namespace

// --- a tournament

void MultiPatternTourneyType::fields(Fields& f) {
  f.pairs("patterns", patterns, [&](std::string& id, std::int32_t& worth) {
    f.text("", id);
    f.int32("", worth);
  });
}

void TourneyEntryCriteria::fields(Fields& f) {
  f.int32("minStars", minStars);
  f.int32("minLevel", minLevel);
}
std::string TourneyEntryCriteria::toString() { return logForm("TECrit", minStars, minLevel); }

void TourneyContext::fields(Fields& f) {
  f.text("name", name);
  f.object("type", type);
  f.object("game", game);
  f.int32("durationInMinutes", durationInMinutes);
  f.object("entryCriteria", entryCriteria);
  f.boolean("feature", feature);
  if (!f.reading()) return;
  if (!type || !game) throw MorveskError("a tourney without a type or a game");
  // `TourneyQueue::filter` and the controller compare games by pointer, so the normalized object
  // must be stored here.
  game = game->normalize();
}
std::string TourneyContext::toString() {
  return logForm("TContext", name, type, game, durationInMinutes, entryCriteria, feature);
}

void TourneyPost::fields(Fields& f) {
  constexpr int LAST_SURE_PRIZE = 3;
  f.object("uinfo", uinfo);
  f.int32("index", index);
  f.int32("points", points);
  f.object("prize", prize);
  if (!f.reading()) return;
  if (!uinfo) throw MorveskError("a place without a player");
  // Indexes 0 to 3 keep their prize even with 0 points; from index 4 on, a player without points
  // gets an empty one. A missing prize is replaced too, so it is never null after reading.
  if (!prize || (points == 0 && index > LAST_SURE_PRIZE)) prize = make<StatsMoney>();
}
std::string TourneyPost::toString() { return logForm("TP", uinfo, index, points, prize); }

double Tourney::millisToNextPhase() const {
  if (phase == RUNNING) return millisToFinish();
  // A queued tournament that starts in 150000 ms warms up in 90000 ms. After the end of the
  // running phase the start lies in the past, so the result is negative.
  return phase == QUEUED ? millisToStart() - WARM_UP : millisToStart();
}

double Tourney::millisToFinishFraction() const {
  // The length comes from the two numbers as sent, so it does not shrink with age. With a start at
  // -60000 and a finish at 240000 it is 300000; 90 seconds later 150000 are left, which gives 0.5.
  double whole = static_cast<double>(millisToFinishh) - millisToStartt;
  return whole > 0 ? std::clamp(millisToFinish() / whole, 0.0, 1.0) : 0;
}

void Tourney::fields(Fields& f) {
  // The optional makes a missing date noticeable when reading. When writing, it holds the current
  // date.
  std::optional<Date> start = startDate;
  f.object("context", context);
  f.int32("tourneyId", tourneyId);
  f.int32("phase", phase);
  f.int32("millisToStart", millisToStartt);
  f.int32("millisToFinish", millisToFinishh);
  f.date("startDate", start);
  f.object("pool", pool);
  f.int32("players", players);
  // `players` must be handled before the places, because it decides which of them are part of the
  // message.
  if (players >= 1) f.object("p1", p1);
  if (players >= 2) f.object("p2", p2);
  if (players >= 3) f.object("p3", p3);
  if (!f.reading()) return;
  if (!start || !context || !pool) throw MorveskError();
  startDate = *start;
}
std::string Tourney::toString() {
  return logForm("Tourney", tourneyId, phase, pendingStart(), millisToStart(), millisToFinish(), players,
                 pool, context, startDate.time);
}

// --- replies

std::string FilteredTourneyQueue::toString() const {
  return logForm("FTQueue", gamee->id, tourneys.size(), activeTourney != nullptr);
}

FilteredTourneyQueue TourneyQueue::filter(const Gamee& game) const {
  // The result points to the caller's `game`, which must outlive it.
  FilteredTourneyQueue own{&game};
  for (const auto& tourney : tourneys) {
    if (tourney->context->game != game.normalize()) continue;
    own.tourneys.push_back(tourney);
    if (!tourney->active()) continue;
    if (own.activeTourney) {
      Utils::log("activeTourney:" + own.activeTourney->toString(), "tourney:" + tourney->toString());
      throw MorveskError("Double active tourneys");
    }
    own.activeTourney = tourney;
  }
  return own;
}

void TourneyQueue::fields(Fields& f) {
  f.objects("tourneys", tourneys);
  std::erase(tourneys, nullptr);
}

void TourneyStatus::fields(Fields& f) {
  f.object("tourney", tourney);
  f.int32("myIndex", myIndex);
  f.objects("pos", pos);
  std::erase(pos, nullptr);
  if (f.reading() && !tourney) throw MorveskError("a status without a tourney");
}
std::string TourneyStatus::toString() {
  return logForm("TStatus", tourney ? tourney->tourneyId : 0, myIndex, pos);
}

void TourneyStats::fields(Fields& f) {
  f.int32("p1", p1);
  f.int32("p3", p3);
  f.int32("p25", p25);
}

void TourneyWinners::fields(Fields& f) {
  f.object("topStatus", topStatus);
  f.object("myPos", myPos);
}

// --- requests

void TourneyQueueRequest::fields(Fields& f) {
  // Without a group locale, the request asks for the en_US list.
  const auto* locale = PlayerInfo::ME->groupLocale;
  std::string code((locale ? *locale : Locale::en_US).code);
  f.text("locale", code);
}

int TourneyPoints::inStakes(const StatsMoney& money) {
  const auto* room = VarloContext::ME->gameEngine();
  int stake = room ? room->unitaryStake() : 0;
  // The cast cuts towards zero: with a stake of 5, 23 coins give 4 and -23 give -4. Without a room
  // the result is 0.
  return stake == 0 ? 0 : static_cast<int>(money.coinsEquivalent() / stake);
}

void TourneyPoints::addMoney(const StatsMoney& won) {
  int quotient = inStakes(won);
  if (quotient < 0) throw MorveskError();
  points += quotient;
}

void TourneyPoints::addStakes(const StatsMoney& spent) {
  int quotient = inStakes(spent);
  // Spent money is negative, so a quotient of -4 raises `stakes` by 4.
  if (quotient > 0) throw MorveskError("money:" + spent.text() + " ceq:" + std::to_string(quotient));
  stakes -= quotient;
}

void TourneyPoints::fields(Fields& f) {
  // Without `commit` the collected numbers are discarded, and zeros are written.
  if (f.writing() && !PlayerInfo::ME->commit()) points = stakes = 0;
  TourneyRequest::fields(f);
  f.int32("points", points);
  f.int32("stakes", stakes);
  // Keeps what was sent, so that `refused` can put it back. That replaces the current numbers and
  // does not add to them.
  if (f.writing()) written_ = {std::exchange(points, 0), std::exchange(stakes, 0)};
}
std::string TourneyPoints::toString() { return logForm("TPoints", tourneyId, points, stakes); }

}  // namespace varlo
