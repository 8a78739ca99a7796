#pragma once

#include "varlo/features/bingo/feeds.h"
#include "view/images/external_images.h"

namespace varlo {

/// Loads the pictures of users before they are needed.
class ExternalImagePreLoader : public Object {
 public:
  static inline Singleton<ExternalImagePreLoader> ME;

  /// Loads the pictures of the users in the current room.
  void loadFirstTime();
  /// Finds the current room in `list` and loads the pictures of its players.
  void loadRoomFeeds(const std::vector<Ref<RoomFeed>>& list);
  /// Loads the pictures of friends in the chat. The game's own portraits need no loading.
  void loadZuvPhotos(const std::vector<UserPicture>& friends, int size);

 private:
  void loadIntern(const std::vector<std::string>& uids, const std::string& type = "large", int size = -1);
};

}  // namespace varlo
