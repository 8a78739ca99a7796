#pragma once

#include "domain/shared_numbers.h"
#include "qorbin/events/gates.h"
#include "qorbin/statics.h"
#include "qorbin/time/utimer.h"
#include "varlo/features/chat/chat_line.h"
#include "varlo/features/chat/zuv_client_services.h"

namespace varlo {

/// The controller of the friends' chat. It owns the model, sends all requests and handles all answers.
///
/// The server sends news only as answers to polls. Polls are frequent while something happens, and become
/// slower after that. The player's own actions appear when the server reports them, like those of others.
class ZuvController : public Object {
 public:
  static inline Singleton<ZuvController> ME;

  static constexpr int POOLING_INTERVAL_MAX = 40 * Statics::SECOND;
  static constexpr int POOLING_INTERVAL_MIN = 3 * Statics::SECOND;
  static constexpr double INTERVAL_MULTIPLIER = 1.1;
  static constexpr int MAX_TEXT_LENGTH = shared::LONGEST_CHAT_TEXT;
  static constexpr int MIN_INVITE_TEXT_LENGTH = 1;
  // A player who has too many unaccepted invitations, refused invitations or contacts cannot invite anybody.
  static constexpr int MAX_PENDING_INVITES = shared::MOST_PENDING_INVITES;
  static constexpr int MAX_REFUSED_INVITES = shared::MOST_REFUSED_INVITES;
  static constexpr int MAX_TOTAL_CONTACTS_FOR_ALLOWING_INVITES = 200;

  // --- its life (zuv_controller.cpp)

  /// Starts the friends' chat. Call this once, when the chat's endpoint is connected.
  void initiate();
  /// Switches the friends' chat off. It stays off until the program ends.
  void inactivate() { active_ = false; }
  bool active() const { return active_; }
  bool initiated() const { return dsource_ && chats_; }
  /// Whether the chats are being loaded.
  bool loading() const { return line_.loading(); }
  bool available() const { return initiated() && line_.open(); }
  /// A gate. It opens as soon as the chat is available and the chat's window exists.
  Semaphore ZUV_SEMAPHORE{"ZUV_SEMAPHORE"};
  /// The chat with support. Set this before `initiate`, which starts it.
  ZuvCompanion* companion = nullptr;
  /// Called when the player has logged in to the social network. Set by the screen that waits for this.
  Callback<> onfacebookcallback;

  /// Loads all chats from the server again. Without `force`, does nothing if the last load was less than half
  /// a minute ago.
  void reload(bool force = false);
  void notifyAppActivation();
  /// Tells the chat's window again what the player has not read or answered. Call this for a new window.
  void tellUnread();
  /// Sets the pause between polls, in milliseconds.
  void setDelay(double delay = POOLING_INTERVAL_MIN);

  /// Whether the server knows users by their player ids, and not by their ids in the social network.
  static bool pidMode();
  /// all chats of the player; null before the first load
  const Ref<ZuvChats>& chats() const { return chats_; }
  const Ref<ZuvUser>& myself() const { return myself_; }  ///< null before `initiate`
  bool isMe(const std::string& userId) const { return myself_ && myself_->id() == userId; }
  const ZuvRemoteProperties& remoteProps() const { return *remoteProps_; }
  /// Whether the player has at least one friend to whom he can send gifts.
  bool hasContacts() const;
  void requestProfile(const Ref<ZuvUser>& user);

  // --- writing (zuv_posts.cpp)

  /// Removes the blanks at both ends of a text that the player has typed, and also the first line break, the
  /// first tab and the first carriage return within it.
  static std::string adjust(std::string text);
  /// Whether a text can be sent: not empty, not too long, and without "{", which marks events.
  static bool validate(std::string_view text, int maxLength);

  /// Sends a text to a chat. Returns a message to show until `notifyZuvPostStatus` tells whether the text has
  /// arrived. Null when the text cannot be sent.
  Ref<ZuvMessage> post(const Ref<ZuvChat>& chat, const std::string& text);
  Ref<ZuvMetaMessage> postSpecial(const Ref<ZuvChat>& chat, int action, const ZuvUser* target = nullptr,
                                  const std::string& text = "");

