#pragma once

#include <map>
#include <vector>

#include "platform/core/one.h"
#include "varlo/hud/chat/feed/feed_item.h"
#include "view/touchable_component.h"

namespace varlo {

/// A box with round corners and a thin shadow, of any size and colour.
class BubbleGround : public TouchableComponent {
 public:
  enum Tail { NONE, LEFT, RIGHT };
  void shape(int width, int height, std::uint32_t color, Tail tail = NONE);
};

/// What shows one item of a feed, across the whole window. It is filled anew for each use.
class MessageZuvComponent : public Component {
 public:
  /// Lays itself out for the item.
  virtual void setCompleteMessage(const FeedItem& item) = 0;
  /// How much of the feed the item takes, with the gap below it. It may spoil what the bubble shows.
  virtual int measure(const FeedItem& item) = 0;

  FeedItem::Type type = FeedItem::STANDARD;
  Handler tapped;  ///< when it is set, a tap on the bubble calls it
};

/// Mine on the right in turquoise, the others' on the left in white. In a group theirs stand under their names.
class StandardZuvMessage : public MessageZuvComponent {
 public:
  static constexpr int MIN_BG_SIZE = 290;  ///< of another person's bubble

  void setCompleteMessage(const FeedItem& item) override;
  int measure(const FeedItem& item) override;

 protected:
  void draww() override;

 private:
  /// Sets the texts, and answers the size of the ground below them.
  Point write(const FeedItem& item);

  Ref<BubbleGround> bg_;
  Ref<MorveskTextField> title_, body_, time_;
  Ref<Tick> tick_;
};
using StandardZuvPhotoMessage = StandardZuvMessage;

/// A grey chip in the middle, with an event or a day.
class SystemMessage : public MessageZuvComponent {
 public:
  void setCompleteMessage(const FeedItem& item) override;
  int measure(const FeedItem& item) override;

 protected:
  void draww() override;

 private:
  Ref<BubbleGround> bg_;
  Ref<MorveskTextField> label_;
};
using DateZuvMessage = SystemMessage;

class SeparatorZuvMessage : public MessageZuvComponent {
 public:
  void setCompleteMessage(const FeedItem& item) override { label_->text(item.text); }
  int measure(const FeedItem&) override { return 60; }

 protected:
  void draww() override;

 private:
  Ref<MorveskTextField> label_;
};

/// The festive frame, 576 by 360, round a white field of 490 by 278 at (43, 41).
class ZuvSpecialMessageTemplate : public Component {
 public:
  /// The beginning of the names of its four pictures.
  explicit ZuvSpecialMessageTemplate(std::string prefix = "special") : prefix_(std::move(prefix)) {}

 protected:
  void draww() override;

 private:
  std::string prefix_;
};

class SpecialZuvMessage : public MessageZuvComponent {
 public:
  void setCompleteMessage(const FeedItem& item) override;
  int measure(const FeedItem&) override { return 370; }

 protected:
  void draww() override;

 private:
  Ref<MorveskTextField> title_, body_, time_;
};

/// Bubbles that have scrolled out of sight wait here for those that come in.
class MessageZuvComponentCache {
 public:
  static constexpr std::size_t MAX_CACHE_SIZE = 60;  ///< of each type

  MessageZuvComponentCache() = default;
  MessageZuvComponentCache(const MessageZuvComponentCache&) = delete;
  ~MessageZuvComponentCache() { dispose(); }

  Ref<MessageZuvComponent> retrieve(FeedItem::Type type);
  /// Takes back one that has left its parent.
  void recycle(Ref<MessageZuvComponent> bubble);
  void dispose();

 private:
  std::map<FeedItem::Type, std::vector<Ref<MessageZuvComponent>>> idle_;
};

}  // namespace varlo
