#pragma once

#include "varlo/features/chat/zuv_client_services.h"
#include "varlo/hud/chat/window/top_bar.h"

namespace varlo {

class ChatList;
class EditGroup;
class FacebookInviteScreen;
class InviteScreen;
class ConversationPage;
class MessageTicks;
class NewGroup;
class PopupZuvController;
class ZuvCompProfile;
class ZuvConversation;

/// The chat's window, which replaces the game while it is open. It contains all pages and shows one of them:
/// the one that `topBar->state()` names. It passes the player's actions from the pages to the model, and
/// changes of the model to the pages.
class Zuv : public TouchableComponent {
 public:
  static inline Weak<Zuv> ME;

  static constexpr std::string_view ON_CHATLIST = "onchatlist", ON_GIFTLIST = "ongift",
                                    ON_NEWGROUP = "onnewgroup", ON_CONVERSATION = "onconversation",
                                    ON_PROFILE = "onprofile", ON_QUIBO = "onquibo";

  Zuv() { singleton(ME, this); }

  /// Opens or closes the window. It begins with the list of chats. While it is open, the game's popups wait.
  void turnZuv(bool on);
  bool isZuvVisible() const { return window_ != CLOSED; }
  /// Closes what lies over the page, or leaves the page, like the arrow in the bar.
  void goBack();

  // --- its pages; with `forceClose`, going back closes the window

  /// Shows the page with this name, such as `ON_CONVERSATION`. The other parameters are only for
  /// conversations: `chat` is the one to show, and with `forceClose` the window closes when the player goes
  /// back.
  void showPage(std::string_view page, const Ref<ZuvChat>& chat = nullptr, bool forceClose = false);
  void showChatList() { showList(false); }
  void showGiftList() { showList(true); }
  void showFeed(const Ref<ZuvChat>& chat, bool forceClose = false);
  void showProfile();
  void showMessageTicks(const Ref<ZuvMessage>& message);
  void showNewGroup();
  void showEditGroup();
  void showInviteScreen();
  void showFacebookInviteScreen();
  bool isInConversation() const { return topBar->state() == TopBar::STATE_CONVERSATION; }
  bool isInProfile() const { return topBar->state() == TopBar::STATE_PROFILE; }
  bool isEditingGroup() const;

  /// Calls back when the player may use the social network. On a phone, guests must log in to it first.
  void zuvCheckFacebook(Callback<> callback);

  // --- the chat with support, which has its own row and page

  void plugSupport(const Ref<Component>& row, const Ref<ConversationPage>& page);
  void showFeedQuibo();
  /// stands for this chat where another one is named by its `ZuvChatRef`
  static inline const ZuvChatRef SUPPORT;
  /// dispatched before the list of chats is shown, to update the row for support
  Event<> LISTING{"LISTING"};
  /// dispatched when the page for support has been opened and must be filled with messages
  Event<> SUPPORT_OPENED{"SUPPORT_OPENED"};
  Event<> END_SERVICE{"END_SERVICE"};

  // --- what the model tells

  /// Updates the open page when the chat's data has been loaded or has changed.
  void refresh();
  /// The player has signed out. Removes all data.
  void forget();
  void notifyMessage(const Ref<ZuvChat>& chat, const Ref<ZuvMessage>& message);
  void notifyChat(ZuvChat& chat);
  /// Marks the game's menu for news in this chat, until the player has seen the chat or the list of all.
  void markNews(const ZuvChatRef& chat);
  /// Opens the page with the player's chat settings, if the player has asked for it and the list of chats is
  /// open.
  void notifyProfile();
  void notifyAvailable(bool available);
  void notifyActionLost();
  void notifyGiftPurchased(const Ref<ZuvContact>& contact, const Ref<Product>& product);
  void notifyGiftNotSent(GiftOutcome outcome);

  void dispose() override;

  Ref<ChatList> chatList;
  Ref<ZuvConversation> zuvConversation;
  Ref<TopBar> topBar;
  Ref<FacebookInviteScreen> facebookInviteScreen;
  Ref<PopupZuvController> containerPopups;  ///< the popups, which cover all pages

 protected:
  void draww() override;

 private:
  void drawGroupPages();
  void drawPopups();
  void resetInitial();
  /// Hides the open page, and shows the title and buttons of the next one in the top bar. Call this before
  /// showing the next page.
  void turnTo(TopBar::State state, const ZuvChatRef& chat = {});
  void showList(bool gifts);
  void allowWriting();
  void forgetNews();
  void forgetNewsOf(const ZuvChatRef& chat);

  void onChosen(const Ref<ZuvChat>& chat);
  void loadFriends();
  void onAction(TopBarAction action);
  void actOn(const Ref<ZuvChat>& chat, TopBarAction action);
  void saveGroup();
  void leavePage();

  Ref<ZuvCompProfile> zuvProfile_;
  Ref<MessageTicks> messageTicks_;
  Ref<NewGroup> newGroup_;
  Ref<EditGroup> editGroup_;
  Ref<InviteScreen> inviteScreen_;
  Ref<ConversationPage> supportPage_;
  enum {
    CLOSED,
    OPEN,
    VISIT,  ///< the window is open for one conversation only: going back from any page closes it
  } window_ = CLOSED;
  std::vector<ZuvChatRef> news_;  ///< the chats for which the game's menu is marked
  /// the open conversation has a new message that must be reported to the server as read
  bool unreadHere_ = false;
  /// When the same message may be reported as read again. Not at once, because a report that fails makes the
  /// window refresh.
  double reportAgain_ = 0;
};

}  // namespace varlo
