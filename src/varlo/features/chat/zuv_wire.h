#pragma once

#include "domain/money/stats_money.h"
#include "varlo/features/chat/zuv_chat.h"

namespace varlo {

/// Registers the names of all messages of the friends' chat.
void registerZuvClasses(AmfAliases& aliases);

// --- what the player asks; nothing of it is ever sent again

/// The base of requests to the friends' chat. Each begins with the player who sends it.
class ZuvRequest : public RequestDto {
 public:
  /// Called once when the request has ended, with whether the server has answered. All messages of the answer
  /// have been handled before. If none of them has confirmed the request, the server has refused it.
  Callback<bool> ended;
  void end(bool answered);

  void fields(Fields& f) override;
  void answered() override { end(true); }
  void failed() override { end(false); }
};

/// A request with the proof of the player's session in the social network.
class ZuvAnnexRequest : public ZuvRequest {
 public:
  void fields(Fields& f) override;
};
class ZuvLoad : public ZuvAnnexRequest {};

class ZuvPool : public RequestDto, public LogIgnore {
 public:
  void fields(Fields& f) override;

 private:
  static inline std::int32_t count_ = 0;
};

/// A message to send. Posts are sent one after the other, so that they arrive in the right order.
class ZuvPost : public ZuvRequest, public Ordered, public Lasting {
 public:
  /// The receipt of the newest post. Each post gets the next number as its receipt. The chat with support
  /// uses this counter, too, so no two posts have the same receipt.
  static inline int receiptCount = 0;

  ZuvPost() = default;
  ZuvPost(const ZuvChat& chat, std::string text);

  std::int32_t chatId = ZuvChat::NO_ID;
  std::string text;
  Ref<ZuvUser> friendUser;  ///< the friend to write to, if the chat has no id yet
  int receipt = 0;
  /// if `text` is JSON, this is the part of it that the player reads
  std::optional<std::string> plainText;

  /// Whether the message is the server's copy of this post.
  bool check(const ZuvMessage& message) const;

  void fields(Fields& f) override;
  std::string toString() override {
    return "ZP[#" + std::to_string(text.size()) + "," + std::to_string(receipt) + "]";
  }
};

/// What the player does with a chat or with his settings. Actions are sent one after the other, so that of two
/// quick presses the last one counts.
class ZuvChatAction : public ZuvRequest, public Ordered {
 public:
  enum Code : std::int32_t {
    READ_NOTIFICATION = 1,
    MUTE,
    UNMUTE,
    CLEAR,
    BLOCK,
    UNBLOCK,
    QUIT,
    ADD,
    GROUP_EDIT,
    REJOIN,
    PROPS_UPDATE = 15,
  };
  explicit ZuvChatAction(int chatId = 0, Code code = READ_NOTIFICATION, Ref<ZuvUser> user = nullptr)
      : chatId(chatId), code(code), user(std::move(user)) {}

  std::int32_t chatId;
  std::int32_t code;
  Ref<ZuvUser> user;  ///< the friend or member to BLOCK, UNBLOCK or ADD
  std::string name;   ///< the group's new name; this and `icon` are for GROUP_EDIT
  std::int32_t icon = 0;
  Ref<ZuvProps> props;  ///< for PROPS_UPDATE

  void fields(Fields& f) override;
};

class ZuvNewGroup : public ZuvRequest {
 public:
  std::string name;
  std::int32_t icon = 0;
  std::vector<Ref<ZuvUser>> users;

  void fields(Fields& f) override;
};

class ZuvInvitation : public ZuvRequest {
 public:
  Ref<ZuvInvite> invite;

  void fields(Fields& f) override;
};

class ZuvInvitationAnswer : public ZuvRequest {
 public:
  std::int32_t chatId = 0;
  bool accept = false;

  void fields(Fields& f) override;
};

class ZuvProfileRequest : public ZuvRequest {
 public:
  Ref<ZuvUser> user;

  void fields(Fields& f) override;
};

/// The base of requests that concern one friend, such as sending him a gift.
class ZuvFriendRequest : public ZuvRequest {
 public:
  ZuvFriendRequest() = default;
  explicit ZuvFriendRequest(const ZuvContact& contact)
      : chatId(contact.chatId), friendUser(contact.friendMember()->zuser) {}

  std::int32_t chatId = 0;
  Ref<ZuvUser> friendUser;
};

class ZuvRescue : public ZuvFriendRequest {
 public:
  using ZuvFriendRequest::ZuvFriendRequest;
  std::string message;
  Ref<StatsMoney> money;

  void fields(Fields& f) override;
};

class ZuvBounty : public ZuvFriendRequest {
 public:
  using ZuvFriendRequest::ZuvFriendRequest;
  bool invite = false;

  void fields(Fields& f) override;
};

class ZuvGift : public ZuvFriendRequest {
 public:
  using ZuvFriendRequest::ZuvFriendRequest;
  std::int32_t item = 0;

  void fields(Fields& f) override;
};

class XInvitableFriendsRequest : public ZuvAnnexRequest {};

/// Reports which friends have been invited through the social network, and asks for the friends who can still
/// be invited.
class XInviteNotification : public ZuvRequest {
 public:
  std::vector<std::string> ids;

  void fields(Fields& f) override;
};

// --- what the server answers, beside the chats themselves

/// What is new in the player's chats since the game last asked: messages, members and chats.
class ZuvRecentActivities : public ZuvReply, public LogIgnore {
 public:
  std::vector<Ref<Dto>> activities;

  void fields(Fields& f) override { f.objects("activities", activities); }
};

/// With this message the server asks the game to load all chats again.
class ZuvLoadCall : public ZuvReply {};

class ZuvProfile : public ZuvReply {
 public:
  Properties hash;

  void fields(Fields& f) override;
};

/// How much money the rewards for friends pay, and what time it is on the server.
class ZuvRemoteProperties : public ZuvReply {
 public:
  StatsMoney rescueMoney;
  StatsMoney bountyMoney;
  StatsMoney inviteMoney;
  std::optional<Date> serverTime;  ///< time when it was sent
  double remoteTimeOffset = 0;     ///< how many milliseconds this device's clock is ahead of the server's

  /// The current time by the server's clock.
  Date now() const;

  void fields(Fields& f) override;
};

class ZuvBountyCollect : public ZuvReply {
 public:
  bool invite = false;

  void fields(Fields& f) override { f.boolean("invite", invite); }
};

class ZuvInvitationReply : public ZuvReply {
 public:
  bool passed = false;

  void fields(Fields& f) override { f.boolean("passed", passed); }
};

/// A friend in the social network who does not play the game yet.
class XInvitableFriend : public ReplyDto {
 public:
  std::string id;
  std::string firstName;
  std::string lastName;
  std::string pictureUrl;

  void fields(Fields& f) override;
};

class XInvitableFriends : public ZuvReply {
 public:
  std::vector<Ref<XInvitableFriend>> friends;

  void fields(Fields& f) override;
};

}  // namespace varlo
