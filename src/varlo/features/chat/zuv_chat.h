#pragma once

#include "qorbin/collections/linked_list.h"
#include "qorbin/properties.h"
#include "varlo/features/chat/zuv_message.h"

namespace varlo {

class ZuvContact;
class ZuvGroup;

/// A contact or a group. Each reload replaces it: who wants it later keeps a `ZuvChatRef`.
class ZuvChat : public ZuvReply {
 public:
  /// Of a friend from the social network with whom nothing has been written yet.
  static constexpr int NO_ID = -1;

  std::int32_t chatId = NO_ID;
  LinkedList<Ref<ZuvMember>> members;    ///< by their first names
  LinkedList<Ref<ZuvMessage>> messages;  ///< the oldest first

  /// Itself as what it is; the other one is null.
  virtual ZuvContact* contact() { return nullptr; }
  virtual ZuvGroup* group() { return nullptr; }

  virtual std::string name() const = 0;
  /// Whether it is listed.
  virtual bool shouldDisplay() const = 0;

  /// Never null in a chat of the player's list.
  const Ref<ZuvMember>& me() const { return me_; }
  /// The other one of a contact; null in a group, and never in a contact of the player's list.
  virtual Ref<ZuvMember> friendMember() const { return nullptr; }
  Ref<ZuvMember> getMember(const std::string& userId) const;
  bool containsUser(const ZuvUser& user) const { return getMember(user.id()) != nullptr; }
  void setMember(const Ref<ZuvMember>& member);

  /// Puts it in at its time. False when it is there already.
  bool pushMessage(const Ref<ZuvMessage>& message);
  /// The newest that is no event; null when there is none.
  Ref<ZuvMessage> lastTextMessage() const;
  std::optional<Date> lastTextMessageTimestamp() const;
  bool unread() const;
  bool hasOtherMemberMessages() const { return !messages.empty() && !messages.front()->me(); }

  /// Unread ones first, then those that have something to offer, then the newest. It is no strict order: only
  /// the list's own sort takes it.
  int sort(const ZuvChat& other) const;

  void fields(Fields& f) override;

 protected:
  virtual bool specialaction() const { return false; }
  /// For the log.
  std::string header() const;
  std::string messageCount() const;

 private:
  bool outoffeed() const { return me_ && !me_->present(); }
  double lastTextTime() const { return lastTextMessageTimestamp().value_or(Date()).time; }
  void findMe();

  Ref<ZuvMember> me_;
};

/// One player has asked another to become his contact.
class ZuvInvite : public RequestReplyDto {
 public:
  ZuvInvite() = default;
  ZuvInvite(Ref<ZuvUser> invitee, std::string message)
      : invitee(std::move(invitee)), message_(std::move(message)) {}

  Ref<ZuvUser> inviter;
  Ref<ZuvUser> invitee;
  std::optional<Date> inviteTimestamp;
  std::optional<Date> refusalTimestamp;

  bool sent() const { return inviter && inviter->me(); }
  bool received() const { return invitee && invitee->me(); }

  void fields(Fields& f) override;
  std::string toString() override { return "ZuvInvite[" + logText(inviter) + "," + logText(invitee) + "]"; }

 private:
  std::string message_;  ///< only travels to the server
};

/// The chat with one friend, or with somebody who may become one.
class ZuvContact : public ZuvChat {
 public:
  Ref<ZuvInvite> invite;  ///< null once both have agreed

  ZuvContact* contact() override { return this; }
  std::string name() const override;
  UserPicture photo() const;
  bool shouldDisplay() const override { return !isRefusedReceivedInvite(); }
  Ref<ZuvMember> friendMember() const override;

  bool isContact() const { return !invite; }
  bool isPendingSentInvite() const { return invite && invite->sent() && !invite->refusalTimestamp; }
  bool isRefusedSentInvite() const { return invite && invite->sent() && invite->refusalTimestamp; }
  bool isPendingReceivedInvite() const { return invite && invite->received() && !invite->refusalTimestamp; }
  bool isRefusedReceivedInvite() const { return invite && invite->received() && invite->refusalTimestamp; }

