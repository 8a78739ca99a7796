#pragma once

#include "varlo/features/missions/mission_keeper.h"

namespace varlo {

/// The three daily missions. The server sends the first set by itself. A new one is requested only when the
/// old one has expired.
class DailyMissionController : public MissionKeeper {
 public:
  static inline Singleton<DailyMissionController> ME;

  /// Dispatched when there is news of a mission. The values are the mission, and whether the player has just
  /// made progress in it.
  Event<const Ref<DailyMission>&, bool> MISSION_UPDATE_EVENT{"MISSION_UPDATE_EVENT"};

  /// The current set, or null.
  const Ref<DailyMissions>& getMissions() const { return missions_; }
  /// The player's progress: how often he has done the mission's task. 0 until the server reports it.
  const DailyTaskPoints& points(const DailyMission& mission) const;

  bool engaged() const { return missions_ != nullptr; }
  bool running() const override { return missions_ && missions_->running(); }
  /// Whether all missions of the current set are accomplished.
  bool accomplished() const;
  bool hasCategory(std::string_view category) const override;

  void request() override { send(make<DailyMissionsRequest>()); }
  void checkRequest() override;
  void kick(const DailyMission& mission, int count);
  /// Requests the prize. It is booked when the server has confirmed it. False when the mission has expired.
  /// Throws when it is not accomplished or was collected before.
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
  std::map<int, Ref<DailyTaskPoints>> points_;  ///< by mission id
  std::set<int> kicked_;                        ///< ids of missions whose progress is shown in a banner
  std::map<int, Tally> tallies_;                ///< by mission id
  MissionPrizes<DailyMission> prizes_;
};

}  // namespace varlo
