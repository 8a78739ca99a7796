#pragma once

#include "qorbin/events/gates.h"
#include "qorbin/time/utimer.h"
#include "varlo/features/chat/zuv_client_services.h"

namespace varlo {

/// The chat with friends: it owns the model, sends all requests and handles all answers.
///
/// The server pushes nothing. Polls come quickly while something happens and ever more slowly after it. No
/// answer is acknowledged, so after one that got lost everything is loaded anew. What the player does shows when
/// the server tells of it, like what others do.
class ZuvController : public Object {
 public:
  static inline One<ZuvController> ME;

  static constexpr int POOLING_INTERVAL_MAX = 40000;
  static constexpr int POOLING_INTERVAL_MIN = 3000;
  static constexpr double INTERVAL_MULTIPLIER = 1.1;
  static constexpr int MAX_TEXT_LENGTH = 128;
  static constexpr int MIN_INVITE_TEXT_LENGTH = 1;
  // A player may invite while he has no more than these.
  static constexpr int MAX_PENDING_INVITES = 5;
  static constexpr int MAX_REFUSED_INVITES = 2;
  static constexpr int MAX_TOTAL_CONTACTS_FOR_ALLOWING_INVITES = 200;

  // --- its life (zuv_controller.cpp)

  /// Once. The chat's endpoint is connected by then.
  void initiate();
  /// For as long as the program runs.
  void inactivate() { active_ = false; }
  bool active() const { return active_; }
  bool initiated() const { return dsource_ && chats_; }
  /// A load is under way.
  bool loading() const { return loading_; }
  bool available() const { return initiated() && channelAvailable_; }
  /// Opens when the chat is available for the first time, and has a window.
  Semaphore ZUV_SEMAPHORE{"ZUV_SEMAPHORE"};
  /// Set before `initiate`.
  ZuvCompanion* companion = nullptr;
  /// Called whenever the player logs in to the social network.
  Callback<> onfacebookcallback;

  /// Unless it is forced, not twice in half a minute.
  void reload(bool force = false);
  void notifyAppActivation();
  /// Of the polls after the next one.
  void setDelay(double delay = POOLING_INTERVAL_MIN);

  /// Whether the server names its people by their player ids.
  static bool pidMode();
  const Ref<ZuvChats>& chats() const { return chats_; }   ///< null before the first load
  const Ref<ZuvUser>& myself() const { return myself_; }  ///< null before `initiate`
  bool isMe(const std::string& userId) const { return myself_ && myself_->id() == userId; }
  const ZuvRemoteProperties& remoteProps() const { return *remoteProps_; }
  /// Whether anybody has become his friend. Open invitations do not count.
  bool hasContacts() const;
  void requestProfile(const Ref<ZuvUser>& user);

  // --- writing (zuv_posts.cpp)

  /// Without blanks at its ends, and without its first line break, tab and return.
  static std::string adjust(std::string text);
  /// Not empty, not too long, and no "{", with which events begin.
  static bool validate(std::string_view text, int maxLength);

  /// What to show until `notifyZuvPostStatus` tells of its receipt; it is not among the chat's messages. Null
  /// when the chat is not available or the text cannot be sent.
  Ref<ZuvMessage> post(const Ref<ZuvChat>& chat, const std::string& text);
  Ref<ZuvMetaMessage> postSpecial(const Ref<ZuvChat>& chat, int action, const ZuvUser* target = nullptr,
                                  const std::string& text = "");

  // These do nothing in a chat without an id. What only an admin may do throws for others.
  void notifyRead(const ZuvChat& chat) { act(chat, ZuvChatAction::READ_NOTIFICATION); }
  void clear(const ZuvChat& chat) { act(chat, ZuvChatAction::CLEAR); }
  void mute(const ZuvChat& chat, bool muted) {
    act(chat, muted ? ZuvChatAction::MUTE : ZuvChatAction::UNMUTE);
  }
  /// A friend; in a group it removes a member, or brings him back.
  void block(const ZuvChat& chat, bool blocked, const Ref<ZuvUser>& user);
  /// `ended` hears whether the server has answered.
  void createGroup(const std::string& name, int icon, const std::vector<Ref<ZuvUser>>& users,
                   Callback<bool> ended = {});
  void editGroup(const ZuvGroup& group, const std::string& name, int icon);
  void quit(const ZuvGroup& group) { act(group, ZuvChatAction::QUIT); }
  void rejoin(const ZuvGroup& group) { act(group, ZuvChatAction::REJOIN); }
  void addMember(const ZuvGroup& group, const Ref<ZuvUser>& user) { act(group, ZuvChatAction::ADD, user); }

