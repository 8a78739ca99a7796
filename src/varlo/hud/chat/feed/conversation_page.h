#pragma once

#include <vector>

#include "varlo/hud/chat/feed/waiting_posts.h"
#include "view/touchable_component.h"

namespace varlo {

class EmoticonsPanel;
class Feed;
class ZuvInput;

/// What the conversations with friends and with support share: the feed below the top bar, the input bar and the
/// drawer of emoticons. A page only says what its items are, and where a text goes.
class ConversationPage : public TouchableComponent {
 public:
  /// Shows the conversation as its model has it now.
  void refresh();
  /// Hides the page and lets go of its feed.
  virtual void close();

  void enableInput();
  void disableInput();
  void focusInput();
  /// Opens or closes the drawer.
  void showEmoticons();

  Ref<Feed> feed;
  Ref<ZuvInput> input;

 protected:
  void draww() override;
  /// Shows the page with its conversation, from the end or from what is unread.
  void open();

  /// The items of a feed, while they are put together.
  class Script {
   public:
    /// With the chip of its day before it, if that is a new one. The time is on this device's clock.
    void add(FeedItem item, Date local, bool unread = false);
    void add(FeedItem item) { items.push_back(std::move(item)); }

    std::vector<FeedItem> items;
    int unread = 0;  ///< the separator goes before the first unread item, and says this; none without it

   private:
    std::string actualDate_;
    double last_ = 0;
  };

  virtual void compose(Script& script) = 0;
  /// Those of the conversation that shows.
  virtual WaitingPosts& waiting() = 0;
  /// False when it was not taken: the text then stays in the field.
  virtual bool sendMessage(const std::string& text) = 0;
  virtual void onTap(const Ref<Object>& message);

  Tick::Mark waitingTick = Tick::EMPTY;

 private:
  std::vector<FeedItem> items();
  void onSend(const std::string& text);
  void layOut();
  void turnDrawer(bool open);

  Ref<EmoticonsPanel> drawer_;
};

}  // namespace varlo
