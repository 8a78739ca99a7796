#pragma once

#include <optional>
#include <vector>

#include "varlo/hud/chat/feed/feed_item.h"

namespace varlo {

/// What the player has written in one chat and the server has not echoed. It stands at the end of the feed.
class WaitingPosts {
 public:
  struct Post : Object {
    int receipt = 0;
    std::string text;
    Date local;
    std::optional<double> failedAfter;  ///< the server's time of the chat's last message, when it failed
  };

  void add(int receipt, std::string text, Date local);
  /// Forgets one that was delivered, and marks one that was not. False when it is none of these.
  bool settle(int receipt, bool delivered, double lastMessageTime);
  /// The server has this message of the player's: a failed one with that text has arrived after all, or was
  /// written again.
  void arrived(const std::string& text, double time);
  void forget(const Post& post);
  void clear() { posts_.clear(); }

  const std::vector<Ref<Post>>& posts() const { return posts_; }

 private:
  std::vector<Ref<Post>> posts_;
};

}  // namespace varlo
