#pragma once

#include "varlo/features/missions/missions.h"
#include "varlo/hud/missions/marathon/marathon_page.h"

namespace varlo {

class CountdownText;

/// Name, time, tasks and ranking of the marathon. While there is no marathon, a box asks the player to create
/// or manage the team in the bar below it.
class MarathonsFullComp : public MarathonPage {
 public:
  static constexpr int PODIUM = 3;
  static constexpr int MAX_TEAMS_LIST = 8;
  /// The ranking shows the three best teams, and below them some of the others, because there is no room for
  /// all. Returns the index of the first of these others. It is chosen so that the player's team is visible.
  static int firstLowerRow(int teams, int myPosition);

  MarathonsFullComp() : MarathonPage("marathon") {}

  /// Shows `marathon`. If it is null, stops the countdown and changes nothing else.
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
  Ref<Component> details_;  ///< tasks and ranking, which are rebuilt by each update
  Ref<Component> editBox_;
  Ref<MorveskTextField> editLabel_;
};

}  // namespace varlo
