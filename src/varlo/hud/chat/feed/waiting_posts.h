#pragma once

#include <optional>
#include <string>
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
    /// Only set when sending has failed: the time of the chat's last message at that moment. A newer message
    /// of the player with the same text shows that this one has arrived after all, or was sent again.
    std::optional<double> failedAfter;
  };

  void add(int receipt, std::string text, Date local);
  /// Call this when it is known whether the message with the number `receipt` was delivered. If it was,
  /// removes it from this list. Otherwise marks it as failed. False when the message is not in this list.
  bool settle(int receipt, bool delivered, double lastMessageTime);
  /// Call this for each of the player's own messages in the chat. Removes a failed post with the same text:
  /// it has arrived after all, or was sent again.
  void arrived(const std::string& text, double time);
  void forget(const Post& post);
  void clear() { posts_.clear(); }

  const std::vector<Ref<Post>>& posts() const { return posts_; }

  std::string draft;  ///< what he has typed and not sent, while another chat is open

 private:
  std::vector<Ref<Post>> posts_;
};

}  // namespace varlo
