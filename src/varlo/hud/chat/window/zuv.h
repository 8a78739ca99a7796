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

/// The chat's window, which takes the place of the game while it is open. It has all pages and shows one: pages and
/// top bar say what the player wants, the model says what has happened, and the window passes both on.
class Zuv : public TouchableComponent {
 public:
  static inline Weak<Zuv> ME;

  static constexpr std::string_view ON_CHATLIST = "onchatlist", ON_GIFTLIST = "ongift",
                                    ON_NEWGROUP = "onnewgroup", ON_CONVERSATION = "onconversation",
                                    ON_PROFILE = "onprofile", ON_QUIBO = "onquibo";

  Zuv() { singleton(ME, this); }

  /// Either way it is at the list of chats afterwards. While it is open the game's popups wait.
  void turnZuv(bool on);
  bool isZuvVisible() const { return open_; }
  /// Does what the arrow in the bar would, or closes the popup that lies over it.
  void onBackKey();

  // --- its pages; with `forceClose` the way back leads out of the window

  /// Remembers the page, for the way back from a conversation.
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

  /// A guest on a phone is led to the social network's login first.
  void zuvCheckFacebook(Callback<> callback);

  // --- the support, which brings its own row and page

  void plugSupport(const Ref<Component>& row, const Ref<ConversationPage>& page);
  /// Clears the window for its page.
  void showFeedQuibo(bool ticketOpen);
  Event<> LISTING{"LISTING"};  ///< the list of chats is about to show
  Event<> END_SERVICE{"END_SERVICE"};

  // --- what the model tells

  /// After a load, and after any news.
  void refresh();
  /// The player has left his account.
  void forget();
  void notifyMessage(const Ref<ZuvChat>& chat, const Ref<ZuvMessage>& message);
  void notifyChat(ZuvChat& chat);
  /// Opens the settings from the list, when a profile has been asked for.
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
  Ref<PopupZuvController> containerPopups;  ///< above all else

 protected:
  void draww() override;

 private:
  void drawGroupPages();
  void drawPopups();
  void resetInitial();
  /// Closes every page and sets the bar; the caller shows his own.
  void turnTo(TopBar::State state, const ZuvChatRef& chat = {});
  void showList(bool gifts);
  void allowWriting();
  void markNews();

  void onChosen(const Ref<ZuvChat>& chat);
  void loadFriends();
  void onAction(TopBarAction action);
  void actOn(const Ref<ZuvChat>& chat, TopBarAction action);
  void saveGroup();
  void goBack();

  Ref<ZuvCompProfile> zuvProfile_;
  Ref<MessageTicks> messageTicks_;
  Ref<NewGroup> newGroup_;
  Ref<EditGroup> editGroup_;
  Ref<InviteScreen> inviteScreen_;
  Ref<ConversationPage> supportPage_;
  std::string currentPage_, previousPage_;
  bool open_ = false;
  bool forceClose_ = false;
  bool unreadHere_ = false;  ///< a message has come into the conversation that shows
};

}  // namespace varlo
