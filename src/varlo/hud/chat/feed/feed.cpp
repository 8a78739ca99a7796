/*
 * Shows the items of a conversation as rows in a scrolling list. `load` starts a conversation and
 * `update` changes it; both pass through `stack`, which keeps `items_` and `heights_` parallel and
 * gives the heights to the scroll view. `fill` later takes a component from the cache for a row,
 * and the row's `Slot` gives it back. `autoScroll_` records whether the list is at its end, and so
 * whether it follows new messages.
 */
#include "varlo/hud/chat/feed/feed.h"

#include <algorithm>
#include <numeric>

#include "varlo/hud/chat/parts/chat_layout.h"

namespace varlo {

namespace {
constexpr int FEED_HEAD_ROOM = 12;
}

/// A row of the chat's list of messages. When the row is destroyed, it returns the message's component to the
/// cache, so that another row can use it.
class Feed::Slot : public Component {
 public:
  Slot(Feed& feed, Ref<MessageZuvComponent> bubble) : feed_(&feed), bubble_(std::move(bubble)) {}

  void dispose() override {
    if (auto bubble = std::exchange(bubble_, nullptr); bubble && feed_ && !feed_->isDisposed()) {
      // The bubble must leave the row first, because the cache may hand it to another row.
      removeChild(bubble);
      feed_->cache_.recycle(bubble);
    }
    Component::dispose();
  }

 protected:
  void draww() override { addChild(bubble_); }

 private:
  Weak<Feed> feed_;
  Ref<MessageZuvComponent> bubble_;
};

Feed::Feed(double height)
    : ScrollView({.width = static_cast<double>(ChatLayout::width()),
                  .height = height,
                  .barColor = ChatLayout::FAINT,
                  .fromBottom = true}) {}

void Feed::draww() {
  ScrollView::draww();
  SCROLLED.listen({this, [this] { autoScroll_ = atEnd(); }});
}

void Feed::dispose() {
  ScrollView::dispose();
  // The cache comes last, so that it also disposes of bubbles that rows return during the step
  // before.
  cache_.dispose();
}

void Feed::load(std::vector<FeedItem> items) {
  reset();
  stack(std::move(items));
  auto unread = std::ranges::find(items_, FeedItem::SEPARATOR, &FeedItem::type) - items_.begin();
  // Leaves 50 of the earlier content visible above the separator. With three rows of 65 before it,
  // the offset is 12 + 195 - 50 = 157.
  scrollTo(std::accumulate(heights_.begin(), heights_.begin() + unread, FEED_HEAD_ROOM) - 50.0);
  // Without a separator, the search ends at the number of items.
  if (std::cmp_equal(unread, items_.size())) scrollToEnd();
  autoScroll_ = atEnd();
}

void Feed::update(std::vector<FeedItem> items) {
  if (items == items_) return;
  stack(std::move(items));
  // The list must not move away under the player's finger, or while he reads older messages.
  if (autoScroll_ && !dragging()) scrollToEnd(1);
}

void Feed::fit(double height) {
  double shrunk = windowHeight() - height, before = offset();
  if (shrunk == 0) return;
  resize(ChatLayout::width(), height);
  // Keeps the lower edge in place. If the window shrinks from 500 to 300, an offset of 100 becomes
  // 300.
  scrollTo(autoScroll_ ? maxOffset() : before + shrunk);
}

void Feed::reset() {
  items_.clear();
  heights_.clear();
  clear();
  scrollTo(0);
  // This comes after scrolling, because the listener for `SCROLLED` also writes the flag.
  autoScroll_ = true;
}

void Feed::stack(std::vector<FeedItem> items) {
  // Measuring the height of a chat message is slow, so keep the heights of messages that have not changed.
  auto sameSize = [](const FeedItem& a, const FeedItem& b) {
    return a.type == b.type && a.text == b.text && a.name == b.name;
  };
  std::vector<int> heights;
  for (std::size_t i = 0; i < items.size(); ++i) {
    // Items are compared by position, so a message added at the end is the only one measured. The
    // old lists must stay until this loop is done.
    heights.push_back(i < items_.size() && sameSize(items[i], items_[i]) ? heights_[i] : heightOf(items[i]));
  }
  clear();
  items_ = std::move(items);
  heights_ = std::move(heights);
  addSpace(FEED_HEAD_ROOM);
  addRows(heights_,
          {this, [this](int index, Component& row) { fill(static_cast<std::size_t>(index), row); }});
}

int Feed::heightOf(const FeedItem& item) {
  auto bubble = cache_.retrieve(item.type);
  int height = bubble->measure(item);
  cache_.recycle(bubble);
  return height;
}

void Feed::fill(std::size_t index, Component& row) {
  const auto& item = items_[index];
  auto bubble = cache_.retrieve(item.type);
  // The handler is set before the item is shown, because the bubble then decides whether it reacts
  // to taps. It holds its own reference to the message, so it does not depend on `items_`.
  if (item.message) bubble->tapped = {this, [this, message = item.message] { TAPPED.dispatch(message); }};
  bubble->setCompleteMessage(item);
  row.addComp(make<Slot>(*this, bubble));
}

}  // namespace varlo
