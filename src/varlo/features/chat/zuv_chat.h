#pragma once

#include "domain/shared_numbers.h"
#include "qorbin/collections/linked_list.h"
#include "qorbin/properties.h"
#include "varlo/features/chat/zuv_message.h"

namespace varlo {

class ZuvContact;
class ZuvGroup;

/// A chat with a contact or a group. Each load from the server replaces the object, so keep a `ZuvChatRef`
/// instead of a pointer.
class ZuvChat : public ZuvReply {
 public:
  /// Stands for a missing id. A chat with a friend from the social network has none until somebody writes in
  /// it.
  static constexpr int NO_ID = -1;

  std::int32_t chatId = NO_ID;
  LinkedList<Ref<ZuvMember>> members;    ///< sorted by first name
  LinkedList<Ref<ZuvMessage>> messages;  ///< the messages, sorted by time, the oldest first

  /// Each chat is either a contact or a group. `contact` returns null for a group, and `group` returns null
  /// for a contact.
  virtual ZuvContact* contact() { return nullptr; }
  virtual ZuvGroup* group() { return nullptr; }

  virtual std::string name() const = 0;
  /// Whether the player sees this chat in the list of chats.
  virtual bool shouldDisplay() const = 0;

  /// The player as a member of this chat. Never null in a chat of the player's list.
  const Ref<ZuvMember>& me() const { return me_; }
  /// The friend with whom the player chats. Null in a group chat.
  virtual Ref<ZuvMember> friendMember() const { return nullptr; }
  Ref<ZuvMember> getMember(const std::string& userId) const;
  bool containsUser(const ZuvUser& user) const { return getMember(user.id()) != nullptr; }
  void setMember(const Ref<ZuvMember>& member);

  /// Inserts a message at its time. False when it is there already.
  bool pushMessage(const Ref<ZuvMessage>& message);
  /// The newest plain text message, or null if there is none.
  Ref<ZuvMessage> lastTextMessage() const;
  std::optional<Date> lastTextMessageTimestamp() const;
  bool unread() const;
  bool hasOtherMemberMessages() const { return !messages.empty() && !messages.front()->me(); }

  /// Negative when this chat comes before `other` in the list.
  int sort(const ZuvChat& other) const { return place() < other.place() ? -1 : 1; }

  /// Takes over the members and messages that an older object of this chat has, and this one lacks. When only
  /// the chat's name or picture has changed, the server does not send them again.
  void keep(const ZuvChat& old);

  void fields(Fields& f) override;

 protected:
  virtual bool specialaction() const { return false; }
  /// A text for the log.
  std::string header() const;
  std::string messageCount() const;

 private:
  std::pair<int, double> place() const;
  bool outoffeed() const { return me_ && !me_->present(); }
  /// When the last text was written. If there is none, when the player has come into the chat.
  double lastTextTime() const;
  void findMe();

  Ref<ZuvMember> me_;
};

/// An invitation to become a contact.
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
  std::string message_;  ///< only sent to the server
};

/// The chat with a friend, or with a player who has been invited.
class ZuvContact : public ZuvChat {
 public:
  Ref<ZuvInvite> invite;  ///< an invitation, sent by the player or by this contact; null once accepted

  ZuvContact* contact() override { return this; }
  std::string name() const override;
  UserPicture photo() const;
  bool shouldDisplay() const override { return !isRefusedReceivedInvite(); }
  Ref<ZuvMember> friendMember() const override;

  bool isContact() const { return !invite; }
  /// Whether the player can send gifts to this contact.
  bool takesGifts() const { return isContact() && !me()->blocked; }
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
  std::int32_t icon = 0;  ///< the number of the group's picture

  ZuvGroup* group() override { return this; }
  std::string name() const override { return name_; }
  bool shouldDisplay() const override { return !me()->blocked; }
  /// Whether players have made the group. Otherwise it is the chat of a mission's team.
  bool editable() const { return icon < shared::FIRST_TEAM_ICON; }
  /// The icon's number in `GroupIcon`.
  int iconIndex() const { return editable() ? icon - 1 : icon; }

