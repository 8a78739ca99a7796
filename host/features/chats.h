#pragma once

#include <algorithm>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "host/backend.h"

namespace host {

/// Stores the chats and makes the messages for the app. It does not check what a player may do;
/// `ChatRequests` does that.
///
/// Every event gets a unique stamp, which is the time in milliseconds. For each login the host remembers the
/// last sent stamp; everything later is news. Each message is copied for everybody who is a member when it is
/// written, so nobody gets messages from before joining.
///
/// All chats are sent in one answer, and the game drops an answer that is too long. Then a player could not
/// even block somebody who floods his chats. So an answer has room for only so many messages, the newest of
/// each chat, and what others can add to a player's chats is limited.
class Chats {
 public:
  /// What a special message is about. Players may send only those with higher numbers than `STORED`.
  /// `UNDELIVERED` is a text to a friend whom the writer had blocked. The friend never gets it, also not after
  /// he is unblocked.
  enum Event { LEFT = 1, ENTERED, EDITED, GIFTED, STORED, UNDELIVERED };
  enum Kind { PRIVATE, GROUP, TEAM };  ///< a chat of two, a group of friends, the group of a marathon team
  /// the most messages in a chat; whoever has written most of them loses his oldest ones
  static constexpr int MOST_MESSAGES = 1000;
  /// the most messages that a player can write to somebody whom he has invited, until that one writes too
  static constexpr int MOST_UNANSWERED = 5;
  /// how many invitations can wait for a player's answer; while there are so many, nobody else can invite him
  static constexpr int MOST_INVITATIONS = 50;
  /// the most friends of a player; invitations count too
  static constexpr int MOST_CONTACTS = 1000;
  // The most messages in one answer, of all chats together, and the most bytes that they take there.
  static constexpr int MOST_TOLD = 4000;
  static constexpr std::size_t MOST_BYTES = 300'000;
  /// The most groups that a player has opened, or has joined again by himself. His friends can add him to as
  /// many others without asking him, so they cannot use up the groups that he may open. The chats of marathon
  /// teams do not count, nor do groups that he has left. He can join those again until new ones take their
  /// places.
  static constexpr int MOST_GROUPS = 30;
  /// A friend can add a player to one more group only while so many times as many places are left as he has
  /// taken already. So the first one gets ten, and a few friends leave something for the others.
  static constexpr int LEFT_FOR_OTHERS = 2;
  /// The most people in a group's list of members, with those who have left. Who has left first makes room.
  static constexpr int MOST_EVER = 60;

  struct Chat {
    int id;
    int icon;  ///< tells its kind; 0 for a chat of two
    std::string name;
    int inviter;  ///< the player who has sent the invitation; 0 after it was accepted
    std::int64_t invited;
    std::int64_t refused;

    Kind kind() const { return kindOf(icon); }
  };
  struct Member {
    int chat;
    int player;
    std::int64_t joined, received, read, left, cleared;  ///< stamps, or 0 for never
    bool admin, muted, blocked;
    int bringer;  ///< who has added him to the group; the player himself when nobody has
    Kind kind;    ///< that of the chat

    bool present() const { return !left && !blocked; }
  };

  explicit Chats(Backend& backend);

  std::optional<Chat> chat(int id);
  /// The chat of two players, even if its invitation is open or refused.
  std::optional<Chat> between(int one, int other);
  std::optional<Member> member(int chat, int player);
  /// Whether the player has written so much with his invitation that he must wait for an answer.
  bool mustWait(const Chat& chat, int player);
  /// Whether one of the players has blocked one of the others in their private chat, or the other way round.
  /// Then they cannot be brought together in a group.
  bool apart(const std::vector<int>& players, const std::vector<int>& others);
  /// Everybody whom the player has blocked in their private chat, or who has blocked him.
  std::set<int> apartFrom(int player);
  /// Whether `bringer` may add the player to one more group. Pass the player himself when he opens a group or
  /// joins one again.
  bool hasRoom(int player, int bringer);
  /// How many friends the player has. Everybody counts with whom he has an invitation, open or refused.
  int contacts(int player);
  /// How many invitations wait for the player's answer.
  int invitations(int player);
  /// The members, in the order of joining.
  std::vector<Member> members(int chat);

