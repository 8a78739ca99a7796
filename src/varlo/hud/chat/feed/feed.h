#pragma once

#include <vector>

#include "varlo/components/scroll/scroll_view.h"
#include "varlo/hud/chat/feed/bubbles.h"

namespace varlo {

/// The column of a conversation. It knows all items and how high each is, but only those in sight have a bubble,
/// so that a long one costs no more than a short one.
class Feed : public ScrollView {
 public:
  explicit Feed(double height);

  /// Shows a conversation from its end, or from its unread messages when those begin further up.
  void load(std::vector<FeedItem> items);
  /// The same conversation as it is now. What is new slides into view, unless the reader has gone back.
  void update(std::vector<FeedItem> items);
  /// The next update slides to the end, wherever the reader is.
  void follow() { autoScroll_ = true; }
  /// Another height; the lower edge of what shows stays.
  void fit(double height);
  void reset();

  const std::vector<FeedItem>& items() const { return items_; }
  Event<const Ref<Object>&> TAPPED{"TAPPED"};  ///< with the item's message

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
