#pragma once

#include <vector>

#include "varlo/components/scroll/scroll_view.h"
#include "varlo/hud/chat/feed/bubbles.h"

namespace varlo {

/// The scrolling list of a conversation. It knows the heights of all items, but only visible ones have a
/// component. So long conversations are as fast as short ones.
class Feed : public ScrollView {
 public:
  explicit Feed(double height);

  /// Fills the list with the messages of a chat. Scrolls to the first unread message, or to the newest if all
  /// have been read.
  void load(std::vector<FeedItem> items);
  /// Updates the conversation. Scrolls to new messages, unless the player is reading older ones.
  void update(std::vector<FeedItem> items);
  /// Makes the next update of the chat scroll to the newest message, even if the player is reading older
  /// ones.
  void follow() { autoScroll_ = true; }
  /// Changes the height of the chat's list of messages. The lowest visible message stays at the lower edge.
  void fit(double height);
  void reset();

  const std::vector<FeedItem>& items() const { return items_; }
  Event<const Ref<Object>&> TAPPED{"TAPPED"};  ///< this message was tapped, for example to send it again

  void dispose() override;

 protected:
  void draww() override;

 private:
  class Slot;
  void stack(std::vector<FeedItem> items);
  int heightOf(const FeedItem& item);
  void fill(std::size_t index, Component& row);

  std::vector<FeedItem> items_;
  std::vector<int> heights_;
  MessageZuvComponentCache cache_;
  bool autoScroll_ = true;
};

}  // namespace varlo
