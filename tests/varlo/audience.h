#pragma once

#include <map>

#include "domain/context/game_services.h"
#include "domain/player/player_info.h"
#include "platform/core/clock.h"
#include "varlo/features/tourneys/tourney.h"
#include "varlo/features/tourneys/tourney_controller.h"
#include "varlo/games/game_events.h"
#include "varlo/zavi/play/buttons_controller.h"
#include "varlo/zavi/play/round_motion.h"
#include "varlo/zavi/screen/balls/ball_controller.h"
#include "varlo/zavi/screen/panel/button_panel.h"
#include "varlo/zavi/session/zavi_engine.h"

namespace varlo::zavi {

/// Hears what the game tells the missions and the tournament, and compares it with the balls that have landed.
class Audience : public VarloGameEventsController {
 public:
  static inline SingletonAs<Audience, GameEventsController> ME;

  /// Call this when the player has paid for a round.
  void beginRound() {
    round_ = ZaviEngine::ME->round;
    coins_ = 0;
    pointsBefore_ = points();
    const auto& status = TourneyController::ME->status();
    bool runs = status && status->tourney->phase == Tourney::RUNNING && PlayerInfo::ME->connectedPlayer();
    tourney_ = runs ? status->tourney->context->type : nullptr;
  }

  /// Whether missions and tournament know what the landed balls have won, and nothing else.
  bool knowsWhatHasLanded() const {
    if (!round_) return true;
    const auto* playback = RoundMotion::ME.get();
    bool plays = playback && playback->state() != RoundMotion::State::IDLE;
    // who has left the round has won all of it
    if (coins_ != (plays ? playback->payout() : round_->payout())) return false;
    // Between two rounds, a race may bring more points, and a jackpot depends on the host.
    bool jackpot = round_->jackpot() && GameServices::ME->vipStars() > 0;
    if (!tourney_ || !plays || !landed() || jackpot) return true;
    int won = 0;
    for (const Draw& draw : std::span(round_->draws()).first(*landed())) won += pointsFor(draw);
    return points() - pointsBefore_ == won;
  }

  void delegate(GameEvent& event, const Value::List& args) override {
    if (&event == &VarloGameEvents::ZAVI_PAYOUT) coins_ += args.at(0).toInt();
    if (&event == &VarloGameEvents::TOURNEY_POINTS) {
      // Seconds from one tournament to the next. After that, the host takes no more points.
      constexpr int PERIOD = 720;
      auto report = args.at(0).object<TourneyPoints>();
      sent_ += report->points;
      if (DeviceClock::ME->now() / 1000 / PERIOD == report->tourneyId)
        sentFor[report->tourneyId] += report->points;
    }
    VarloGameEventsController::delegate(event, args);
  }

  std::map<int, int> sentFor;  ///< the points that the game has reported, by the id of the tournament

 private:
  int points() const { return sent_ + TourneyController::ME->unsentPoints(); }
  int pointsFor(const Draw& draw) const {
    int stake = round_->terms().unitaryStake;
    if (tourney_->pointsMode()) {
      int fish = draw.cardMatches.cashFishCollected ? StatsMoney::CASH_TO_COINS / stake : 0;
      return draw.additionalPayout() / stake + fish;
    }
    int doubles = 0;
    auto count = [&](const CardMatches& card) {
      for (const Pattern& pattern : card.newPatterns) doubles += pattern.group == PatternGroup::DOUBLE_LINE;
    };
    count(draw.cardMatches);
    for (const CardMatches& other : draw.settled) count(other);
    return doubles * tourney_->getPatternPoints("DOUBLE");
  }
  /// How many balls of the running round have landed. No value while one may be in the air.
  std::optional<int> landed() const {
    using State = RoundMotion::State;
    auto state = RoundMotion::ME->state();
    if (state == State::HALTED && ButtonPanel::ME->playButton->enabled())
      return BallController::ME->triggers();
    bool all = state == State::BEFORE_OFFER || state == State::OFFERING || state == State::COLLECTING;
    return all ? std::optional(round_->ballsDrawn()) : std::nullopt;
  }

  Ref<Round> round_;
  Ref<TourneyType> tourney_;  ///< the kind of tournament for which the round counts, or null
  int coins_ = 0;             ///< what the missions have heard of this round
  int sent_ = 0;
  int pointsBefore_ = 0;
};

}  // namespace varlo::zavi
