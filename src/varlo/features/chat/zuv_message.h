#pragma once

#include "varlo/features/chat/zuv_user.h"

namespace varlo {

class ZuvChat;

/// What the chat's server tells.
class ZuvReply : public ReplyDto {};

/// One user in one chat. The marks are the server's times.
class ZuvMember : public ZuvReply {
 public:
  /// What the player can do for a friend, or has earned by him.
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
  bool blocked = false;  ///< by his contact; in a group: removed by its admin

  bool me() const { return zuser->me(); }
  /// Neither blocked nor gone.
  bool present() const { return !blocked && !exitTimestamp; }

  bool has(Flag flag) const { return flags_.find(flag) != std::string::npos; }
  bool birthday() const { return has(BIRTHDAY); }
  bool rescuable() const { return has(RESCUE); }
  bool bounty() const { return has(BOUNTY); }
  bool inviteBounty() const { return has(INVITE_BOUNTY); }
  /// Takes one of that letter away, and gives one back.
  void consume(Flag flag);
  void restore(Flag flag) { flags_ += flag; }

  int sort(const ZuvMember& other) const { return other.zuser->firstName() < zuser->firstName() ? 1 : -1; }
  void fields(Fields& f) override;
  std::string toString() override;

 private:
  std::string flags_;
};

/// One message. Its text is private: no log shows it.
class ZuvMessage : public ZuvReply {
 public:
  enum Tick { NOT_RECEIVED, RECEIVED_NOT_READ, READ };

  std::int32_t chatId = 0;
  std::string id;  ///< of its sender
  std::string text;
  Date timestamp;   ///< the server's time
  int receipt = 0;  ///< of what was posted on this device; 0 for what the server has sent

  /// The chat as it is now, also after a reload. Null when it is gone: then nothing shows or counts.
  Ref<ZuvChat> chat() const;
  void chat(ZuvChat& value);
  /// Its sender; null for who is no member.
  Ref<ZuvMember> member() const;
  /// When it was written, on this device's clock.
  Date localTime() const;

  virtual bool userGenerated() const { return true; }
  virtual bool isValid() const { return true; }
  bool system() const { return id == ZuvUser::SYSTEM || id == ZuvUser2::SYSTEM; }
  bool me() const;
  /// Whether it is news for the player: somebody else's words, which show and which he has not read.
  bool unread() const;
  bool shouldDisplay() const;
  bool shouldDispatchNotification() const;

  Tick resolveTick(const ZuvMember& member) const;
  /// How far it has come with the slowest of the others.
  Tick resolveDeliveryTick() const;

  /// Whether one may be the server's copy of the other, whose time is only this device's guess.
  bool equals(const ZuvMessage& other) const;
  /// Whether the server has sent one message twice.
  bool same(const ZuvMessage& other) const {
    return timestamp == other.timestamp && id == other.id && text == other.text;
  }

  void fields(Fields& f) override;
  std::string toString() override;

 private:
  Weak<ZuvChat> chat_;  ///< counts while that has no id
};

/// An event of a chat, or a special message. Its text is JSON.
class ZuvMetaMessage : public ZuvMessage {
 public:
  /// Other numbers are special messages.
  enum Action { LEFT_GROUP = 1, ENTERED_GROUP, EDITED_GROUP, GIFTED, MESSAGE_STORED };

  /// {"a":7,"t":"42","m":"abc"}; without a target or a text they are left out.
  static std::string createSpecialText(int action, const ZuvUser* target, const std::string& text);
  void setJsonText(const std::string& json);

  int action() const;
  Ref<ZuvMember> target() const;  ///< null when it names nobody of the chat
  std::string message() const;    ///< empty without one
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