  void fields(Fields& f) override;
  std::string toString() override;

 protected:
  bool specialaction() const override;
};

class ZuvGroup : public ZuvChat {
 public:
  /// From 1 on for groups that players make; the game's own have 100 and more.
  std::int32_t icon = 0;

  ZuvGroup* group() override { return this; }
  std::string name() const override { return name_; }
  bool shouldDisplay() const override { return !me()->blocked; }
  bool editable() const { return icon < 100; }
  /// As `GroupIcon` counts.
  int iconIndex() const { return editable() ? icon - 1 : icon; }

  void fields(Fields& f) override;
  std::string toString() override;

 private:
  std::string name_;
};

/// The player's settings of the chat. Reading one of the first three throws when the server has not sent it.
class ZuvProps : public RequestReplyDto {
 public:
  bool push() const { return props_.asBoolean("push"); }
  void push(bool on) { props_.put("push", on ? "true" : "false"); }
  /// Whether other players may invite him.
  bool invitable() const { return props_.asBoolean("invitable"); }
  void invitable(bool on) { props_.put("invitable", on ? "true" : "false"); }
  /// The social network does not let the game see his friends.
  bool lackingPermissions() const { return props_.asBoolean("lackingPermissions"); }
  bool unavailableFBInvites() const { return props_.asBooleanOrFalse("unavailableFBInvites"); }

  void fields(Fields& f) override;
  std::string toString() override { return "ZProps[" + props_.toString() + "]"; }

 private:
  Properties props_;
};

/// All chats of the player, in the order in which they are listed.
class ZuvChats : public ZuvReply {
 public:
  LinkedList<Ref<ZuvChat>> chats;
  Ref<ZuvProps> props;

  /// Null when there is none. A contact without an id takes this one, if its friend is named.
  Ref<ZuvChat> getChat(int chatId, const ZuvUser* friendUser = nullptr) const;
  /// Puts in what the server has sent; answers whether nobody has seen its messages yet.
  bool setChat(const Ref<ZuvChat>& chat);
  void top(const Ref<ZuvChat>& chat);

  /// Invitations too.
  std::vector<Ref<ZuvContact>> contacts() const;
  Ref<ZuvContact> retrieveContact(const UserInfo& player) const;
  Ref<ZuvContact> retrieveContact(const std::string& userId) const;
  std::vector<std::string> contactIds() const;
  /// Without a group: for a new one.
  std::vector<Ref<ZuvContact>> getInvitableContactsForGroup(const ZuvGroup* group = nullptr) const;
  std::vector<Ref<ZuvGroup>> getCommonGroups(const ZuvUser& user) const;
  int getContactsCount() const { return static_cast<int>(contacts().size()); }
  /// Of the last 45 days.
  int getPendingSentInviteCount() const { return countSentInvites(&ZuvInvite::inviteTimestamp); }
  int getRefusedSentInviteCount() const { return countSentInvites(&ZuvInvite::refusalTimestamp); }

  void dump() const;
  void fields(Fields& f) override;
  std::string toString() override { return "ZuvChats[" + std::to_string(chats.size()) + "]"; }

 private:
  int countSentInvites(std::optional<Date> ZuvInvite::*time) const;
  void dropForeignChats();
};

/// Names a chat beyond reloads: `current = chat; … if (auto chat = current.get()) …`
class ZuvChatRef {
 public:
  ZuvChatRef() = default;
  ZuvChatRef(const ZuvChat* chat);
  template <std::derived_from<ZuvChat> T>
  ZuvChatRef(const Ref<T>& chat) : ZuvChatRef(chat.get()) {}

  /// Null for none, and for one that the player has no more.
  Ref<ZuvChat> get() const;
  Ref<ZuvContact> contact() const { return std::dynamic_pointer_cast<ZuvContact>(get()); }
  Ref<ZuvGroup> group() const { return std::dynamic_pointer_cast<ZuvGroup>(get()); }
  bool operator==(const ZuvChatRef&) const = default;

 private:
  // One of the two. A contact goes by its friend, since it may get its id later.
  int groupId_ = ZuvChat::NO_ID;
  std::string friendId_;
};

}  // namespace varlo
