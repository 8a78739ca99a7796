#pragma once

#include "varlo/features/missions/missions.h"
#include "varlo/hud/missions/marathon/marathon_page.h"

namespace varlo {

class CountdownText;

/// The marathon's name, its time, its tasks and its ranking. Until one is known, a box stands in for them that
/// points to the team below.
class MarathonsFullComp : public MarathonPage {
 public:
  static constexpr int PODIUM = 3;
  static constexpr int MAX_TEAMS_LIST = 8;
  /// The index of the first of the lower rows, which keep the player's team in sight.
  static int firstLowerRow(int teams, int myPosition);

  MarathonsFullComp() : MarathonPage("marathon") {}

  /// With null the countdown stops, and all else stays.
  void update(const Ref<Marathon>& marathon);
  void updateMyMarathonTeam(const Ref<MarathonTeam>& team);

 protected:
  void draww() override;

 private:
  static constexpr std::size_t MOST_COLUMNS = 3;

  void drawTasks(const Marathon& marathon);
  void drawRanking(const Marathon& marathon);
  void startCountdown(const Marathon& marathon);

  Ref<CountdownText> time_;
  Ref<Component> details_;  ///< tasks and ranking, built anew at each update
  Ref<Component> editBox_;
  Ref<MorveskTextField> editLabel_;
};

}  // namespace varlo
