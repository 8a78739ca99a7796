#pragma once

#include <optional>
#include <vector>

#include "varlo/hud/chat/feed/feed_item.h"

namespace varlo {

/// Messages that the player has sent to a chat and the server has not returned yet. They are shown at the end
/// of the conversation.
class WaitingPosts {
 public:
  struct Post : Object {
    int receipt = 0;
    std::string text;
    Date local;
    /// Set when the message could not be sent: the time of the chat's last message at that moment. A later
    /// message with the same text may be this one, which has arrived after all.
    std::optional<double> failedAfter;
  };

  void add(int receipt, std::string text, Date local);
  /// Call this when the result of sending a post is known. Removes the post if it was delivered. Otherwise
  /// marks it as failed. `receipt` is the post's number on this device. False when the post belongs to
  /// another chat.
  bool settle(int receipt, bool delivered, double lastMessageTime);
  /// Call this for each message of the player from the server. Removes a failed post with the same text,
  /// because it has arrived after all or was sent again.
  void arrived(const std::string& text, double time);
  void forget(const Post& post);
  void clear() { posts_.clear(); }

  const std::vector<Ref<Post>>& posts() const { return posts_; }

 private:
  std::vector<Ref<Post>> posts_;
};

}  // namespace varlo
