/*
 * Follows the tournament of the game that the player is in, collects the player's points and
 * reports them to the server. A regular tick in `listener` asks for the list while there is no
 * status, and otherwise refreshes the status or reports points; `execute` hands each reply to the
 * method that updates the shared state. `buyIn` fixes the tournament that later patterns and money
 * count for, so it must come before them. Points gather in `pendingPoints_`, and `tally_` follows
 * the reports to find lost ones. Between two statuses, `TourneyJuggler` moves the countdown and
 * the pot.
 */
#include "varlo/features/tourneys/tourney_controller.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "engine/net/data_source.h"
#include "engine/net/tally.h"
#include "mob/accounts.h"
#include "platform/core/clock.h"
#include "platform/core/loop.h"
#include "qorbin/log/tried.h"
#include "varlo/features/tourneys/tourney.h"
#include "varlo/games/game_events.h"
#include "varlo/games/stats_actions.h"
#include "view/animation/juggler.h"

namespace varlo {

// --- between two statuses

TourneyJuggler::~TourneyJuggler() {
  // The timer calls `repeat` on this object, so it must be gone before the object is.
  if (auto* scheduler = juggler.peek()) scheduler->remove(timer_);
}

void TourneyJuggler::start() { timer_ = juggler->repeatCall({this, &TourneyJuggler::repeat}, 0.1); }

void TourneyJuggler::update(const Ref<Tourney>& tourney) {
  cash_ = tourney->pool->cashOnly();
  finalValue_ = static_cast<int>(cash_ ? tourney->pool->cash : tourney->pool->coins);
  // the server's clock may say that some time is left
  if (!tourney_ || tourney_->tourneyId != tourney->tourneyId || tourney->millisToNextPhase() > 0)
    overPhase_ = -1;
  // A new tournament or a warm-up shows the pot at its full value at once. While the same
  // tournament runs, the shown value is kept and `repeat` moves it towards the new one.
  if (!tourney_ || tourney_->tourneyId != tourney->tourneyId || tourney->phase == Tourney::WARMING_UP) {
    displayValue_ = finalValue_;
    if (auto* services = TourneyController::services()) services->updatePot(finalValue_, cash_);
  }
  tourney_ = tourney;
  // Makes the next `repeat` show the pot again, even if its value has not changed.
  reported_ = 0;
  increment_ = (finalValue_ - displayValue_) / STEPS;
}

void TourneyJuggler::repeat() {
  auto* services = TourneyController::services();
  if (!tourney_) return;
  int phase = tourney_->phase;
  bool runsOut = phase == Tourney::WARMING_UP || phase == Tourney::RUNNING;
  // `overPhase_` is the phase whose end was already announced, so `timeOver` is posted once per
  // phase and not at each call. The exchange must stay last in the condition, or a phase would be
  // marked before its time is up.
  if (runsOut && tourney_->millisToNextPhase() < 0 && std::exchange(overPhase_, phase) != phase) {
    Loop::ME->post(timeOver);  // not at once, because the listener may dispose of this object
  }
  if (tourney_->phase == Tourney::WARMING_UP && services) {
    services->notifyTourneyTimeToStart(std::max(tourney_->millisToStart(), 0.0));
  }
  if (tourney_->phase != Tourney::RUNNING) return;
  // Growth is gradual, but a smaller pot appears at once: going from 150 to 100 the increment is
  // negative, and the minimum is 100 at the first call.
  displayValue_ = std::min<double>(displayValue_ + increment_, finalValue_);
  if (!services) return;
  services->notifyTourneyTimeToFinish(std::max(tourney_->millisToFinish(), 0.0),
                                      tourney_->millisToFinishFraction());
  // The small addition keeps rounding errors from holding the pot one below a whole number:
  // 99.9999999 counts as 100.
  if (int whole = static_cast<int>(displayValue_ + 1e-6); whole > reported_)
    services->updatePot(reported_ = whole, cash_);
}

// --- where the player is

TourneyController::TourneyController() {
  juggler->repeatCall({this, &TourneyController::listener}, UPDATE_INTERVAL_IN_SECS);
  auto& account = *mob::AccountServices::ME;
  // A replaced account clears the collected points, so that they are not reported for another
  // player. On leaving, they are still sent.
  account.REPLACE.listen({this, &TourneyController::forget});
  account.LEAVING.listen({this, &TourneyController::notifyCollection});
}

TourneyServices* TourneyController::services() { return hud() ? hud()->getTourneyServices() : nullptr; }
bool TourneyController::engaged() { return PlayerInfo::ME->connectedPlayer(); }

const Gamee* TourneyController::game() {
  const auto* screen = navigator() ? navigator()->primary() : nullptr;
  // Normalized, because `countingPoints` compares this pointer with the game in the tournament's
  // context.
  return screen && screen->gamee ? screen->gamee->normalize().get() : nullptr;
}

TourneyController::State TourneyController::state() const {
  if (!status_) return State::IDLE;
  // PLAYING needs an entry that the server has confirmed through `enter`. A player who only
  // watches is FOLLOWING.
  return status_->tourney->tourneyId == playingTourneyId_ ? State::PLAYING : State::FOLLOWING;
}

bool TourneyController::countingPoints() const {
  return status_ && status_->tourney->context->game.get() == game();
}

Ref<TourneyQueue> TourneyController::getQueue() {
  // The error is logged at the first miss only, and callers must expect null.
  if (!queue_ && !std::exchange(queueMissed_, true)) Utils::logError(MorveskError("queue null"), false);
  return queue_;
}

// --- asking

bool TourneyController::send(const Ref<Dto>& request) {
  bool sent = false;
  if (const auto& engine = VarloContext::ME->engineDataSource) tried([&] { sent = engine->send(request); });
  return sent;
}

void TourneyController::requestQueue() {
  queueDue_ = false;
  send(make<TourneyQueueRequest>());
}
void TourneyController::requestWinners(int tourneyId) { send(make<TourneyWinnersRequest>(tourneyId)); }
void TourneyController::requestStats() { send(make<TourneyStatsRequest>()); }

void TourneyController::listener() {
  constexpr int QUIET_TICKS = 10;
  ++pings_;
  // Runs before the state is checked, so points that were left behind when the status was dropped
  // still go out.
  notifyCollection();
  if (state() != State::IDLE) return updateTourneyStatus();
  if (services()) services()->hideTourneys();
  bool soon = game() && nextTourneyInQueue_ && nextTourneyInQueue_->millisToStart() < Tourney::WARM_UP;
  // A tournament that starts in 50000 ms is less than a minute away, so the list is requested at
  // each tick. Otherwise it is requested when it is due, or at every tenth tick.
  if (soon || queueDue_ || pings_ % QUIET_TICKS == 0) requestQueue();
}

void TourneyController::updateTourneyStatus() {
  // The end of its countdown is heard a turn later. The player may have left meanwhile.
  if (!status_) return;
  // The server may know nothing of the tournament any more, because its clock was set back.
  constexpr double LATEST_END = -2 * Statics::MINUTE;
  auto tourney = status_->tourney;
  if (!countingPoints()) {
    // Points that get lost as the player leaves can still be reported.
    if (state() == State::PLAYING && tally_->lost()) return sendTourneyPoints();
    // A report under way may still turn out to be lost, so the status stays until that is settled.
    if (state() == State::PLAYING && tally_->underWay()) return;
    drop();
    requestQueue();
  } else if (!tourney->active() || tourney->millisToFinish() < LATEST_END) {
    if (tourney->phase != Tourney::TERMINATED) {
      Utils::log("UpdateTourneyStatus: invalid tourneyStatus.tourney.phase: " +
                 std::to_string(tourney->phase));
    }
    drop();
    // Request the list of tournaments at the next tick, not now. If the list still shows the ended tournament
    // as active, the game would otherwise send requests without a pause.
    queueDue_ = true;
  } else if (state() == State::FOLLOWING) {
    send(make<TourneyTopStatusRequest>(tourney->tourneyId));
  } else if (pendingPoints_->filled() || tourney->millisToFinish() <= 0 ||
             DeviceClock::ME->steadySeconds() - lastDelivery_ > UPDATE_INTERVAL_IN_SECS / 2.) {
    // When `notifyCollection` has just sent points in the same tick, `pendingPoints_` is empty and
    // `lastDelivery_` is new, so no second message follows unless the countdown is over.
    sendTourneyPoints();  // even without points, because the answer has the ranking
  }
}

// Leaves `pendingPoints_` and `playingTourneyId_` alone, so that collected points can still be
// reported afterwards.
void TourneyController::drop() {
  status_ = nullptr;
  tourneyJuggler_ = nullptr;
}

void TourneyController::forget() {
  drop();
  counted_ = nullptr;
  // With this null, `collectFor` starts a new tally for the next tournament.
  pendingPoints_ = nullptr;
  playingTourneyId_ = 0;
}

// --- the player's points

bool TourneyController::buyIn() {
  bool runs = engaged() && countingPoints() && status_->tourney->phase == Tourney::RUNNING;
  // Null when no tournament runs here; patterns and money then count for nothing until the next
  // `buyIn`.
  counted_ = runs ? status_->tourney : nullptr;
  if (!counted_) return false;
  collectFor(counted_->tourneyId);
  // An index other than -1 means that the player already takes part, so no entry is requested.
  if (status_->myIndex != -1) return false;
  send(make<TourneyBuyIn>(counted_->tourneyId));
  return true;
}

void TourneyController::enter(int tourneyId) {
  playingTourneyId_ = tourneyId;
  collectFor(tourneyId);
}

void TourneyController::collectFor(int tourneyId) {
  // Each status that lists the player leads here through `enter`, so the same tournament must keep
  // its points and tally. Another tournament discards both.
  if (pendingPoints_ && pendingPoints_->tourneyId == tourneyId) return;
  pendingPoints_ = make<TourneyPoints>(tourneyId);
  tally_ = make<Tally>();
}

bool TourneyController::counts() const {
  // `enter` may have moved `pendingPoints_` to another tournament since `buyIn`; what belongs to
  // the former one must not be added there.
  return counted_ && pendingPoints_ && pendingPoints_->tourneyId == counted_->tourneyId;
}

void TourneyController::addPattern(const Gamee&, const std::string& patternId, int length) {
  // A pattern worth 20 points with a length of 2 adds 40. In a tournament scored by money the
  // pattern gives 0.
  if (counts()) pendingPoints_->addPoints(counted_->context->type->getPatternPoints(patternId) * length);
}

void TourneyController::addMoney(const StatsMoney& money) {
  if (money.nil() || !counts()) return;
  if (money.coinsEquivalent() <= 0) {
    // Spending without an action counts as a stake, and so does any action with an id outside 901
    // to 910.
    bool staked = !money.action || money.action->id < 901 || money.action->id > 910;
    if (staked) pendingPoints_->addStakes(money);
  } else if (counted_->context->type->pointsMode() && money.action) {
    auto payer = VarloStatsAction::mapTourneyAction(money.action);
    // A win counts only if its action belongs to the tournament's game; money from elsewhere
    // brings no points.
    if (payer && payer->normalize() == counted_->context->game) pendingPoints_->addMoney(money);
  }
}

void TourneyController::notifyCollection() {
  // Points that were won before the server confirmed the entry wait here until `enter` sets the
  // id.
  bool entered = pendingPoints_ && pendingPoints_->tourneyId == playingTourneyId_;
  if (entered && pendingPoints_->filled()) sendTourneyPoints();
}

int TourneyController::unsentPoints() const { return pendingPoints_ ? pendingPoints_->points : 0; }

/// Sends the points. Without a network they are collected until there is one.
void TourneyController::sendTourneyPoints() {
  if (!VarloContext::ME->network()) return;
  // Swapped before sending, so that points won in the meantime go into the next report.
  auto points = std::exchange(pendingPoints_, make<TourneyPoints>(pendingPoints_->tourneyId));
  lastDelivery_ = DeviceClock::ME->steadySeconds();
  // Listeners must be told before `report`, because writing the message sets its points to 0.
  if (points->filled()) VarloGameEvents::TOURNEY_POINTS.dispatch(points);
  report(points);
}

/// Reports points. If this gets lost, the next status shows it, and they are reported again.
void TourneyController::report(const Ref<TourneyPoints>& points) {
  // The tally needs the number before `send` for the same reason, and `ended` must be set because
  // `failed` calls it.
  points->ended = tally_->report(points->points);
  if (!send(points)) points->failed();
}

void TourneyController::makeRoom(bool on) {
  if (services()) services()->compactTourneys(on);
}

// --- what the server says

void TourneyController::execute(const Ref<Dto>& reply) {
  if (auto queue = std::dynamic_pointer_cast<TourneyQueue>(reply)) return notifyQueue(queue);
  if (auto status = std::dynamic_pointer_cast<TourneyStatus>(reply)) return notifyTourneyStatus(status);
  if (auto ended = std::dynamic_pointer_cast<TourneyEnded>(reply)) return notifyEnded(ended->tourneyId);
  if (auto entered = std::dynamic_pointer_cast<TourneyBoughtIn>(reply)) {
    enter(entered->tourneyId);
    // Sends points that were collected while the answer was awaited, without waiting for the next
    // tick.
    updateTourneyStatus();
  } else if (auto winners = std::dynamic_pointer_cast<TourneyWinners>(reply)) {
    if (services()) services()->notifyTourneyWinners(winners);
  } else if (auto stats = std::dynamic_pointer_cast<TourneyStats>(reply)) {
    if (services()) services()->notifyTourneyStats(stats);
  } else {
    throw MorveskError(reply->toString());
  }
}

void TourneyController::notifyEnded(int tourneyId) {
  // Remembered even without a matching status, so that `notifyTourneyStatus` ignores late messages
  // about this tournament.
  endedTourneyId_ = tourneyId;
  if (!status_ || status_->tourney->tourneyId != tourneyId) return;
  drop();
  requestQueue();
}

void TourneyController::notifyQueue(const Ref<TourneyQueue>& queue) {
  queue_ = queue;
  if (game()) {
    auto own = queue->filter(*game());
    // While a tournament is active, no next one is kept, and otherwise it is the first in the
    // order of the reply.
    nextTourneyInQueue_ = own.activeTourney || own.tourneys.empty() ? nullptr : own.tourneys.front();
    if (own.activeTourney && !status_) {
      // ask for the list of tournaments again at the next tick, in case the answer to this request is lost
      queueDue_ = true;
      send(make<TourneyTopStatusRequest>(own.activeTourney->tourneyId));
      // Asks whether the player has already entered. A `TourneyBoughtIn` reply then leads to
      // `enter`.
      if (engaged()) send(make<TourneyBoughtInCheck>(own.activeTourney->tourneyId));
    }
  }
  if (services()) services()->notifyTourneyQueue(queue);
  TOURNEY_UPDATE_EVENT.dispatch();
}

void TourneyController::notifyTourneyStatus(const Ref<TourneyStatus>& status) {
  const auto& tourney = status->tourney;
  // A status that says WARMING_UP after one that said RUNNING is late and gets ignored. One that
  // says QUEUED is let through, because that phase is not active.
  bool overtaken = status_ && status_->tourney->tourneyId == tourney->tourneyId && tourney->active() &&
                   status_->tourney->phase > tourney->phase;
  if (overtaken || tourney->tourneyId == endedTourneyId_) return;
  bool first = !std::exchange(status_, status);
  if (queue_) {  // the list must not show an older state of the tournament than the room
    std::ranges::replace_if(
        queue_->tourneys, [&](const auto& known) { return known->tourneyId == tourney->tourneyId; }, tourney);
  }
  if (status->myIndex > -1) {
    // Must precede the comparison below, because it creates the tally if there is none for this
    // tournament.
    enter(tourney->tourneyId);
    auto mine = std::ranges::find(status->pos, status->myIndex, &TourneyPost::index);
    auto lost = make<TourneyPoints>(tourney->tourneyId);
    if (mine != status->pos.end()) lost->addPoints(tally_->compare((*mine)->points));
    // Goes straight to `report`, so TOURNEY_POINTS is not dispatched a second time for points that
    // listeners already know.
    if (lost->filled()) report(lost);
  }
  if (first) {
    queueDue_ = false;
    if (services()) services()->showTourneys();
    // May drop the new status at once, if the player is in another game or the tournament is over.
    // That is why `status_` is checked again below.
    updateTourneyStatus();
  }
  if (services()) services()->notifyTourneyStatus(status);
  if (status_) {
    if (!tourneyJuggler_) {
      tourneyJuggler_ = make<TourneyJuggler>();
      // Do not wait for the next regular request. Until the game knows that the tournament has started, the
      // player's rounds do not count.
      tourneyJuggler_->timeOver = {this, &TourneyController::updateTourneyStatus};
      tourneyJuggler_->start();
    }
    // Until this call the juggler has no tournament, and its `repeat` does nothing.
    tourneyJuggler_->update(tourney);
  }
  TOURNEY_UPDATE_EVENT.dispatch();
}

}  // namespace varlo
