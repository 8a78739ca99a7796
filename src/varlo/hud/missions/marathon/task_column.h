#pragma once

#include "varlo/features/missions/missions.h"
#include "view/touchable_component.h"

namespace varlo {

/// The marathon's tasks in one game: how often the player's team has done each, and what it is worth. A tap
/// leads to the game.
class MarathonTaskComp : public TouchableComponent {
 public:
  static constexpr std::size_t MOST_TASKS = 3;

  /// The tasks, of one category, and the team's line of the ranking, if any, are read when it is drawn.
  MarathonTaskComp(int width, std::vector<const MarathonTask*> tasks, const Points* team)
      : width_(width), tasks_(std::move(tasks)), team_(team) {}

 protected:
  void draww() override;

 private:
  static constexpr int HEIGHT = 272;

  void drawPicture(const Rectangle& box);
  void drawTask(const MarathonTask& task, const Rectangle& box);

  int width_;
  std::vector<const MarathonTask*> tasks_;
  const Points* team_;
};

}  // namespace varlo
