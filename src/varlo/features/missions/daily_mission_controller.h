#pragma once

#include <set>

#include "varlo/features/missions/mission_keeper.h"

namespace varlo {

/// The day's three missions. The first set comes unasked; only one that has expired is asked for again.
class DailyMissionController : public MissionKeeper {
 public:
  static inline One<DailyMissionController> ME;

  /// A mission has come further or was collected. `kicked`: the player has just done that, in this run.
  Event<const Ref<DailyMission>&, bool> MISSION_UPDATE_EVENT{"MISSION_UPDATE_EVENT"};

  /// Null until the first set has come.
  const Ref<DailyMissions>& getMissions() const { return missions_; }
  /// How far that one is; at 0 while the server has not said.
  const DailyTaskPoints& points(const DailyMission& mission) const;

  bool engaged() const { return missions_ != nullptr; }
  bool running() const override { return missions_ && missions_->running(); }
  /// All of a running set.
  bool accomplished() const;
  bool hasCategory(std::string_view category) const override;

  void request() override { send(make<DailyMissionsRequest>()); }
  void checkRequest() override;
  void kick(const DailyMission& mission, int count);
  /// Asks for its money, which is booked when the server agrees. False when it has expired; throws when it is
  /// not accomplished, or collected.
  bool collect(const Ref<DailyMission>& mission);

 protected:
  void registerReplies(DataHandler& engine) override;
  void poll(int) override { checkRequest(); }
  bool outdated() const override { return missions_ && missions_->outdated(); }
  void startOver() override;
  void addKickers(MissionKickProcessor& processor) override;

 private:
  void onMissions(const Ref<DailyMissions>& missions);
  void onPoints(const Ref<DailyTaskPoints>& points);
  void onCollected(const Ref<DailyMissionCollected>& collected);

  Ref<DailyMissions> missions_;
  // By the mission's id. They outlive a set, since an answer may come after the next one.
  std::map<int, Ref<DailyTaskPoints>> points_;
  std::set<int> kicked_;
  std::map<int, StatsMoney> asked_;  ///< the money of collects that wait for their confirmation
  std::set<int> booked_;
};

}  // namespace varlo
