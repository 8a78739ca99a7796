#pragma once

#include "varlo/features/chat/zuv_user.h"

namespace varlo {

class ZuvChat;

/// The base of the chat server's replies.
class ZuvReply : public ReplyDto {};

/// A user in a chat. All times, such as when the user last read the chat, are by the server's clock.
class ZuvMember : public ZuvReply {
 public:
  /// Something that the player can do for this friend now, such as a rescue, or a reward that the player gets
  /// because of this friend.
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
  bool blocked = false;  ///< blocked by the contact; in a group, removed by the admin

  bool me() const { return zuser->me(); }
  /// Whether the member is neither blocked nor has left.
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

  /// The message's chat, even after a load has replaced it. Null when it no longer exists.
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
  bool shouldDispatchNotification() const;

  Tick resolveTick(const ZuvMember& member) const;
  /// The delivery state that the message has reached with every other member: READ only when all of them have
  /// read it.
  Tick resolveDeliveryTick() const;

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
  /// the message's chat; needed only while that chat has no id by which it can be found
  Weak<ZuvChat> chat_;
};

/// An event in a chat, or a special message. The text is JSON.
class ZuvMetaMessage : public ZuvMessage {
 public:
  /// The numbers of the events in a chat. A message with any other number is a special message.
  enum Action { LEFT_GROUP = 1, ENTERED_GROUP, EDITED_GROUP, GIFTED, MESSAGE_STORED };

  /// Makes a text such as {"a":7,"t":"42","m":"abc"}. Target and text are optional.
  static std::string createSpecialText(int action, const ZuvUser* target, const std::string& text);
  void setJsonText(const std::string& json);

  int action() const;
  Ref<ZuvMember> target() const;  ///< the member that the event is about, or null
  std::string message() const;    ///< may be empty
  std::optional<std::string> object() const;

  bool userGenerated() const override { return !message().empty(); }
  bool isValid() const override { return valid_; }

  void fields(Fields& f) override;
  std::string toString() override;

 private:
  Value json_;
  bool valid_ = true;
};

}  // namespace varlo
