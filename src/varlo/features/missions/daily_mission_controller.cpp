/*
 * Follows the player's progress in the daily missions, reports what he does and collects the
 * prizes. A done task calls `kick`, which tells the server, and the server's count comes back to
 * `onPoints`, where the tally shows whether kicks have to be sent again. Progress and tallies are
 * kept by mission id apart from the set, so `onMissions` removes those of missions that are gone.
 */
#include "varlo/features/missions/daily_mission_controller.h"

#include <algorithm>

#include "engine/remoting/data_handler.h"
#include "qorbin/log/errors.h"
#include "qorbin/log/utils.h"
#include "varlo/features/missions/mission_kick_processor.h"
#include "varlo/features/vip/vip_status.h"

namespace varlo {

const DailyTaskPoints& DailyMissionController::points(const DailyMission& mission) const {
  // Static, because the method returns a reference that must outlive the call.
  static const DailyTaskPoints NOTHING;
  auto found = points_.find(mission.id);
  return found == points_.end() ? NOTHING : *found->second;
}

bool DailyMissionController::accomplished() const {
  return running() && std::ranges::all_of(missions_->missions,
                                          [this](const auto& one) { return points(*one).accomplished; });
}

bool DailyMissionController::hasCategory(std::string_view category) const {
  return missions_ && std::ranges::any_of(missions_->missions,
                                          [&](const auto& one) { return one->hasCategory(category); });
}

// --- what is sent

void DailyMissionController::checkRequest() {
  // A tally that reports a loss leads to a new request even if the set has not expired. Without a
  // set nothing is requested.
  bool lost = std::ranges::any_of(tallies_, [](const auto& entry) { return entry.second.lost(); });
  if (missions_ && (missions_->expired() || lost)) request();
}

void DailyMissionController::startOver() {
  // The player has changed the account, so forget the old missions. An empty set counts as expired, and
  // `checkRequest` then requests the new ones.
  missions_ = make<DailyMissions>();
  points_.clear();
  kicked_.clear();
  tallies_.clear();
  prizes_ = {};
  checkRequest();
}

void DailyMissionController::addKickers(MissionKickProcessor& processor) {
  for (const auto& mission : missions_->missions) {
    if (points(*mission).accomplished) continue;
    processor.add(*mission->task, {this, [this, mission](int count) {
                                     // Tested at each kick and not when the processor is filled,
                                     // because the VIP status and the mission's state may change
                                     // in between. The captured reference keeps the mission alive
                                     // after a new set has replaced the old one.
                                     bool allowed = !mission->vip || VipStatus2::now().vip();
                                     if (allowed && mission->running() && !points(*mission).collected) {
                                       kick(*mission, count);
                                     }
                                   }});
  }
}

void DailyMissionController::kick(const DailyMission& mission, int count) {
  if (sendKick(make<DailyMissionKick>(mission.id, count), &tallies_[mission.id])) kicked_.insert(mission.id);
}

bool DailyMissionController::collect(const Ref<DailyMission>& mission) {
  const auto& progress = points(*mission);
  if (!progress.accomplished || progress.collected) {
    Utils::log(mission->toString());
    throw MorveskError("!accomplished || collected");
  }
  // Unlike the errors above, this can happen to a correct caller when time runs out before the
  // tap, so it is logged and answered with false.
  if (mission->expired()) {
    Utils::log(mission->toString());
    Utils::logError(MorveskError("expired"), false);
    return false;
  }
  // Noted before sending, so that the confirmation finds the mission in `prizes_`.
  prizes_.request(mission);
  send(make<DailyMissionCollect>(mission->id));
  return true;
}

// --- what comes

void DailyMissionController::registerReplies(DataHandler& engine) {
  engine.registerCommand<DailyMissions>(this, &DailyMissionController::onMissions)
      .registerCommand<DailyTaskPoints>(this, &DailyMissionController::onPoints)
      .registerCommand<DailyMissionCollected>(this, &DailyMissionController::onCollected);
}

void DailyMissionController::onMissions(const Ref<DailyMissions>& missions) {
  missions_ = missions;
  auto over = [&](const auto& entry) { return !missions->retrieve(entry.first); };
  std::erase_if(points_, over);
  std::erase_if(tallies_, over);
  MissionKickProcessor::ME->update();
}

void DailyMissionController::onPoints(const Ref<DailyTaskPoints>& news) {
  if (!missions_) throw MorveskError("progress without missions: " + news->toString());
  if (RemoteContext::ME->answersFormerSession) return Utils::log("of the last session: " + news->toString());
  auto mission = missions_->retrieve(news->missionId);
  if (!mission) return Utils::log("of another day: " + news->toString());
  // If 5 is known, an answer with 4 is dropped. An equal count goes on, as it may bring other
  // changes.
  int before = points(*mission).count;
  if (news->count < before) return;  // ignore this answer, because a newer one has arrived before it
  // The new object replaces the stored one and its collected mark, so the mark is set again for a
  // booked prize.
  if (prizes_.booked(mission->id)) news->collected = true;
  points_[mission->id] = news;
  MISSION_UPDATE_EVENT.dispatch(mission, news->count > before && kicked_.contains(mission->id));
  int missing = tallies_[mission->id].compare(news->count);
  // Sends again only what the tally finds missing, and nothing once the mission is accomplished.
  if (missing > 0 && !news->accomplished) kick(*mission, missing);
}

void DailyMissionController::onCollected(const Ref<DailyMissionCollected>& collected) {
  int id = collected->missionId;
  // The mission comes from `prizes_` and not from the current set, so the money is booked even if
  // a new set has arrived. A repeated confirmation ends here and books nothing more.
  auto mission = prizes_.confirm(id);
  if (!mission) return Utils::log("already collected: " + collected->toString());
  if (auto progress = points_.find(id); progress != points_.end()) progress->second->collected = true;
  book(*mission->money);
  if (missions_->retrieve(id)) MISSION_UPDATE_EVENT.dispatch(mission, false);
  MissionKickProcessor::ME->update();
}

}  // namespace varlo
