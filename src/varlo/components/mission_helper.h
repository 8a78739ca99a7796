#pragma once

#include <map>

#include "domain/games/gamee.h"
#include "varlo/features/bingo/feeds.h"

namespace varlo {

/// Names the tasks of missions and takes the player to their games.
class MissionHelper : public Object {
 public:
  static inline One<MissionHelper> ME;
  MissionHelper();

  /// Null when the category is no game.
  Ref<Gamee> getGame(std::string_view category) const;
  /// Empty for an unknown category.
  std::string getTaskName(std::string_view category) const;
  /// From the lobby at once; from another game the player is asked first. When the game is the one on show, the
  /// pages over it close. Without a feed the room's first instance is taken.
  void goToGamee(const Ref<Gamee>& game, Ref<RoomFeed> feed = nullptr);

 private:
  void enter();
  bool allowed() const;

  std::map<std::string, std::string> taskNames_;  ///< by lower-case category
  Ref<Gamee> game_;                               ///< of the last journey, as the next
  Ref<RoomFeed> feed_;
};

}  // namespace varlo