  void fields(Fields& f) override;
  std::string toString() override;

 private:
  std::string name_;
};

/// The player's settings for the chat. `push`, `invitable` and `lackingPermissions` throw when the server has
/// not sent the settings.
class ZuvProps : public RequestReplyDto {
 public:
  bool push() const { return props_.asBoolean("push"); }
  void push(bool on) { props_.put("push", on ? "true" : "false"); }
  /// Whether other players may invite this player.
  bool invitable() const { return props_.asBoolean("invitable"); }
  void invitable(bool on) { props_.put("invitable", on ? "true" : "false"); }
  /// The player has not allowed the game to see the friends in the social network.
  bool lackingPermissions() const { return props_.asBoolean("lackingPermissions"); }
  bool unavailableFBInvites() const { return props_.asBooleanOrFalse("unavailableFBInvites"); }

  void fields(Fields& f) override;
  std::string toString() override { return "ZProps[" + props_.toString() + "]"; }

 private:
  Properties props_;
};

/// All chats of the player, in the order in which the player sees them.
class ZuvChats : public ZuvReply {
 public:
  LinkedList<Ref<ZuvChat>> chats;
  Ref<ZuvProps> props;

  /// The chat with this id, or null. If no chat has the id, but the chat with `friendUser` has no id yet,
  /// gives that chat this id and returns it.
  Ref<ZuvChat> getChat(int chatId, const ZuvUser* friendUser = nullptr) const;
  /// Adds a chat from the server, or replaces the object that the chat had before. Returns whether the chat's
  /// messages must be reported as new.
  bool setChat(const Ref<ZuvChat>& chat);
  void top(const Ref<ZuvChat>& chat);

  /// All contacts, including invitations.
  std::vector<Ref<ZuvContact>> contacts() const;
  Ref<ZuvContact> retrieveContact(const UserInfo& player) const;
  Ref<ZuvContact> retrieveContact(const std::string& userId) const;
  std::vector<std::string> contactIds() const;
  /// The contacts that can be added to `group`. Null stands for a group that has yet to be created.
  std::vector<Ref<ZuvContact>> getInvitableContactsForGroup(const ZuvGroup* group = nullptr) const;
  std::vector<Ref<ZuvGroup>> getCommonGroups(const ZuvUser& user) const;
  int getContactsCount() const { return static_cast<int>(contacts().size()); }
  /// How many invitations the player has sent in the last 45 days that have no answer or were refused, and
  /// how many were refused in that time.
  int getPendingSentInviteCount() const { return countSentInvites(&ZuvInvite::inviteTimestamp); }
  int getRefusedSentInviteCount() const { return countSentInvites(&ZuvInvite::refusalTimestamp); }

  void dump() const;
  void fields(Fields& f) override;
  std::string toString() override { return "ZuvChats[" + std::to_string(chats.size()) + "]"; }

 private:
  int countSentInvites(std::optional<Date> ZuvInvite::*time) const;
  void dropForeignChats();
};

/// Remembers which chat is meant, even when a load from the server replaces the chat's object. `get` returns
/// the current object.
class ZuvChatRef {
 public:
  ZuvChatRef() = default;
  ZuvChatRef(const ZuvChat* chat);
  template <std::derived_from<ZuvChat> T>
  ZuvChatRef(const Ref<T>& chat) : ZuvChatRef(chat.get()) {}

  /// Returns the chat. Null when the player no longer has it.
  Ref<ZuvChat> get() const;
  Ref<ZuvContact> contact() const { return std::dynamic_pointer_cast<ZuvContact>(get()); }
  Ref<ZuvGroup> group() const { return std::dynamic_pointer_cast<ZuvGroup>(get()); }
  bool operator==(const ZuvChatRef&) const = default;

 private:
  // A group chat is found by its id. A chat with one friend is found by the friend's id, because the chat may
  // have no id yet.
  int groupId_ = ZuvChat::NO_ID;
  std::string friendId_;
};

}  // namespace varlo
