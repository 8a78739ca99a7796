#pragma once

#include <map>

#include "domain/games/gamee.h"
#include "varlo/features/bingo/feeds.h"

namespace varlo {

/// Knows the names of missions' tasks, and opens their games.
class MissionHelper : public Object {
 public:
  static inline Singleton<MissionHelper> ME;
  MissionHelper();

  /// The game that a task's category stands for. Null when the category does not stand for a game.
  Ref<Gamee> getGame(std::string_view category) const;
  /// The name of a task's category. Empty for an unknown one.
  std::string getTaskName(std::string_view category) const;
  /// Opens a game. If another game is open, the player is asked first. For a bingo room, pass the instance
  /// that the player enters, or null for the first one.
  void goToGamee(const Ref<Gamee>& game, Ref<RoomFeed> feed = nullptr);

 private:
  void enter();
  bool allowed() const;

  /// the tasks' names as players see them; each is found by the task's category in lower case
  std::map<std::string, std::string> taskNames_;
  Ref<Gamee> game_;  ///< the game that the player wants to open, kept while he is asked to confirm
  Ref<RoomFeed> feed_;
};

}  // namespace varlo
