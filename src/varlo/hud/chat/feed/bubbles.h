#pragma once

#include <map>
#include <vector>

#include "platform/core/singleton.h"
#include "varlo/hud/chat/feed/feed_item.h"
#include "view/touchable_component.h"

namespace varlo {

/// A box with round corners and a thin shadow.
class BubbleGround : public TouchableComponent {
 public:
  enum Tail { NONE, LEFT, RIGHT };
  void shape(int width, int height, std::uint32_t color, Tail tail = NONE);
};

/// The base of components that show an item of a conversation. They are as wide as the window, and are used
/// again for other items.
class MessageZuvComponent : public Component {
 public:
  /// Shows an item.
  virtual void setCompleteMessage(const FeedItem& item) = 0;
  /// The height that the component needs for `item`, including the gap below it. This may change the
  /// component's texts, so call `setCompleteMessage` before you show it.
  virtual int measure(const FeedItem& item) = 0;

  FeedItem::Type type = FeedItem::STANDARD;
  Handler tapped;  ///< called when the player taps this item of the conversation; may be empty
};

/// A message. The player's own are on the right in turquoise, others on the left in white. In groups they
/// have the sender's name.
class StandardZuvMessage : public MessageZuvComponent {
 public:
  static constexpr int MIN_BG_SIZE = 290;  ///< smallest width of a message that somebody else has written

  void setCompleteMessage(const FeedItem& item) override;
  int measure(const FeedItem& item) override;

 protected:
  void draww() override;

 private:
  /// Sets the message's text and returns the height of the box.
  double writeBody(const FeedItem& item);
  /// Sets all texts and returns the size of the box.
  Point write(const FeedItem& item);

  Ref<BubbleGround> bg_;
  Ref<MorveskTextField> title_, body_, time_;
  Ref<Tick> tick_;
};
using StandardZuvPhotoMessage = StandardZuvMessage;

/// A grey label in the middle, for an event or a date.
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

/// The frame for special messages. It is 576 by 360, with a white field of 490 by 278 at (43, 41).
class ZuvSpecialMessageTemplate : public Component {
 public:
  /// `prefix` is how the names of the frame's four pictures begin.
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

/// Keeps bubbles that have been scrolled out of sight, to use them again.
class MessageZuvComponentCache {
 public:
  static constexpr std::size_t MAX_CACHE_SIZE = 60;  ///< how many bubbles of each type are kept

  MessageZuvComponentCache() = default;
  MessageZuvComponentCache(const MessageZuvComponentCache&) = delete;
  ~MessageZuvComponentCache() { dispose(); }

  Ref<MessageZuvComponent> retrieve(FeedItem::Type type);
  /// Keeps a bubble for the next `retrieve`. It must have been removed from its parent.
  void recycle(Ref<MessageZuvComponent> bubble);
  void dispose();

 private:
  std::map<FeedItem::Type, std::vector<Ref<MessageZuvComponent>>> idle_;
};

}  // namespace varlo
