#pragma once

#include "domain/money/stats_money.h"
#include "varlo/features/chat/zuv_chat.h"

namespace varlo {

/// Gives all messages of the friends' chat their names on the wire.
void registerZuvClasses(AmfAliases& aliases);

// --- what the player asks; nothing of it is ever sent again

/// Begins with the player's own chat user.
class ZuvRequest : public RequestDto {
 public:
  /// Called once, on a turn after its call, with whether it was answered. All of the answer has been handled by
  /// then, so what that lacked has been refused.
  Callback<bool> ended;
  void end(bool answered);

  void fields(Fields& f) override;
  void answered() override { end(true); }
  void failed() override { end(false); }
};

/// A request that proves the player's session in the social network.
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

/// Posts leave one after the other, so that they arrive as they were written.
class ZuvPost : public ZuvRequest, public Ordered {
 public:
  /// The last receipt that was given, here or in the support's chat.
  static inline int receiptCount = 0;

  ZuvPost() = default;
  ZuvPost(const ZuvChat& chat, std::string text);

  std::int32_t chatId = ZuvChat::NO_ID;
  std::string text;
  Ref<ZuvUser> friendUser;  ///< stands for a chat without an id
  int receipt = 0;
  std::optional<std::string> plainText;  ///< of a special post: a server may echo either

  /// Whether that message of the player's is its echo.
  bool check(const ZuvMessage& message) const;

  void fields(Fields& f) override;
  std::string toString() override {
    return "ZP[#" + std::to_string(text.size()) + "," + std::to_string(receipt) + "]";
  }
};

class ZuvChatAction : public ZuvRequest {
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
  Ref<ZuvUser> user;  ///< BLOCK, UNBLOCK, ADD
  std::string name;   ///< GROUP_EDIT, as the next
  std::int32_t icon = 0;
  Ref<ZuvProps> props;  ///< PROPS_UPDATE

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

/// What is done for one friend.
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

/// These friends have been asked through the social network; who is left?
class XInviteNotification : public ZuvRequest {
 public:
  std::vector<std::string> ids;

  void fields(Fields& f) override;
};

// --- what the server answers, beside the chats themselves

/// Messages, members and chats, as they have happened since the last answer.
class ZuvRecentActivities : public ZuvReply, public LogIgnore {
 public:
  std::vector<Ref<Dto>> activities;

  void fields(Fields& f) override { f.objects("activities", activities); }
};

/// So much has changed that the chats should be loaded anew.
class ZuvLoadCall : public ZuvReply {};

class ZuvProfile : public ZuvReply {
 public:
  Properties hash;

  void fields(Fields& f) override;
};

/// What friends are worth, and the server's clock.
class ZuvRemoteProperties : public ZuvReply {
 public:
  StatsMoney rescueMoney;
  StatsMoney bountyMoney;
  StatsMoney inviteMoney;
  std::optional<Date> serverTime;  ///< when it was sent
  double remoteTimeOffset = 0;     ///< how far this device's clock is ahead, in milliseconds

  /// On the server's clock.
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

/// A friend in the social network who does not play yet.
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
