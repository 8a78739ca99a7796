#pragma once

#include "varlo/hud/live/feature_card.h"

namespace varlo {

class DailyMission;
class MotionMoney3d;

/// The three daily missions side by side. A tap opens a mission's game, or collects the prize if the mission
/// is accomplished.
class DailyMissionFeatureCard : public FeatureCard {
 protected:
  void build() override;
  void onUpdate() override;

 private:
  void onMission(const Ref<DailyMission>& mission);
  void addTile(const Ref<DailyMission>& mission);
  void addOpenLook(Component& tile, const Ref<DailyMission>& mission);
  void addCollectLook(Component& tile, const Ref<DailyMission>& mission);
  void addName(Component& tile, const DailyMission& mission);
  void collectMission(const Ref<DailyMission>& mission);

  Ref<MotionMoney3d> motionMoney3d_;
  int collecting_ = -1;  ///< id of the mission whose money is flying
};

}  // namespace varlo
