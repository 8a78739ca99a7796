#pragma once

#include <unordered_map>

#include "varlo/features/missions/missions.h"
#include "varlo/games/game_events.h"

namespace varlo {

/// Turns the game's events into kicks: one for each task that counts the event. It takes the place of the idle
/// processor when the first mission has come.
class MissionKickProcessor : public MissionEventProcessor {
 public:
  static inline OneOf<MissionKickProcessor, MissionEventProcessor> ME;

  /// Asks the four controllers anew which tasks count. They call it when their record has changed.
  void update();
  /// `kick` gets the count of each event that fits the task, which must live until the next `update`.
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
