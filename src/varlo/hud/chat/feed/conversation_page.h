#pragma once

#include <vector>

#include "varlo/hud/chat/feed/feed_item.h"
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

  virtual std::vector<FeedItem> compose() = 0;
  /// False when it was not taken: the text then stays in the field.
  virtual bool sendMessage(const std::string& text) = 0;

  /// Puts the chips of the days between the items.
  class Days {
   public:
    /// Adds one if that moment, by this device's clock, begins another day.
    void before(Date local, std::vector<FeedItem>& items);

   private:
    std::string actualDate_;
    double last_ = 0;
  };

 private:
  void onSend(const std::string& text);
  void layOut();

  Ref<EmoticonsPanel> drawer_;
};

}  // namespace varlo
