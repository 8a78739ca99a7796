/*
 * Collects a VIP player's contributions, keeps the jackpot value that the server reports, and pays
 * the jackpot out. Spent coins add to the juice, and the next `ZaviJackpotRequest` takes it along.
 * Winning has two steps: the engine calls `activate` with the draw that fills a card, and
 * `WinReporter` calls `unlock` when that ball lands. The engine resets the lock at the start of
 * each round, before it books the first prizes.
 */
#include "varlo/zavi/session/jackpot.h"

#include <cmath>
#include <limits>

#include "domain/context/context.h"
#include "domain/context/game_services.h"
#include "domain/context/hud_services.h"
#include "domain/player/user_info.h"
#include "platform/core/clock.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "varlo/features/bingo/jackpots.h"
#include "varlo/games/games.h"
#include "varlo/games/stats_actions.h"

namespace varlo::zavi {

namespace {
bool playsForJackpot() { return GameServices::ME->vipStars() > 0; }

/// Rounds up to a whole amount. Amounts of money have 32 bits, so a greater result becomes the greatest
/// possible amount.
int wholeCash(double cash) {
  return static_cast<int>(std::min<double>(std::ceil(cash), std::numeric_limits<std::int32_t>::max()));
}
}  // namespace

// --- messages

ZaviRequest::ZaviRequest()
    : GameRequest(ZaviVBB::ME, Context::gameWelcome ? Context::gameWelcome->gameSessionId : "") {}

void ZaviJackpotRequest::fields(Fields& f) {
  ZaviRequest::fields(f);
  // Taking the juice empties the session's counter. The request therefore keeps the amount, so
  // writing it again sends the same number instead of 0.
  if (f.writing() && !juice_) juice_ = ZaviJackpotSession::ME->consumeJuice();
  std::int32_t juice = juice_.value_or(0);
  f.int32("juice", juice);
}

void ZaviJackpotNotification::fields(Fields& f) {
  ZaviRequest::fields(f);
  f.int32("value", value);
}

void ZaviJackpotWinner::fields(Fields& f) {
  f.int32("value", value);
  f.int32("millisAgo", millisAgo_);
  f.object("uinfo", uinfo);
}

void ZaviJackpot::fields(Fields& f) {
  double value = cashValuee_;
  f.float32("cashValue", value);
  f.objects("winners", winners);
  if (!f.reading()) return;
  if (winners.size() > 3) winners.resize(3);
  lastUpdate_ = DeviceClock::ME->steady();
  // The fraction is dropped, so 10.9 becomes 10. A value below 10 is logged and replaced by the
  // default of 30.
  if (value >= 10) {
    cashValuee_ = wholeCash(std::trunc(value));
  } else {
    Utils::log("cashValuee=" + logText(std::trunc(value)));
    cashValuee_ = DEFAULT_VALUE;
  }
}

// --- what it is worth

bool ZaviJackpot::validUpdate() const {
  return lastUpdate_ && DeviceClock::ME->steady() - *lastUpdate_ < Statics::HOUR;
}

int ZaviJackpot::percentage() const {
  constexpr std::array<int, STAKES.size()> PERCENTAGES{10, 30, 100, 200, 300};
  const auto& newRound = ZaviEngine::ME->newRound;
  if (!newRound) Utils::log("ZaviEngine.ME=" + std::string(classOf(*ZaviEngine::ME)));
  return PERCENTAGES.at(newRound ? newRound->stakeIndex() : 0);
}

// The result is rounded up: a jackpot of 45 at the first stake is 10 percent, 4.5, and so 5. At
// the highest stake the same jackpot is worth 135.
int ZaviJackpot::cashValue() const { return wholeCash(cashValuee_ * (percentage() / 100.0)); }

int ZaviJackpot::cashValueForNotification() const {
  if (!ZaviEngine::ME->newRound) MorveskError::dump("ZaviEngine.ME=" + std::string(classOf(*ZaviEngine::ME)));
  return cashValue();
}

// --- the session

ZaviJackpotSession::ZaviJackpotSession() {
  // The engine reaches the jackpot only through this pointer, so no full card can win it before
  // this session exists.
  ZaviEngine::ME->linkage = this;
  ZaviEngine::ME->SPENT.listen({this, &ZaviJackpotSession::addJuice});
}

void ZaviJackpotSession::addJuice(int coins) {
  constexpr double FULL = std::numeric_limits<std::int32_t>::max() - 10'000;
  // 100 coins add 3.33. `consumeJuice` then returns 3, and the 0.33 is gone.
  if (playsForJackpot() && juice_ < FULL) juice_ += std::abs(coins / 30.0);
}

int ZaviJackpotSession::consumeJuice() { return wholeCash(std::trunc(std::exchange(juice_, 0))); }

void ZaviJackpotSession::jackpot(const Ref<ZaviJackpot>& reply) {
  // `next_` is null only before the first reply. A later reply replaces one that is still waiting.
  bool first = !std::exchange(next_, reply);
  if (first || !ZaviEngine::ME->round) walkJackpot();
}

void ZaviJackpotSession::walkJackpot() {
  if (next_) current_ = next_;
}

void ZaviJackpotSession::request() {
  if (const auto& source = VarloContext::ME->engineDataSource) source->send(make<ZaviJackpotRequest>());
}

void ZaviJackpotSession::activate(int drawIndex) {
  if (playsForJackpot()) lockDrawIndex_ = drawIndex;
}

StatsMoney ZaviJackpotSession::unlock(int drawIndex) {
  if (drawIndex != lockDrawIndex_ || !playsForJackpot()) return {};
  // Clearing the lock first makes the draw pay only once.
  lockDrawIndex_ = -1;
  double markup = 1 + 0.01 * JackpotMarkupController::ME->myPercentageMarkup();
  // With a markup of 25 percent, a value of 10 becomes 12.5 and is paid as 13.
  auto won = StatsMoney::makeCash(wholeCash(current_->cashValue() * markup), &VarloStatsAction::ZAVI_JACKPOT);
  hud()->addMoney(won.action, won);
  if (const auto& source = VarloContext::ME->engineDataSource) {
    source->send(make<ZaviJackpotNotification>(current_->cashValueForNotification()));
  }
  return won;
}

}  // namespace varlo::zavi
