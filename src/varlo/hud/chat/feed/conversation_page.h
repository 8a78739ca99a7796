#pragma once

#include <vector>

#include "varlo/hud/chat/feed/waiting_posts.h"
#include "view/touchable_component.h"

namespace varlo {

class EmoticonsPanel;
class Feed;
class ZuvInput;

/// The base of the conversations with friends and with support. It has the list of messages, the input and
/// the list of emoticons. Subclasses define what the list of messages shows, and send the texts.
class ConversationPage : public TouchableComponent {
 public:
  /// If the page is open, shows the conversation as it is now.
  void refresh();
  /// Hides the page and empties its list of messages.
  virtual void close();

  void enableInput();
  void disableInput();
  /// Tells the player that the line to the server is lost, until it is open again. He can go on typing.
  void line(bool open);
  void focusInput();
  /// Opens or closes the list of emoticons.
  void showEmoticons();
  /// False when the list of emoticons was not open.
  bool closeEmoticons();

  Ref<Feed> feed;
  Ref<ZuvInput> input;

 protected:
  void draww() override;
  /// Shows the page, scrolled to the first unread message. If there is none, scrolls to the newest message.
  void open();

  /// Collects what a conversation shows: messages, events and dates.
  class Script {
   public:
    /// Adds an item with its time, `local`, which is by this device's clock. Above the first item of each
    /// day, adds a label with the date.
    void add(FeedItem item, Date local, bool unread = false);
    void add(FeedItem item) { items.push_back(std::move(item)); }

    std::vector<FeedItem> items;
    int unread = 0;  ///< number of unread messages, for the separator above them; 0 for no separator

   private:
    std::string actualDate_;
    double last_ = 0;
  };

  virtual void compose(Script& script) = 0;
  /// Messages that the player has written in the current conversation and the server has not sent back yet.
  virtual WaitingPosts& waiting() = 0;
  /// Sends a text. False when that was not possible; the text then stays in the input.
  virtual bool sendMessage(const std::string& text) = 0;
  virtual void onTap(const Ref<Object>& message);

  Tick::Mark waitingTick;

 private:
  std::vector<FeedItem> items();
  void onSend(const std::string& text);
  void layOut();
  void turnDrawer(bool open);

  Ref<EmoticonsPanel> drawer_;
  Ref<Component> lost_;  ///< the notice that the line is lost
};

}  // namespace varlo
