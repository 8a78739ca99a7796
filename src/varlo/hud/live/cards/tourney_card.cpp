/*
 * Shows the first tournament of the controller's queue according to its phase, and the remaining
 * ones in a schedule. Each update reads the queue again and names the time of the next redraw.
 * When that time is over, the card requests a new queue; the controller's update event also
 * redraws it. A tap leads to the game, to a notice or to a download, depending on access, assets
 * and phase.
 */
#include "varlo/hud/live/cards/tourney_card.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/context/platform_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/user_info.h"
#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "platform/data/unicode.h"
#include "qorbin/time/time_utils.h"
#include "varlo/components/common_particle.h"
#include "varlo/components/mission_helper.h"
#include "varlo/features/tourneys/tourney.h"
#include "varlo/features/tourneys/tourney_controller.h"
#include "varlo/games/levels.h"
#include "varlo/hud/live/card_widgets.h"
#include "varlo/hud/tourneys/bar_pieces.h"
#include "varlo/navigation/screens.h"

namespace varlo {

void TourneyFeatureCard::build() {
  setBackground("feature_tourney_bg");
  shine_ = make<CommonParticle>("missionCollect", this, 138, 140);
  shine_->start(6);
  schedule_ = addComp(make<SchedulePanel>("NextTourneys"));
  TourneyController::ME->TOURNEY_UPDATE_EVENT.listen({this, &FeatureCard::update});
}

// An absent or empty queue removes the card. After this check `front()` and `subspan(1)` are
// valid; with a single tournament the schedule just gets an empty list.
void TourneyFeatureCard::onUpdate() {
  auto queue = TourneyController::ME->getQueue();
  if (!queue || queue->tourneys.empty()) return drop();
  const auto& head = queue->tourneys.front();
  addTournamentIcon(*head->context->game);
  addTitle(Dictio::upper("tourney") + " - " + describedRoomName(head->context->game->id), WORDS, END);
  addPhase(head);
  double seconds = head->millisToNextPhase() / 1000;
  if (head->phase == Tourney::RUNNING) {
    // the pot grows now, so ask for it as often as in the room
    seconds = std::min(seconds, TourneyController::UPDATE_INTERVAL_IN_SECS - head->age());
  }
  // `addPhase` may have named a time through its countdown already, and the earlier one counts.
  // With 90 seconds to the finish but 15 to the next pot request, the card is redrawn after the
  // 15. A time that has passed does no harm, because `awaitNews` raises negative values to 0.
  updateIn(seconds);
  // Captures `head` by value, so the tournament stays alive for the tap even if the queue is
  // replaced meanwhile.
  addTapArea({this, [this, head] { enter(*head); }}, {0, 0, END, CARD_HEIGHT});

  std::vector<SchedulePanel::NextListItems> rows;
  for (const auto& next : std::span(queue->tourneys).subspan(1)) {
    auto room = VarloStatics::getGameName(next->context->game->id);
    rows.push_back({TimeUtils::formaterHours(next->startDate) + " - " + room, *next->pool});
  }
  schedule_->update(rows);
}

/// Adds the emblem of the tournament's game, or a general one.
void TourneyFeatureCard::addTournamentIcon(const Gamee& game) {
  // Only playable games use an emblem of their own, found by the lower-case id: "Abc" gives
  // "torneioicabc".
  auto emblem = GameLevelsController::playable(game) ? "torneioic" + lowerCase(game.id) : "selo_promo";
  contentHolder->addImage(emblem, {{SCALE, 1.16}}, Lettering::around(138, 152));
}

void TourneyFeatureCard::addPhase(const Ref<Tourney>& head) {
  constexpr Rectangle TIME{WORDS, 190, END - WORDS, 52};
  // The countdown hands over seconds but `timeCode` takes milliseconds, so 90 becomes 90000.
  auto clock = [](std::int64_t seconds) { return TimeBar::timeCode(static_cast<double>(seconds * 1000)); };
  if (head->phase == Tourney::COOLING_DOWN) {
    addLine({WORDS, 68, END - WORDS, 40}, Dictio::upper("result"), 28);
    double y = 112;
    for (const auto& post : {head->p1, head->p2, head->p3}) {
      if (post && post->uinfo) addResult(*post, y);
      // Moves on even when a winner is missing, so each place keeps its row: 112, 168 and 224.
      y += 56;
    }
    return;
  }
  addLine({WORDS, 72, END - WORDS, 40}, Dictio::upper("Pot"), 28, GOLDEN);
  contentHolder->addComp(make<MoneyLine>(*head->pool, 58), {{X, (WORDS + END) / 2}, {Y, 146}});
  if (head->phase == Tourney::QUEUED) {
    addLine(TIME, Dictio::upper("StartsAt") + " " + TimeUtils::formaterHours(head->startDate), 34);
  } else if (head->phase == Tourney::WARMING_UP) {
    addCountdown(TIME, "soon", head->millisToStart() / 1000, 34, "center", clock);
  } else if (head->phase == Tourney::RUNNING) {
    addCountdown(TIME, "endsIn", head->millisToFinish() / 1000, 34, "center", clock);
    addTimeBar(head);
  } else {
    addLine(TIME, Dictio::upper("tourneyEnded"), 30);
  }
}

void TourneyFeatureCard::addTimeBar(const Ref<Tourney>& head) {
  auto bar = contentHolder->addComp(make<CardBar>(380, 28, head->millisToFinishFraction()),
                                    {{X, WORDS + 25}, {Y, 246}});
  // Refills the bar as time passes. The count is one more than the whole seconds left, so 4500 ms
  // give 4 + 1 = 5 steps and the last one falls after the finish. A finish in the past still gives
  // one step. The bar is captured as a raw pointer because its own steps holding a `Ref` to it
  // could keep it alive.
  bar->playSteps({{1.0,
                   {bar.get(), [bar = bar.get(), head] { bar->fill(head->millisToFinishFraction()); }},
                   static_cast<int>(std::max(head->millisToFinish(), 0.0) / 1000) + 1,
                   1.0}});
}

// `post.uinfo` must not be null; `addPhase` checks this before the call. `index` counts from 0, so
// the winner's row shows "1º". Without a prize the row has no amount.
void TourneyFeatureCard::addResult(const TourneyPost& post, double y) {
  contentHolder->addImage("feature_list_band", {{X, WORDS}, {Y, y}, {WIDTH, END - WORDS - 10}, {HEIGHT, 50}});
  addLine({WORDS + 6, y, 56, 48}, std::to_string(post.index + 1) + "º", 30, GOLDEN);
  addLine({WORDS + 64, y, 206, 48}, post.uinfo->displayName(), 28, LIGHT, "left");
  if (post.prize) contentHolder->addComp(make<MoneyLine>(*post.prize, 28), {{X, END - 84}, {Y, y + 25}});
}

/// Asks the server for the next tournaments. Otherwise the card would wait for some minutes, because outside
/// of the room they are requested rarely.
void TourneyFeatureCard::onTimeOver() { TourneyController::ME->requestQueue(); }

// The order of the checks matters: access comes first, so that no assets are loaded for a game the
// player may not enter, and the phase comes last. The callbacks hold `game` and not `head`, which
// is only a reference and may be gone when they run.
void TourneyFeatureCard::enter(const Tourney& head) {
  auto game = head.context->game;
  auto& context = *VarloContext::ME;
  auto& device = *context.platformServices();
  if (!GameLevelsController::ME->testAccess(*game)) return Screens::ME->VIP_ONLY.trigger();
  if (GameLevelsController::playable(*game) && context.mobile() &&
      !device.checkMobGameAssets(lowerCase(game->id), {}, *game)) {
    // Returns before the phase is looked at. The game is opened by the callback handed to the
    // loader.
    return device.loadGameAssets(Screens::ME->resolvePrimaryScreen(*game),
                                 {navigator(), [game] { navigator()->triggerDeepLinkGame(*game); }});
  }
  Callback<> goThere{MissionHelper::ME.get(), [game] { MissionHelper::ME->goToGamee(game); }};
  if (head.phase == Tourney::RUNNING) return goThere();
  // Depends on the order of the phases in the enum: those from COOLING_DOWN on count as ended, the
  // earlier ones as not started.
  const char* key = head.phase >= Tourney::COOLING_DOWN ? "tourneyEnded" : "tourneynotstarted";
  // The player is in this game already, so the notice comes without the offer to change the game.
  if (navigator()->primary()->gamee == game.get()) return hud<NoticeServices>()->addHudMessage(key);
  hud<NoticeServices>()->addHudMessage(
      Dictio::upper(key), Dictio::get("changegame") + " " + describedRoomName(game->id), goThere, true);
}

}  // namespace varlo