  int openInvitation(int inviter, int invitee);
  /// Makes a chat group and returns its id. The first player adds the others.
  int openGroup(const std::string& name, int icon, const std::vector<int>& players);
  /// Adds a player to a chat group. He may have left it before.
  void join(int chat, int player, int bringer);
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
  std::int64_t now();  ///< the time for the app; each message has a time of its own, so it may run ahead
  std::int64_t stamp();

  /// Returns all chats of the player, which are then sent to his app. After this, `tellNews` sends only what
  /// is newer.
  Value::List load(int player);
  void tellNews(int player, Reply& reply);
  /// The rewards that a player can get for his friends, by the friend's id. There is one letter for each
  /// reward, such as "R" when the friend can be called back.
  std::function<std::map<int, std::string>(int player)> flags;

  /// Returns the player id of the user that a request names, or 0 if it names none.
  static int idOf(const Value& user);
  /// Whether the value is a text of 1 to `longest` characters.
  static bool fits(const Value& text, std::size_t longest = shared::LONGEST_CHAT_TEXT);
  /// Whether the value is a text of 1 to `longest` characters that can be the name of a group or a team.
  static bool fitsAsName(const Value& text, std::size_t longest);

 private:
  /// A message of a chat.
  struct Post {
    std::int64_t stamp;
    int chat;
    int sender;  ///< 0 for the game
    std::string text;
    bool special;  ///< whether the text is JSON

    /// About how many bytes it takes in an answer.
    std::size_t size() const { return 30 + text.size(); }
  };
  /// A chat with what is told about it.
  struct Told {
    Chat chat;
    bool known;  ///< whether the app has its members and messages already
    std::vector<Member> members;
    std::vector<Post> posts;
  };

  static Kind kindOf(int icon) { return icon == 0 ? PRIVATE : icon < shared::FIRST_TEAM_ICON ? GROUP : TEAM; }

  /// Finds members. `sql` is the statement from "FROM" on. It calls the table of members `m`, and joins that of
  /// the chats.
  std::vector<Member> findMembers(const std::string& sql, const Database::Row& parameters);
  /// Finds messages of which a player has a copy. `sql` is the statement from "FROM" on.
  std::vector<Post> findPosts(const std::string& sql, const Database::Row& parameters);
  std::int64_t latest();
  /// Messages with lower stamps are too old to be told.
  std::int64_t oldest();

  /// Deletes messages, with everybody's copies. `condition` is what follows "WHERE" in SQL.
  void forget(const std::string& condition, const Database::Row& parameters);
  void forgetOld(int most);
  void forgetSurplus(int chat);
  void forgetOldGroups(int player, bool own);
  void forgetFormerMembers(int chat);
  void forgetMember(int chat, int player);

  /// Notes that the player's app knows all until now, and in which login it has loaded its chats.
  void rememberReader(int player, std::int64_t login);
  void beginAnswer(int player);
  void noteReceived(int player);
  Value::List newsOf(int player, std::int64_t since, std::vector<Post> posts);
  /// Describes the chats that are new or have changed after that stamp, with their messages until then. When it
  /// is 0, describes all chats with all messages.
  Value::List describeChats(int player, std::int64_t since);
  std::vector<Told> changedChats(int player, std::int64_t since);
  /// The groups to which the player was added after that stamp, and from which he was removed again.
  std::set<int> missedGroups(int player, std::int64_t since);
  /// How many messages of each chat an answer has room for.
  int shareOfChat(int player);
  /// Leaves out the oldest messages when they are too many for one answer.
  static void shorten(std::vector<Post>& posts);

  Ref<Message> describe(Told told, int reader);
  Ref<Message> describe(const Member& member, int reader);
  Value::List messages(const std::vector<Post>& posts);
  Ref<Message> user(int player) {
    auto& known = users_[player];
    if (!known) known = backend_.messages.make("z2", {{"uinfo", backend_.user(player)}});
    return known;
  }
  static Value date(std::int64_t stamp);

  Backend& backend_;
  Database& database_;
  std::int64_t begun_ = 0;  ///< the stamp at which the host has started
  // The players in the answer that is being made, and the rewards that its reader can get for them. In large
  // groups, each player is sent only once.
  std::map<int, Ref<Message>> users_;
  std::map<int, std::string> rewards_;
};

}  // namespace host
