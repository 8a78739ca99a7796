#pragma once

#include "varlo/features/missions/missions.h"
#include "view/touchable_component.h"

namespace varlo {

/// The marathon's tasks for a game, with their points and how often the player's team has accomplished them.
/// A tap opens the game.
class MarathonTaskComp : public TouchableComponent {
 public:
  static constexpr std::size_t MOST_TASKS = 3;

  /// All `tasks` must have the same `category` (the game), because they share one picture. `team` has the
  /// results of the player's team; null when there are none.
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
