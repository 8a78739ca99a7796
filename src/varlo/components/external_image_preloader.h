#pragma once

#include "varlo/features/bingo/feeds.h"
#include "view/images/external_images.h"

namespace varlo {

/// Fetches the pictures of people before they are shown.
class ExternalImagePreLoader : public Object {
 public:
  static inline One<ExternalImagePreLoader> ME;

  /// Of those in the current room.
  void loadFirstTime();
  /// Of those in the feeds that belong to the current room.
  void loadRoomFeeds(const std::vector<Ref<RoomFeed>>& list);
  /// Of the friends in a list of chats, by their pictures; only a social network's have to be fetched.
  void loadZuvPhotos(const std::vector<UserPicture>& friends, int size);

 private:
  void loadIntern(const std::vector<std::string>& uids, const std::string& type = "large", int size = -1);
};

}  // namespace varlo
