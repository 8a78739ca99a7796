#pragma once

#include <unordered_map>

#include "varlo/features/missions/missions.h"
#include "varlo/games/game_events.h"

namespace varlo {

/// Turns game events into kicks, one for each task that counts the event. When the first mission arrives,
/// this takes the place of the base class, which ignores all events.
class MissionKickProcessor : public MissionEventProcessor {
 public:
  static inline SingletonAs<MissionKickProcessor, MissionEventProcessor> ME;

  /// Updates the list of tasks for which the player's actions must be reported. The mission controllers call
  /// this when their mission has changed.
  void update();
  /// Adds a mission's task to the list that each `update` builds anew. When the player does what the task
  /// asks for, `kick` is called with the number of times. The task must exist until the next `update`.
  void add(const MissionTask& task, Callback<int> kick);

  void process(GameEvent& event, const Value::List& args) override;

 private:
  struct MissionGameEventKicker {
    const MissionTask* task;
    Callback<int> kick;
  };
  std::unordered_map<const GameEvent*, std::vector<MissionGameEventKicker>> kickers_;
};

}  // namespace varlo
