#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "host/desk.h"

namespace host {

/// Stores the chats and makes the messages for the app. It does not check what a player may do;
/// `ChatRequests` does that.
///
/// Every event gets a unique stamp, which is the time in milliseconds. For each login the host remembers the
/// last sent stamp; everything later is news. There is a copy of a message for each member at that time, so
/// nobody gets messages from before joining.
///
/// All chats are sent in one answer. If it were too long for the game, a player could not even block the one
/// who has caused this. So the oldest messages and open invitations are deleted.
class Chats {
 public:
  enum Event { LEFT = 1, ENTERED, EDITED, GIFTED, STORED };
  static constexpr std::size_t LONGEST_TEXT = 128;
  static constexpr int FIRST_OWN_ICON = 100;
  static constexpr int MOST_MESSAGES = 300;  ///< the most messages in a chat
  /// the most messages in a chat whose invitation is open or refused
  static constexpr int MOST_UNANSWERED = 5;
  /// how many invitations can wait for a player's answer; the oldest are deleted
  static constexpr int MOST_INVITATIONS = 50;
  static constexpr int MOST_TOLD = 4000;  ///< the most messages in one answer, of all chats together

  struct Chat {
    int id;
    int icon;  ///< the group's icon; 0 for a chat between two players
    std::string name;
    int inviter;  ///< the player who has sent the invitation; 0 after it was accepted
    std::int64_t invited;
    std::int64_t refused;

    bool group() const { return icon != 0; }
  };
  struct Member {
    int chat;
    int player;
    std::int64_t joined, received, read, left, cleared;  ///< stamps, or 0 for never
    bool admin, muted, blocked;

    bool present() const { return !left && !blocked; }
  };

  explicit Chats(Desk& desk);

  std::optional<Chat> chat(int id);
  /// The chat of two players, even if its invitation is open or refused.
  std::optional<Chat> between(int one, int other);
  std::optional<Member> member(int chat, int player);
  /// The number of groups with both players, including groups that they have left.
  int commonGroups(int one, int other);
  /// The members, in the order of joining.
  std::vector<Member> members(int chat);

  int openInvitation(int inviter, int invitee);
  /// Makes a group. Groups of the game itself have icons from `FIRST_OWN_ICON` on, and no admin.
  int openGroup(const std::string& name, int icon, const std::vector<int>& players);
  /// Adds a new member, or one who returns.
  void join(int chat, int player);
  /// Deletes a chat without informing anybody.
  void remove(int chat);
  /// Deletes groups of the game that the player was removed from and that have no other members.
  void removeDesertedGroups(int player);
  /// Stores a changed chat and informs the members.
  void save(const Chat& chat);
  void save(const Member& member);
  /// Sends the player's data again to everybody who has a chat with him.
  void touch(int player);

  /// Adds a message. `special` means that the text is JSON. For the sender, all earlier messages count as
  /// read.
  void write(int chat, int sender, const std::string& text, bool special = false);
  /// Adds an event to a chat, such as a member who has left. Sender 0 means the game.
  void report(int chat, Event event, int target, int sender = 0, const std::string& object = "");
  std::int64_t stamp();

  /// All chats of the player. After this, `tellNews` only adds what is newer.
  Value::List load(int player);
  void tellNews(int player, Reply& reply);
  /// The rewards that a player can get for a friend, with one letter for each, such as "R" when the friend
  /// can be called back.
  std::function<std::string(int player, int friendId)> flags;

  /// The player id of a user in a request, or 0. All other data of that user is ignored.
  static int idOf(const Value& user);
  /// Whether the value is a text of 1 to `longest` characters.
  static bool fits(const Value& text, std::size_t longest = LONGEST_TEXT);
  /// Whether the value is a text of 1 to `longest` characters without line breaks.
  static bool fitsAsName(const Value& text, std::size_t longest);

 private:
  std::vector<Member> findMembers(const std::string& condition, const Database::Row& parameters);
  std::int64_t latest();
  static int mostMessages(const Chat& chat) { return chat.inviter ? MOST_UNANSWERED : MOST_MESSAGES; }
  /// How many messages of each chat are sent when the messages of all chats would be too many for one answer.
  static int shareOf(std::size_t chats) {
    return static_cast<int>(std::max<std::size_t>(MOST_TOLD / std::max<std::size_t>(chats, 1), 1));
  }
  /// Deletes a chat's messages up to that time stamp.
  void forget(int chat, std::int64_t until);
  void forgetOldInvitations(int invitee);
  void noteReceived(int player);
  Value::List newsOf(int player, std::int64_t place);

  /// Describes a chat, with the newest of its messages. Messages after the time stamp `until` are left out.
  Ref<Message> describe(const Chat& chat, int reader, std::int64_t until, int most = MOST_MESSAGES);
  Ref<Message> describe(const Member& member, int reader);
  /// Makes messages from rows of the database with time stamp, chat, sender, text, and whether the text is
  /// JSON.
  Value::List messages(const std::vector<Database::Row>& rows);
  Ref<Message> user(int player) { return desk_.words.make("z2", {{"uinfo", desk_.user(player)}}); }
  static Value date(std::int64_t stamp);

  Desk& desk_;
  Database& database_;
};

}  // namespace host
