#pragma once

#include <optional>
#include <string>
#include <vector>

#include "domain/player/user_info.h"
#include "varlo/base.h"

namespace domain {
struct Locale;
}

namespace varlo {

/// What the support's server tells.
class QuiboReply : public ReplyDto {
 public:
  void fields(Fields& f) override;
};

/// One item of a support chat. Its text is private: no log shows it.
class QuiboAbstractMessage : public QuiboReply {
 public:
  std::int32_t pid = 0;  ///< of the player whose chat it is
  std::string text;
  std::optional<Date> timestamp;  ///< the server's time
  Ref<UserInfo> moderator;        ///< who wrote it; null for the player's side
  int receipt = 0;                ///< of what was posted on this device

  /// Whether it comes from the side that this device is on.
  bool mine() const;
  /// Older than half an hour; for a moderator an hour.
  bool expired() const;
  /// On this device's clock; now for an item without a time.
  Date localTime() const;

  void fields(Fields& f) override;
};

class QuiboMessage : public QuiboAbstractMessage {
 public:
  bool receivedRemote = false;  ///< by the other side, as the next
  bool readRemote = false;
  bool readLocal = false;

  void fields(Fields& f) override;
  std::string toString() override;
};

/// What has happened to a ticket.
struct Meta {
  enum Payload { NONE, KICKOFF, ZIPPING, READ, RECEIVE, RESOLVED, REOPENED };

  /// What cannot be read has no payload.
  static Meta from(std::string_view json);

  Payload payload = NONE;
  std::string subject;  ///< of a kickoff, with the screens that the player was on
  std::string primary;
  std::string secondary;
  int rating = 0;  ///< of a zipping, from 0 to 4
};

class QuiboMetaMessage : public QuiboAbstractMessage {
 public:
  Meta meta;

  void fields(Fields& f) override;
  std::string toString() override;
};

/// All tickets of one player, as one conversation.
class QuiboChat : public QuiboReply {
 public:
  Ref<UserInfo> uinfo;
  const Locale* locale = nullptr;
  std::int32_t priority = 0;
  std::int32_t access = 0;
  std::vector<Ref<QuiboAbstractMessage>> messages;  ///< the oldest first

  int pid() const { return uinfo->pid; }
  /// Puts it in at its time; a notice of reading or receiving marks the messages before it. False when it is there
  /// already.
  bool push(const Ref<QuiboAbstractMessage>& item);

  int unreadMessages() const;
  bool hasMessageToNotifyRead() const;
  /// The ticket is closed.
  bool zipped() const;
  /// The newest item that a person would read: a message, or the opening or the end of a ticket. May be null.
  Ref<QuiboAbstractMessage> lastShown() const;
  /// While a ticket is open, and its last word unread or fresh.
  bool shouldDisplay() const;

  void fields(Fields& f) override;
  std::string toString() override;

 private:
  void mark(std::size_t before, bool mine, bool QuiboMessage::*flag);
};

/// The payload of an item; none for a message.
Meta::Payload payloadOf(const QuiboAbstractMessage& item);

}  // namespace varlo
