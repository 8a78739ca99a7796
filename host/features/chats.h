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
/// last sent stamp; everything later is news. Each message is copied for everybody who is a member when it is
/// written, so nobody gets messages from before joining.
///
/// All chats are sent in one answer, and the game drops an answer that is too long. Then a player could not
/// even block somebody who floods his chats. So the oldest messages and open invitations are deleted.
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
  /// The most groups of a player, without the chats of his marathon teams. His friends can add him to groups
  /// without asking him. A group that he has left counts too, because he can join it again, but it makes room
  /// for a new one.
  static constexpr int MOST_GROUPS = 30;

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
  bool isGroup(int id) {
    auto found = chat(id);
    return found && found->group();
  }
  std::optional<Member> member(int chat, int player);
  /// Whether the player may join one more group.
  bool hasRoom(int player);
  /// The members, in the order of joining.
  std::vector<Member> members(int chat);

  int openInvitation(int inviter, int invitee);
  /// Makes a chat group and returns its id. `icon` is the number of the group's picture. Marathon teams have
  /// their own pictures, from number `FIRST_OWN_ICON` on.
  int openGroup(const std::string& name, int icon, const std::vector<int>& players);
  /// Adds a player to a chat group. He may have left it before.
  void join(int chat, int player);
  /// Deletes a chat with all its messages.
  void remove(int chat);
  /// Stores a changed chat. The members' apps get the change when they next ask for news.
  void save(const Chat& chat);
  void save(const Member& member);
  /// Call this when a player's name, picture or other data has changed. Everybody who has a chat with him
  /// then gets the new data.
  void touch(int player);
  /// Asks the player's app to load all chats again. It is asked with each answer until it does so, because it
  /// ignores this soon after a load.
  void callToLoad(int player);

  /// Adds a message. `special` means that the text is JSON. For the sender, all earlier messages count as
  /// read.
  void write(int chat, int sender, const std::string& text, bool special = false);
  /// Adds an event to a chat, such as a member who has left. Sender 0 means the game.
  void report(int chat, Event event, int target, int sender = 0, const std::string& object = "");
  std::int64_t stamp();

  /// Returns all chats of the player, which are then sent to his app. After this, `tellNews` sends only what
  /// is newer.
  Value::List load(int player);
  void tellNews(int player, Reply& reply);
  /// The rewards that a player can get for a friend, with one letter for each, such as "R" when the friend
  /// can be called back.
  std::function<std::string(int player, int friendId)> flags;

  /// Returns the player id of the user that a request names, or 0 if it names none.
  static int idOf(const Value& user);
  /// Whether the value is a text of 1 to `longest` characters.
  static bool fits(const Value& text, std::size_t longest = LONGEST_TEXT);
  /// Whether the value is a text of 1 to `longest` characters that can be the name of a group or a team.
  static bool fitsAsName(const Value& text, std::size_t longest);

 private:
  std::vector<Member> findMembers(const std::string& condition, const Database::Row& parameters);
  std::int64_t latest();
  static int mostMessages(const Chat& chat) { return chat.inviter ? MOST_UNANSWERED : MOST_MESSAGES; }
  /// How many messages of each chat are sent when the messages of all chats would be too many for one answer.
  static int shareOf(std::size_t chats) {
    return static_cast<int>(std::max<std::size_t>(MOST_TOLD / std::max<std::size_t>(chats, 1), 1));
  }
  /// Deletes a chat's messages up to the time stamp `until`.
  void forget(int chat, std::int64_t until);
  void forgetOldInvitations(int invitee);
  void forgetOldGroups(int player);
  void noteReceived(int player);
  Value::List newsOf(int player, std::int64_t place);

  /// Describes a chat to one of its members, with the newest of its messages. Messages after the time stamp
  /// `until` are left out.
  Ref<Message> describe(const Chat& chat, const Member& reader, std::int64_t until, int most);
  Ref<Message> describe(const Member& member, int reader, bool group);
  /// Makes messages from rows of the database with time stamp, chat, sender, text, and whether the text is
  /// JSON.
  Value::List messages(const std::vector<Database::Row>& rows);
  Ref<Message> user(int player) {
    auto& known = users_[player];
    if (!known) known = desk_.words.make("z2", {{"uinfo", desk_.user(player)}});
    return known;
  }
  static Value date(std::int64_t stamp);

  Desk& desk_;
  Database& database_;
  /// The players in the answer that is being made. In large groups, each is sent only once.
  std::map<int, Ref<Message>> users_;
};

}  // namespace host
