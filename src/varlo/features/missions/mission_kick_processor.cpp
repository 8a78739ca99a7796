/*
 * Keeps a map from game events to the tasks that count them, and calls the tasks' callbacks when
 * such an event occurs. `update` empties the map and lets the keepers of running missions refill
 * it through `add`; `process` then looks events up in it.
 */
#include "varlo/features/missions/mission_kick_processor.h"

#include "domain/varlo_statics.h"
#include "qorbin/log/errors.h"
#include "qorbin/log/utils.h"
#include "varlo/features/missions/daily_mission_controller.h"
#include "varlo/features/missions/promo_controller.h"
#include "varlo/features/missions/team_controllers.h"

namespace varlo {

void MissionKickProcessor::update() {
  // Without this, tasks added by an earlier `update` would stay, and one action would be reported
  // twice.
  kickers_.clear();
  MissionKeeper* const keepers[] = {DailyMissionController::ME.get(), MarathonController::ME.get(),
                                    JamboreeController::ME.get(), PromoController::ME.get()};
  for (auto* keeper : keepers) {
    if (keeper->running()) keeper->addKickers(*this);
  }
}

void MissionKickProcessor::add(const MissionTask& task, Callback<int> kick) {
  if (!task.checkVersionTag()) {
    return Utils::log("VTAG HIGHER THAN MINE " + task.task + " " + std::to_string(task.vtag) + ":" +
                      std::to_string(VersionTag::ME->version()));
  }
  const auto* event = GameEvent::map(task.task);
  if (!event) return Utils::logError(MorveskError("cannot map game event:" + task.task), false);
  kickers_[event].push_back({&task, std::move(kick)});
}

void MissionKickProcessor::process(GameEvent& event, const Value::List& args) {
  auto found = kickers_.find(&event);
  if (found == kickers_.end()) return;
  // A `multiple` event carries its number as the first argument: {3} leads to `kick(3)`. If no
  // int32 is there, the count is 0.
  int count = 1;
  if (event.multiple()) {
    const auto* whole = args.empty() ? nullptr : args[0].as<std::int32_t>();
    count = whole ? *whole : 0;
  }
  for (const auto& [task, kick] : found->second) {
    if (task->checkTask(args)) kick(count);
  }
}

}  // namespace varlo
