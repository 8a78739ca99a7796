#pragma once

#include "varlo/features/chat/zuv_user.h"

namespace varlo {

class ZuvChat;

/// The base of the chat server's replies.
class ZuvReply : public ReplyDto {};

/// A user in a chat. All times, such as when the user last read the chat, are by the server's clock.
class ZuvMember : public ZuvReply {
 public:
  /// A reason to look at this friend now: a birthday, or a reward that the player can send or collect.
  enum Flag : char { BIRTHDAY = 'D', RESCUE = 'R', BOUNTY = 'B', INVITE_BOUNTY = 'I' };

  std::int32_t chatId = 0;
  Ref<ZuvUser> zuser;
  std::optional<Date> joinTimestamp;
  std::optional<Date> receivedTimestamp;
  std::optional<Date> readTimestamp;
  std::optional<Date> exitTimestamp;
  std::optional<Date> clearTimestamp;
  bool admin = false;
  bool muted = false;
  /// In a chat of two friends: blocked by the other one. In a group: removed by the admin.
  bool blocked = false;

  bool me() const { return zuser->me(); }
  /// Whether this member still takes part in the chat.
  bool present() const { return !blocked && !exitTimestamp; }

  bool has(Flag flag) const { return flags_.find(flag) != std::string::npos; }
  bool birthday() const { return has(BIRTHDAY); }
  bool rescuable() const { return has(RESCUE); }
  bool bounty() const { return has(BOUNTY); }
  bool inviteBounty() const { return has(INVITE_BOUNTY); }
  /// `consume` removes a `Flag`, such as `RESCUE`, when the player does what it allows. `restore` adds it
  /// again when the request for that has failed.
  void consume(Flag flag);
  void restore(Flag flag) { flags_ += flag; }

  int sort(const ZuvMember& other) const { return other.zuser->firstName() < zuser->firstName() ? 1 : -1; }
  void fields(Fields& f) override;
  std::string toString() override;

 private:
  std::string flags_;
};

/// A message. Its text is private, so it is never logged.
class ZuvMessage : public ZuvReply {
 public:
  enum Tick { NOT_RECEIVED, RECEIVED_NOT_READ, READ };

  std::int32_t chatId = 0;
  std::string id;  ///< id of the sender
  std::string text;
  Date timestamp;   ///< time of the server
  int receipt = 0;  ///< number of a message written on this device; 0 for messages from the server

  /// The chat to which the message belongs. Null when the chat no longer exists.
  Ref<ZuvChat> chat() const;
  void chat(ZuvChat& value);
  /// The sender. Null when the sender is not in the chat's list of members.
  Ref<ZuvMember> member() const;
  /// When the message was written, by this device's clock.
  Date localTime() const;

  virtual bool userGenerated() const { return true; }
  virtual bool isValid() const { return true; }
  bool system() const { return id == ZuvUser::SYSTEM || id == ZuvUser2::SYSTEM; }
  bool me() const;
  /// Whether the player has yet to read this message. False for the player's own messages, and for those that
  /// the chat does not display.
  bool unread() const;
  bool shouldDisplay() const;
  /// Whether the player is told that there is something new in the chat.
  virtual bool shouldDispatchNotification() const;

  Tick resolveTick(const ZuvMember& member) const;
  /// The delivery state that the message has reached with every other member: READ only when all of them have
  /// read it. Who has joined later does not count.
  virtual Tick resolveDeliveryTick() const;

  /// Whether this and `other` can be the same message. Sender and text must be equal, and the times must be
  /// close. For the player's own messages the times do not matter, because this device has only estimated
  /// them.
  bool equals(const ZuvMessage& other) const;
  /// Whether `other` is this message again, because the server has sent it twice.
  bool same(const ZuvMessage& other) const {
    return timestamp == other.timestamp && id == other.id && text == other.text;
  }

  void fields(Fields& f) override;
  std::string toString() override;

 private:
  /// the message's chat; used only while that chat has no id, because later it is found by the id
  Weak<ZuvChat> chat_;
};

/// An event in a chat, or a special message, which is shown in a decorated frame. The text is JSON.
class ZuvMetaMessage : public ZuvMessage {
 public:
  /// What has happened in the chat, for example that a member has left the group. `UNDELIVERED` is a message to
  /// a friend whom the player had blocked. The friend never gets it.
  enum Action { LEFT_GROUP = 1, ENTERED_GROUP, EDITED_GROUP, GIFTED, MESSAGE_STORED, UNDELIVERED };

  /// Makes the JSON text of a special message, which the chat shows in a decorated frame. For example,
  /// {"a":7,"t":"42","m":"abc"} is a message of kind 7 about the user 42, with the text "abc".
  static std::string createSpecialText(int action, const ZuvUser* target, const std::string& text);
  void setJsonText(const std::string& json);

  int action() const;
  Ref<ZuvMember> target() const;  ///< for example the member who has left the group; may be null
  std::string message() const;    ///< may be empty
  std::optional<std::string> object() const;
  bool undelivered() const { return action() == UNDELIVERED; }

  Tick resolveDeliveryTick() const override {
    return undelivered() ? NOT_RECEIVED : ZuvMessage::resolveDeliveryTick();
  }
  bool userGenerated() const override { return !message().empty(); }
  bool isValid() const override { return valid_; }
  /// An event, such as a new member, is no news: the list of chats does not mark it either.
  bool shouldDispatchNotification() const override {
    return userGenerated() && ZuvMessage::shouldDispatchNotification();
  }

  void fields(Fields& f) override;
  std::string toString() override;

 private:
  Value json_;
  bool valid_ = true;
};

}  // namespace varlo
