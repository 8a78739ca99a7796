#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "host/desk.h"

namespace host {

/// The chats between friends, as they are kept and told. It checks no rights: that is for who takes the requests.
///
/// Everything that happens gets a stamp: the time in milliseconds, and never the same one twice. A player's news
/// is what is stamped later than the place up to which his login has been told. A message has a copy for each
/// who was there when it was written, so nobody gets what was said while he was not.
///
/// What others write and open reaches a player in one answer. It must never become longer than his game takes, or he
/// could not even block who has filled it: so the oldest messages of a chat go, and the oldest open invitations.
class Chats {
 public:
  enum Event { LEFT = 1, ENTERED, EDITED, GIFTED, STORED };
  static constexpr std::size_t LONGEST_TEXT = 128;
  static constexpr int FIRST_OWN_ICON = 100;
  static constexpr int MOST_MESSAGES = 300;    ///< of a chat
  static constexpr int MOST_UNANSWERED = 5;    ///< of an invitation that is open or refused
  static constexpr int MOST_INVITATIONS = 50;  ///< that wait for a player's answer
  static constexpr int MOST_TOLD = 4000;       ///< messages in one answer, from all chats

  struct Chat {
    int id;
    int icon;  ///< 0: between two
    std::string name;
    int inviter;  ///< 0 once both have agreed
    std::int64_t invited;
    std::int64_t refused;

    bool group() const { return icon != 0; }
  };
  struct Member {
    int chat;
    int player;
    std::int64_t joined, received, read, left, cleared;  ///< stamps; 0 for never
    bool admin, muted, blocked;

    bool present() const { return !left && !blocked; }
  };

  explicit Chats(Desk& desk);

  std::optional<Chat> chat(int id);
  /// That of two players, whatever has become of its invitation.
  std::optional<Chat> between(int one, int other);
  std::optional<Member> member(int chat, int player);
  /// How many groups know both, also such as they have left.
  int commonGroups(int one, int other);
  /// In the order in which they came.
  std::vector<Member> members(int chat);

  int openInvitation(int inviter, int invitee);
  /// The game's own groups have icons from `FIRST_OWN_ICON` on, and no admin.
  int openGroup(const std::string& name, int icon, const std::vector<int>& players);
  /// A new member, or one who comes back.
  void join(int chat, int player);
  /// Nothing stays of it, and nobody is told.
  void remove(int chat);
  /// Removes those of the game's own groups that have sent him away and have nobody else.
  void removeDesertedGroups(int player);
  /// Those in it are told of the change.
  void save(const Chat& chat);
  void save(const Member& member);
  /// Has everybody who shares a chat with him told of him anew.
  void touch(int player);

  /// `special`: the text is JSON. Who writes has read what came before.
  void write(int chat, int sender, const std::string& text, bool special = false);
  /// Sender 0 is the house.
  void report(int chat, Event event, int target, int sender = 0, const std::string& object = "");
  std::int64_t stamp();

  /// All his chats, from which his news goes on.
  Value::List load(int player);
  void tellNews(int player, Reply& reply);
  /// What a player can do for a friend, or has earned by him: a letter each.
  std::function<std::string(int player, int friendId)> flags;

  /// Whom a request names, of whom nothing else is believed; 0 for nobody.
  static int idOf(const Value& user);
  /// A text of 1 to `longest` characters.
  static bool fits(const Value& text, std::size_t longest = LONGEST_TEXT);
  /// The same in one line.
  static bool fitsAsName(const Value& text, std::size_t longest);

 private:
  std::vector<Member> findMembers(const std::string& condition, const Database::Row& parameters);
  std::int64_t latest();
  static int mostMessages(const Chat& chat) { return chat.inviter ? MOST_UNANSWERED : MOST_MESSAGES; }
  /// For each of so many chats, when not all of their messages fit into the answer.
  static int shareOf(std::size_t chats) {
    return static_cast<int>(std::max<std::size_t>(MOST_TOLD / std::max<std::size_t>(chats, 1), 1));
  }
  /// Lets go of the messages up to that stamp.
  void forget(int chat, std::int64_t until);
  void forgetOldInvitations(int invitee);
  void noteReceived(int player);
  Value::List newsOf(int player, std::int64_t place);

  /// With the newest messages up to that stamp.
  Ref<Message> describe(const Chat& chat, int reader, std::int64_t until, int most = MOST_MESSAGES);
  Ref<Message> describe(const Member& member, int reader);
  /// The rows are those of a message: stamp, chat, sender, text, whether it is special.
  Value::List messages(const std::vector<Database::Row>& rows);
  Ref<Message> user(int player) { return desk_.words.make("z2", {{"uinfo", desk_.user(player)}}); }
  static Value date(std::int64_t stamp);

  Desk& desk_;
  Database& database_;
};

}  // namespace host