  // Actions of the player on a chat. They do nothing while the chat has no id. Actions that only a group's
  // admin may take throw when the player is not an admin.
  void notifyRead(const ZuvChat& chat) { act(chat, ZuvChatAction::READ_NOTIFICATION); }
  void clear(const ZuvChat& chat) { act(chat, ZuvChatAction::CLEAR); }
  void mute(const ZuvChat& chat, bool muted) {
    act(chat, muted ? ZuvChatAction::MUTE : ZuvChatAction::UNMUTE);
  }
  /// Blocks a friend, or removes a member from a group. If `blocked` is false, unblocks the friend or takes
  /// the member in again.
  void block(const ZuvChat& chat, bool blocked, const Ref<ZuvUser>& user);
  /// Creates a group chat with these users. `ended` is called with whether there is a new group, and whether the
  /// server has answered at all.
  void createGroup(const std::string& name, int icon, const std::vector<Ref<ZuvUser>>& users,
                   Callback<bool, bool> ended = {});
  void editGroup(const ZuvGroup& group, const std::string& name, int icon);
  void quit(const ZuvGroup& group) { act(group, ZuvChatAction::QUIT); }
  void rejoin(const ZuvGroup& group) { bringIn(group, ZuvChatAction::REJOIN, myself_); }
  void addMember(const ZuvGroup& group, const Ref<ZuvUser>& user) {
    bringIn(group, ZuvChatAction::ADD, user);
  }

  bool isPushEnabled() const { return chats_ && chats_->props->push(); }
  bool isInvitable() const { return chats_ && chats_->props->invitable(); }
  /// These two functions set whether the player gets notifications, and whether others may invite the player.
  /// If the setting has the new value already, nothing is sent.
  void setPush(bool enabled);
  void setInvitable(bool enabled);

  // --- invitations, rescues, bounties (zuv_friends.cpp)

  bool canInviteAny() const;
  bool canInvite(const UserInfo& player) const { return canInviteAny() && !isContact(player); }
  bool canInviteFB() const { return chats_ && !chats_->props->unavailableFBInvites(); }
  Ref<ZuvContact> getContact(const UserInfo& player) const;
  bool isContact(const UserInfo& player) const { return getContact(player) != nullptr; }

  /// Invites a player. Only one invitation at a time. The callback is always called, with whether the
  /// invitation was accepted by the server, and whether there was an answer at all.
  void invite(const Ref<UserInfo>& player, const std::string& message, Callback<bool, bool> callback);
  void inviteZuvUser(const Ref<ZuvUser>& user, const std::string& message, Callback<bool, bool> callback);
  bool pendingInvite() const { return invitation_ != nullptr; }
  /// Accepts or refuses the invitation that the contact has sent. Throws when this contact has not invited
  /// the player.
  void answerInvitation(const ZuvContact& contact, bool accept);
  /// Links that the player can send outside of the game: for inviting a new friend, and for calling back one
  /// who has been away.
  std::string inviteLink() const { return link("invite_"); }
  std::string rescueLink() const { return link("rescue_"); }

  // These functions rescue a friend, or claim a reward for a friend. Each is allowed only while the friend
  // has the `ZuvMember::Flag` for it, and throws otherwise. It removes the flag at once, and restores it if
  // the request fails.
  void rescue(const ZuvContact& contact, const std::string& message, Callback<bool> ended = {});
  void claimBounty(const ZuvContact& contact) { claim(contact, false); }
  void claimInviteBounty(const ZuvContact& contact) { claim(contact, true); }
  bool claimingBounty() const { return claim_ != nullptr; }

  // --- gifts (zuv_gifts.cpp)

  static std::vector<Ref<Product>> getGiftItems();
  /// Returns how many gifts of this kind the player can send without paying again. He has bought them, but
  /// sending them failed.
  int getSpareGifts(const Product& product) const;
  /// Sends a gift that was paid earlier but not delivered. Returns false when there is no such gift.
  bool tryGiftSparePurchase(const Ref<Product>& product, const ZuvContact& contact);
  /// Buys a gift for the friend. The friend is stored, so the gift arrives even if the program ends during
  /// the purchase.
  void purchaseGift(const Ref<Product>& product, const ZuvContact& contact);
  /// The friend for whom the player is buying `product`. Null if it is no gift, or while the friends are not
  /// loaded.
  Ref<ZuvContact> getHoldingPurchasedGiftFriend(const Product& product) const;
  /// Called after a purchase. If it was a gift, sends it and returns true.
  bool tryGiftPurchased(const Ref<Product>& product);

 private:
  struct GiftUnderWay {
    Ref<ZuvGift> request;
    Ref<Product> product;
    bool spare;
  };

