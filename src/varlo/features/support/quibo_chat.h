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

/// The base of the support server's replies.
class QuiboReply : public ReplyDto {
 public:
  void fields(Fields& f) override;
};

/// An item of a support chat. Its text is private, so it is never logged.
class QuiboAbstractMessage : public QuiboReply {
 public:
  std::int32_t pid = 0;  ///< id of the player who owns the chat
  std::string text;
  std::optional<Date> timestamp;  ///< time of the server
  Ref<UserInfo> moderator;        ///< the moderator who wrote the item; null for the player's own items
  int receipt = 0;                ///< identifies an item that was written on this device; 0 for other items

  /// Whether the item was written by this side of the chat: by the player or, on a moderator's device, by a
  /// moderator.
  bool mine() const;
  /// When the item was written, by this device's clock. The current time for an item without a time.
  Date localTime() const;

  void fields(Fields& f) override;
};

class QuiboMessage : public QuiboAbstractMessage {
 public:
  /// whether the message has reached the other side of the chat: the moderator or the player
  bool receivedRemote = false;
  bool readRemote = false;
  bool readLocal = false;

  void fields(Fields& f) override;
  std::string toString() override;
};

/// An event of a ticket.
struct Meta {
  enum Payload { NONE, KICKOFF, ZIPPING, READ, RECEIVE, RESOLVED, REOPENED };

  /// Reads an event of a support ticket, such as its opening, from JSON. If the JSON is invalid, `payload` is
  /// `NONE`.
  static Meta from(std::string_view json);

  Payload payload = NONE;
  /// what the player asked support about, and the two screens that were open when the player asked
  std::string subject;
  std::string primary;
  std::string secondary;
  int rating = 0;  ///< the player's, 0 to 4, when he closes the ticket
};

class QuiboMetaMessage : public QuiboAbstractMessage {
 public:
  Meta meta;

  void fields(Fields& f) override;
  std::string toString() override;
};

/// All tickets of a player, as one conversation.
class QuiboChat : public QuiboReply {
 public:
  Ref<UserInfo> uinfo;
  const Locale* locale = nullptr;
  std::int32_t priority = 0;
  std::int32_t access = 0;
  std::vector<Ref<QuiboAbstractMessage>> messages;  ///< the oldest first

  int pid() const { return uinfo->pid; }
  /// Inserts an item at its time. If the item reports that messages were read or received, the messages
  /// before it are marked so. False when the item is there already.
  bool push(const Ref<QuiboAbstractMessage>& item);

  int unreadMessages() const;
  bool hasMessageToNotifyRead() const;
  /// Whether the ticket is closed.
  bool zipped() const;
  /// The newest visible item: a message, or the opening or closing of a ticket. May be null.
  Ref<QuiboAbstractMessage> lastShown() const;
  /// Whether the chat appears in the list: it has an open ticket or an unread message.
  bool shouldDisplay() const;

  void fields(Fields& f) override;
  std::string toString() override;

 private:
  void mark(std::size_t before, bool mine, bool QuiboMessage::*flag);
};

/// What an item reports, such as that a ticket was opened. `NONE` for a plain message.
Meta::Payload payloadOf(const QuiboAbstractMessage& item);

}  // namespace varlo