  bool isPushEnabled() const { return chats_ && chats_->props->push(); }
  bool isInvitable() const { return chats_ && chats_->props->invitable(); }
  /// Both throw before the first load, and when nothing would change.
  void setPush(bool enabled);
  void setInvitable(bool enabled);

  // --- invitations, rescues, bounties (zuv_friends.cpp)

  bool canInviteAny() const;
  bool canInvite(const UserInfo& player) const { return canInviteAny() && !isContact(player); }
  bool canInviteFB() const { return chats_ && !chats_->props->unavailableFBInvites(); }
  Ref<ZuvContact> getContact(const UserInfo& player) const;
  bool isContact(const UserInfo& player) const { return getContact(player) != nullptr; }

  /// One at a time. The callback hears whether it has gone through, and whether the server has answered at all; it
  /// always comes.
  void invite(const Ref<UserInfo>& player, const std::string& message, Callback<bool, bool> callback);
  void inviteZuvUser(const Ref<ZuvUser>& user, const std::string& message, Callback<bool, bool> callback);
  bool pendingInvite() const { return invitation_ != nullptr; }
  /// That of the contact, which the player must have received.
  void answerInvitation(const ZuvContact& contact, bool accept);
  /// To be shared outside of the game.
  std::string inviteLink() const { return link("invite_"); }
  std::string rescueLink() const { return link("rescue_"); }

  // These take the friend's flag at once, and give it back when nothing comes of them. Without it they throw.
  void rescue(const ZuvContact& contact, const std::string& message, Callback<bool> ended = {});
  void claimBounty(const ZuvContact& contact) { claim(contact, false); }
  void claimInviteBounty(const ZuvContact& contact) { claim(contact, true); }
  bool claimingBounty() const { return claim_ != nullptr; }

  // --- gifts (zuv_gifts.cpp)

  static std::vector<Ref<Product>> getGiftItems();
  /// Those that were paid for and have not been sent.
  int getSpareGifts(const Product& product) const;
  /// Sends a spare one; false when there is none.
  bool tryGiftSparePurchase(const Ref<Product>& product, const ZuvContact& contact);
  /// Starts the purchase of one for that friend, who is remembered also when the program ends meanwhile.
  void purchaseGift(const Ref<Product>& product, const ZuvContact& contact);
  /// For whom it is being bought; null for nobody.
  Ref<ZuvContact> getHoldingPurchasedGiftFriend(const Product& product) const;
  /// The store has sold something. False when it is no gift; else the chat sees to it from here on.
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
  void sendDeed(const Ref<ZuvRequest>& request);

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
  void act(const ZuvChat& chat, ZuvChatAction::Code code, const Ref<ZuvUser>& user = nullptr);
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
  void keepGift(const Ref<Product>& product);

  Weak<ZuvClientServices> services_;
  Ref<RemoteDataSource> dsource_;
  Ref<ZuvChats> chats_;
  Ref<ZuvUser> myself_;
  Ref<ZuvRemoteProperties> remoteProps_ = make<ZuvRemoteProperties>();
  UTimer timer_{"ZuvController"};
  std::optional<std::int64_t> loadedAt_;  ///< when the last load was sent, on the clock that never jumps
  bool active_ = true;
  bool running_ = false;
  bool companionRides_ = false;
  bool polling_ = false;  ///< a poll is out
  bool loading_ = false;
  bool network_ = true;
  bool channelAvailable_ = false;
  bool stale_ = false;  ///< news may have got lost: the next tick loads

  std::vector<Ref<ZuvPost>> pendingPosts_;  ///< the oldest first
  Ref<ZuvInvitation> invitation_;           ///< under way, as the next
  Ref<ZuvBounty> claim_;
  std::vector<std::pair<std::string, bool>> bookedBounties_;  ///< friend, invite; the server may not know yet
  Callback<bool, bool> inviteCallback_;
  std::vector<GiftUnderWay> gifts_;
};

/// Invites friends through the social network.
class XInviteController : public Object {
 public:
  static inline One<XInviteController> ME;

  /// Once; the chat's controller does it.
  void initiate();
  /// The answer goes to `notifyInvitableFriends`.
  void request();
  void notifyInvites(const std::vector<std::string>& ids);

 private:
  void onInvited(const Value& answer);

  Weak<ZuvClientServices> services_;
  Ref<RemoteDataSource> dsource_;
};

}  // namespace varlo