  void start();
  void reset();
  void onSocialLogin(bool connected);
  void onNetwork(bool network);
  bool mayLoad() const;
  void load();
  void tick();
  void onProblem(RemoteDataSource* source, const Ref<Dto>& request);
  void send(const Ref<ZuvRequest>& request, Callback<bool> ended = {});
  void sendRefused();
  /// Sends a change that the player has made in a chat. If the server does not answer, the player is told that
  /// the change may be lost. `done` is called after the answer, and tells whether the server has made the
  /// change. If not, the player is told so.
  void sendDeed(const Ref<ZuvRequest>& request, std::function<bool()> done = {});

  template <class T>
  void answerTo(void (ZuvController::*handle)(const Ref<T>&));
  void onChats(const Ref<ZuvChats>& chats);
  void tellMissed(const Ref<ZuvChat>& old, const Ref<ZuvChat>& renewed);
  void keepNewerMessages(const Ref<ZuvChat>& old, ZuvChat& renewed) const;
  void onActivities(const Ref<ZuvRecentActivities>& news);
  void onMessage(const Ref<ZuvMessage>& message);
  void onMember(const Ref<ZuvMember>& member);
  void onChat(const Ref<ZuvChat>& chat);
  void onLoadCall(const Ref<ZuvLoadCall>&);
  void onProfile(const Ref<ZuvProfile>& profile) { services_->notifyProfile(*profile); }
  void onRemoteProperties(const Ref<ZuvRemoteProperties>& properties);
  void onProps(const Ref<ZuvProps>& props);
  void missChat(Dto& activity);

  void sendPost(const Ref<ZuvPost>& post, const Ref<ZuvChat>& chat, ZuvMessage& shown);
  bool checkMyPost(const ZuvMessage& message);
  void settle(int receipt, bool delivered);
  void act(const ZuvChat& chat, ZuvChatAction::Code code, const Ref<ZuvUser>& user = nullptr);
  void bringIn(const ZuvChat& group, ZuvChatAction::Code code, const Ref<ZuvUser>& user);
  void sendProps();

  std::string link(const std::string& marker) const;
  void onInvitationReply(const Ref<ZuvInvitationReply>& reply) { endInvitation(reply->passed); }
  void endInvitation(bool passed, bool answered = true);
  void claim(const ZuvContact& contact, bool invite);
  void onBountyCollect(const Ref<ZuvBountyCollect>& reply);
  void setFlag(const ZuvChatRef& contact, ZuvMember::Flag flag, bool on);

  void handOver(const Ref<Product>& product);
  void sendGift(const Ref<Product>& product, const ZuvContact& contact, bool spare);
  void checkMyGift(const Ref<ZuvChat>& chat, const ZuvMessage& message);
  void endGift(const ZuvGift* request, bool answered);
  void keepGifts(bool forGood);
  void keepGift(const Ref<Product>& product);

  Weak<ZuvClientServices> services_;
  Ref<RemoteDataSource> dsource_;
  Ref<ZuvChats> chats_;
  Ref<ZuvUser> myself_;
  Ref<ZuvRemoteProperties> remoteProps_ = make<ZuvRemoteProperties>();
  UTimer timer_{"ZuvController"};
  std::optional<std::int64_t> loadedAt_;  ///< when the chats were last requested, by the steady clock
  bool active_ = true;
  bool running_ = false;
  bool companionRides_ = false;
  bool network_ = true;  ///< as last reported
  ChatLine line_;

  std::vector<Ref<ZuvRequest>> refused_;  ///< requests that wait for a look at the network, the oldest first
  std::vector<Ref<ZuvPost>> pendingPosts_;  ///< the oldest first
  Ref<ZuvInvitation> invitation_;           ///< the invitation that is being sent; null when there is none
  Ref<ZuvBounty> claim_;
  /// Collected rewards that the server has not booked yet. They are remembered so that the player cannot
  /// collect them twice. Each entry is a friend's id, and whether the reward is for inviting this friend.
  std::vector<std::pair<std::string, bool>> bookedBounties_;
  Callback<bool, bool> inviteCallback_;
  std::vector<GiftUnderWay> gifts_;
  int settingsUnderWay_ = 0;  ///< how many changes of the settings the server has not answered yet
};

/// Invites friends through the social network.
class XInviteController : public Object {
 public:
  static inline Singleton<XInviteController> ME;

  /// Connects this object to the chat server. Call this before all other functions.
  void initiate();
  /// Requests the list of friends. The answer is passed to `notifyInvitableFriends`.
  void request();
  void notifyInvites(const std::vector<std::string>& ids);

 private:
  void onInvited(const Value& answer);

  Weak<ZuvClientServices> services_;
  Ref<RemoteDataSource> dsource_;
};

}  // namespace varlo
