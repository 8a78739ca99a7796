#include "host/features/chats.h"

#include <algorithm>
#include <set>

#include "platform/data/json.h"
#include "platform/data/unicode.h"

namespace host {

namespace {

/// The SQL condition for chats that are `Chats::GROUP`.
const std::string IS_GROUP = "icon BETWEEN 1 AND " + std::to_string(shared::FIRST_TEAM_ICON - 1);

}  // namespace

Chats::Chats(Backend& backend) : backend_(backend), database_(backend.database) {
  database_.table(
      "chats(id INTEGER PRIMARY KEY, icon INTEGER NOT NULL, name TEXT NOT NULL, inviter INTEGER,"
      " invited INTEGER, refused INTEGER, changed INTEGER NOT NULL)");
  database_.table(
      "chatMembers(chat INTEGER, player INTEGER, joined INTEGER, received INTEGER, read INTEGER,"
      " gone INTEGER, cleared INTEGER, admin INTEGER, muted INTEGER, blocked INTEGER, changed INTEGER,"
      " bringer INTEGER, PRIMARY KEY(chat, player))");
  database_.table(
      "chatMessages(stamp INTEGER PRIMARY KEY, chat INTEGER NOT NULL, sender INTEGER NOT NULL,"
      " text TEXT NOT NULL, special INTEGER NOT NULL)");
  database_.table("chatCopies(player INTEGER, stamp INTEGER, chat INTEGER, PRIMARY KEY(player, stamp))");
  // what the apps know; those whose login is not noted here must load all chats, as after a start of the host
  database_.run(
      "CREATE TEMP TABLE chatReaders(player INTEGER PRIMARY KEY, login INTEGER NOT NULL,"
      " place INTEGER NOT NULL)");
  database_.table("chatStamp(id INTEGER PRIMARY KEY, stamp INTEGER NOT NULL)");
  // The number of the newest chat. It is never used again, because apps may not know yet that a chat is deleted.
  database_.table("lastChat(id INTEGER PRIMARY KEY, chat INTEGER NOT NULL)");
  for (const char* index : {"chatsOfPlayer ON chatMembers(player)", "chatsOfInviter ON chats(inviter)",
                            "messagesOfChat ON chatMessages(chat)", "copiesByTime ON chatCopies(stamp)",
                            "copiesOfChat ON chatCopies(player, chat, stamp)",
                            "blockedPlayers ON chatMembers(player, chat) WHERE blocked"}) {
    database_.run(std::string("CREATE INDEX IF NOT EXISTS ") + index);
  }
  begun_ = latest();
}

int Chats::idOf(const Value& user) {
  auto wrapped = user.object<Message>();
  auto info = wrapped && wrapped->alias() == "z2" ? (*wrapped)["uinfo"].object<Message>() : nullptr;
  return info && info->alias() == "u" ? (*info)["pid"].toInt() : 0;
}

bool Chats::fits(const Value& text, std::size_t longest) {
  const auto* own = text.text();
  return own && !own->empty() && own->size() <= 3 * longest && platform::utf16Length(*own) <= longest;
}

bool Chats::fitsAsName(const Value& text, std::size_t longest) {
  return fits(text, longest) && platform::isReadable(*text.text());
}

std::int64_t Chats::latest() { return database_.number("SELECT stamp FROM chatStamp"); }

std::int64_t Chats::now() { return std::max(backend_.clock.millis(), latest() + 1); }

std::int64_t Chats::stamp() {
  std::int64_t next = now();
  database_.run("REPLACE INTO chatStamp(id, stamp) VALUES(1, ?)", {next});
  return next;
}

std::int64_t Chats::oldest() { return backend_.clock.millis() - 7 * Clock::DAY * 1000; }

// --- finding

std::optional<Chats::Chat> Chats::chat(int id) {
  auto rows = database_.run("SELECT icon, name, inviter, invited, refused FROM chats WHERE id = ?", {id});
  if (rows.empty()) return {};
  const auto& row = rows[0];
  return Chat{id, row.integer(0), row.text(1), row.integer(2), row.number(3), row.number(4)};
}

std::optional<Chats::Chat> Chats::between(int one, int other) {
  if (one == other) return {};
  return chat(static_cast<int>(
      database_.number("SELECT id FROM chatMembers a JOIN chatMembers b USING(chat) JOIN chats ON id = chat"
                       " WHERE icon = 0 AND a.player = ? AND b.player = ?",
                       {one, other})));
}

std::vector<Chats::Member> Chats::findMembers(const std::string& sql, const Database::Row& parameters) {
  std::vector<Member> found;
  for (const auto& row : database_.run(
           "SELECT m.chat, m.player, m.joined, m.received, m.read, m.gone, m.cleared, m.admin, m.muted,"
           " m.blocked, m.bringer, icon " +
               sql + " ORDER BY m.joined",
           parameters)) {
    found.push_back({row.integer(0), row.integer(1), row.number(2), row.number(3), row.number(4),
                     row.number(5), row.number(6), row.number(7) != 0, row.number(8) != 0, row.number(9) != 0,
                     row.integer(10), kindOf(row.integer(11))});
  }
  return found;
}

std::vector<Chats::Post> Chats::findPosts(const std::string& sql, const Database::Row& parameters) {
  std::vector<Post> found;
  for (const auto& row : database_.run("SELECT stamp, m.chat, sender, text, special " + sql, parameters))
    found.push_back({row.number(0), row.integer(1), row.integer(2), row.text(3), row.number(4) != 0});
  return found;
}

std::optional<Chats::Member> Chats::member(int chat, int player) {
  auto found = findMembers("FROM chatMembers m JOIN chats ON id = m.chat WHERE m.chat = ? AND m.player = ?",
                           {chat, player});
  return found.empty() ? std::nullopt : std::optional(found[0]);
}

std::vector<Chats::Member> Chats::members(int chat) {
  return findMembers("FROM chatMembers m JOIN chats ON id = m.chat WHERE m.chat = ?", {chat});
}

bool Chats::mustWait(const Chat& chat, int player) {
  return chat.inviter == player &&
         database_.number("SELECT count(*) >= ? AND min(sender = ?) FROM chatMessages WHERE chat = ?",
                          {MOST_UNANSWERED, player, chat.id});
}

bool Chats::apart(const std::vector<int>& players, const std::vector<int>& others) {
  auto json = [](const std::vector<int>& ids) {
    return platform::writeJson(Value::List(ids.begin(), ids.end()));
  };
  // With CROSS JOIN, the database begins with the few chats in which one of them is blocked. With "+", it does
  // not look for each of the others in each of these chats.
  auto blocked = [this](const std::string& some, const std::string& by) {
    return database_.number(
               "SELECT 1 FROM json_each(?1) p CROSS JOIN chatMembers m ON m.player = p.value AND m.blocked"
               " CROSS JOIN chatMembers b ON b.chat = m.chat AND b.player != m.player"
               " CROSS JOIN chats ON chats.id = m.chat"
               " WHERE icon = 0 AND +b.player IN (SELECT value FROM json_each(?2)) LIMIT 1",
               {some, by}) != 0;
  };
  auto one = json(players), other = json(others);
  return blocked(one, other) || (one != other && blocked(other, one));
}

std::set<int> Chats::apartFrom(int player) {
  std::set<int> found;
  for (const auto& row : database_.run("SELECT b.player FROM chatMembers a CROSS JOIN chats ON id = a.chat"
                                       " CROSS JOIN chatMembers b ON b.chat = a.chat"
                                       " WHERE a.player = ?1 AND b.player != ?1 AND icon = 0"
                                       " AND (a.blocked OR b.blocked)",
                                       {player})) {
    found.insert(row.integer(0));
  }
  return found;
}

bool Chats::hasRoom(int player, int bringer) {
  auto groups = database_.run(
      "SELECT count(*), sum(bringer = ?2) FROM chatMembers JOIN chats ON id = chat WHERE " + IS_GROUP +
          " AND player = ?1 AND NOT (gone OR blocked) AND (bringer = ?1) = (?1 = ?2)",
      {player, bringer})[0];
  auto left = MOST_GROUPS - groups.number(0);
  return player == bringer ? left > 0 : left > LEFT_FOR_OTHERS * groups.number(1);
}

int Chats::contacts(int player) {
  return static_cast<int>(database_.number(
      "SELECT count(*) FROM chatMembers JOIN chats ON id = chat WHERE player = ? AND icon = 0", {player}));
}

int Chats::invitations(int player) {
  return static_cast<int>(database_.number(
      "SELECT count(*) FROM chatMembers JOIN chats ON id = chat WHERE player = ?1 AND icon = 0"
      " AND inviter NOT IN (0, ?1) AND refused = 0",
      {player}));
}

// --- changing

int Chats::openGroup(const std::string& name, int icon, const std::vector<int>& players) {
  auto last =
      std::max(database_.number("SELECT max(id) FROM chats"), database_.number("SELECT chat FROM lastChat"));
  int id = static_cast<int>(last) + 1;
  database_.run("REPLACE INTO lastChat(id, chat) VALUES(1, ?)", {id});
  save(Chat{.id = id, .icon = icon, .name = name});
  for (int player : players) join(id, player, players.front());
  return id;
}

int Chats::openInvitation(int inviter, int invitee) {
  int id = openGroup("", 0, {inviter, invitee});
  save(Chat{.id = id, .inviter = inviter, .invited = stamp()});
  return id;
}

/// Deletes the player from the groups that he left first, when he has too many. Groups that he has joined by
/// himself and those to which others have added him are counted apart.
void Chats::forgetOldGroups(int player, bool own) {
  for (const auto& row : database_.run(
           "SELECT chat, gone OR blocked AS outside FROM chatMembers JOIN chats ON id = chat WHERE " +
               IS_GROUP +
               " AND player = ?1 AND (bringer = ?1) = ?2"
               " ORDER BY outside, max(gone, joined) DESC LIMIT -1 OFFSET ?3",
           {player, int{own}, MOST_GROUPS})) {
    if (!row.number(1)) continue;  // he is still in it
    forgetMember(row.integer(0), player);
    if (members(row.integer(0)).empty()) remove(row.integer(0));
  }
}

/// Deletes those who have been out of the group for longest, when its list of members is too long. Those whom
/// the admin has removed stay longer than those who have left, because others could add them again.
void Chats::forgetFormerMembers(int chat) {
  for (const auto& row :
       database_.run("SELECT player FROM chatMembers WHERE chat = ?1 AND (gone OR blocked)"
                     " ORDER BY blocked, max(gone, joined)"
                     " LIMIT max(0, (SELECT count(*) FROM chatMembers WHERE chat = ?1) - ?2)",
                     {chat, MOST_EVER})) {
    forgetMember(chat, row.integer(0));
    callToLoad(row.integer(0));
  }
}

void Chats::forgetMember(int chat, int player) {
  database_.run("DELETE FROM chatCopies WHERE player = ? AND chat = ?", {player, chat});
  database_.run("DELETE FROM chatMembers WHERE player = ? AND chat = ?", {player, chat});
}

void Chats::remove(int chat) {
  for (const auto& member : members(chat)) callToLoad(member.player);
  forget("chat = ?", {chat});
  database_.run("DELETE FROM chatMembers WHERE chat = ?", {chat});
  database_.run("DELETE FROM chats WHERE id = ?", {chat});
}

void Chats::forget(const std::string& condition, const Database::Row& parameters) {
  for (const char* table : {"chatCopies", "chatMessages"}) {
    database_.run(std::string("DELETE FROM ") + table +
                      " WHERE stamp IN (SELECT stamp FROM chatMessages WHERE " + condition + ")",
                  parameters);
  }
}

/// Deletes messages that are too old to be told, but only a few, so that nobody has to wait for those of all
/// players.
void Chats::forgetOld(int most) { forget("stamp < ? ORDER BY stamp LIMIT ?", {oldest(), most}); }

/// Deletes what is too much in a chat. Only those who write most lose something, so nobody can delete what
/// others have written by writing much.
void Chats::forgetSurplus(int chat) {
  auto surplus = database_.number("SELECT count(*) FROM chatMessages WHERE chat = ?", {chat}) - MOST_MESSAGES;
  if (surplus <= 0) return;
  auto writer = database_.number(
      "SELECT sender FROM chatMessages WHERE chat = ? GROUP BY sender ORDER BY count(*) DESC, min(stamp)"
      " LIMIT 1",
      {chat});
  forget("chat = ? AND sender = ? ORDER BY stamp LIMIT ?", {chat, writer, surplus});
}

void Chats::join(int chat, int player, int bringer) {
  if (!this->chat(chat)) return;
  auto own = member(chat, player).value_or(Member{.chat = chat, .player = player});
  own.joined = stamp();
  own.left = 0;
  own.blocked = false;
  own.bringer = bringer;
  save(own);
  forgetOldGroups(player, player == bringer);
  forgetFormerMembers(chat);
}

void Chats::save(const Chat& chat) {
  database_.run(
      "REPLACE INTO chats(id, icon, name, inviter, invited, refused, changed) VALUES(?, ?, ?, ?, ?, ?, ?)",
      {chat.id, chat.icon, chat.name, chat.inviter, chat.invited, chat.refused, stamp()});
}

void Chats::save(const Member& m) {
  database_.run(
      "REPLACE INTO chatMembers(chat, player, joined, received, read, gone, cleared, admin, muted, blocked,"
      " changed, bringer) VALUES(?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
      {m.chat, m.player, m.joined, m.received, m.read, m.left, m.cleared, int{m.admin}, int{m.muted},
       int{m.blocked}, stamp(), m.bringer});
}

void Chats::touch(int player) {
  database_.run("UPDATE chatMembers SET changed = ? WHERE player = ?", {stamp(), player});
}

void Chats::callToLoad(int player) {
  database_.run("UPDATE chatReaders SET login = 0 WHERE player = ?", {player});
}

void Chats::write(int chat, int sender, const std::string& text, bool special) {
  if (!this->chat(chat)) return;
  std::int64_t written = stamp();
  database_.run("INSERT INTO chatMessages(stamp, chat, sender, text, special) VALUES(?, ?, ?, ?, ?)",
                {written, chat, sender, text, int{special}});
  database_.run(
      "INSERT INTO chatCopies(player, stamp, chat) SELECT player, ?1, ?2 FROM chatMembers"
      " WHERE chat = ?2 AND NOT (gone OR blocked)",
      {written, chat});
  forgetSurplus(chat);
  forgetOld(2);  // more than are written, so that they cannot pile up
  if (auto own = member(chat, sender)) {
    own->received = own->read = stamp();
    save(*own);
  }
}

void Chats::report(int chat, Event event, int target, int sender, const std::string& object) {
  Value::Record json{{"a", static_cast<int>(event)}, {"t", std::to_string(target)}};
  if (!object.empty()) json.emplace_back("o", object);
  write(chat, sender, platform::writeJson(json), true);
}

// --- telling

Value::List Chats::load(int player) {
  forgetOld(20);
  beginAnswer(player);
  auto told = describeChats(player, 0);
  rememberReader(player, backend_.players.logins(player));
  return told;
}

void Chats::rememberReader(int player, std::int64_t login) {
  database_.run("REPLACE INTO chatReaders(player, login, place) VALUES(?, ?, ?)", {player, login, latest()});
}

void Chats::tellNews(int player, Reply& reply) {
  auto reader = database_.run("SELECT place, login FROM chatReaders WHERE player = ?", {player});
  std::int64_t since = reader.empty() ? begun_ : reader[0].number(0);
  std::int64_t login = reader.empty() ? 0 : reader[0].number(1);
  bool any = since < latest();
  std::vector<Post> posts;
  if (any) {
    posts = findPosts(
        "FROM chatCopies c JOIN chatMessages m USING(stamp) WHERE player = ? AND stamp > ?"
        " ORDER BY stamp DESC LIMIT ?",
        {player, std::max(since, oldest()), MOST_TOLD + 1});
  }
  // When there is too much news for one answer, the app must load all chats for the rest.
  const auto found = posts.size();
  shorten(posts);
  if (found > MOST_TOLD || posts.size() < found) login = 0;
  reply.add("zu")["activities"] = any ? newsOf(player, since, std::move(posts)) : Value::List();
  if (any) rememberReader(player, login);
  // The message "zlc" makes the app load all chats again. It is also sent after each login, because another
  // device of the player may have received some news.
  if (login != backend_.players.logins(player)) reply.add("zlc");
}

/// Collects the news. The changed chats come first, and their new messages follow separately. The app would
/// not treat a message as new if it were a part of its chat.
Value::List Chats::newsOf(int player, std::int64_t since, std::vector<Post> posts) {
  beginAnswer(player);
  Value::List news = describeChats(player, since);
  // The app does not know these groups, so their messages and members are no news.
  const auto missed = missedGroups(player, since);
  std::erase_if(posts, [&](const auto& post) { return missed.contains(post.chat); });
  std::ranges::move(messages(posts), std::back_inserter(news));
  for (const auto& member : findMembers("FROM chatMembers own CROSS JOIN chats ON id = own.chat"
                                        " CROSS JOIN chatMembers m ON m.chat = own.chat"
                                        " WHERE own.player = ?1 AND m.changed > ?2"
                                        " AND (m.player = ?1 OR icon = 0 OR NOT (own.gone OR own.blocked))",
                                        {player, since})) {
    if (!missed.contains(member.chat)) news.push_back(describe(member, player));
  }
  return news;
}

std::set<int> Chats::missedGroups(int player, std::int64_t since) {
  std::set<int> missed;
  for (const auto& row : database_.run("SELECT chat FROM chatMembers JOIN chats ON id = chat"
                                       " WHERE player = ? AND blocked AND joined > ? AND icon != 0",
                                       {player, since})) {
    missed.insert(row.integer(0));
  }
  return missed;
}

void Chats::beginAnswer(int player) {
  users_.clear();
  rewards_ = flags ? flags(player) : std::map<int, std::string>();
  noteReceived(player);
}

/// Marks the messages as received that the player's app gets now.
void Chats::noteReceived(int player) {
  const std::string unmarked =
      " WHERE player = ?1 AND received < (SELECT max(stamp) FROM chatCopies c WHERE c.player = ?1"
      " AND c.chat = chatMembers.chat)";
  // A new stamp is news for everybody, so take one only when something has to be marked.
  if (!database_.number("SELECT 1 FROM chatMembers" + unmarked, {player})) return;
  database_.run("UPDATE chatMembers SET received = ?2, changed = ?2" + unmarked, {player, stamp()});
}

std::vector<Chats::Told> Chats::changedChats(int player, std::int64_t since) {
  std::vector<Told> changed;
  // With CROSS JOIN, the database begins with the player's chats. Otherwise it might read those of everybody.
  for (const auto& row :
       database_.run("SELECT id, icon, name, inviter, invited, refused, icon != 0 AND joined <= ?2"
                     " FROM chatMembers CROSS JOIN chats ON id = chat WHERE player = ?1"
                     " AND (joined > ?2 OR (chats.changed > ?2 AND (icon = 0 OR NOT (gone OR blocked))))"
                     " ORDER BY joined",
                     {player, since})) {
    Chat chat{row.integer(0), row.integer(1), row.text(2), row.integer(3), row.number(4), row.number(5)};
    changed.push_back({.chat = std::move(chat), .known = row.number(6) != 0});
  }
  const auto missed = missedGroups(player, since);
  std::erase_if(changed, [&](const auto& one) { return missed.contains(one.chat.id); });
  return changed;
}

Value::List Chats::describeChats(int player, std::int64_t since) {
  auto all = changedChats(player, since);
  if (all.empty()) return {};
  const int share = shareOfChat(player);
  std::vector<Post> posts;
  std::map<int, Told*> places;
  for (auto& one : all) {
    auto own = *member(one.chat.id, player);
    if (one.known) {
      one.members = {own};
      continue;
    }
    one.members = members(one.chat.id);
    places[one.chat.id] = &one;
    std::ranges::move(
        findPosts(
            "FROM (SELECT stamp FROM chatCopies WHERE player = ? AND chat = ? ORDER BY stamp DESC LIMIT ?)"
            " CROSS JOIN chatMessages m USING(stamp) WHERE stamp > ? AND stamp <= ?",
            {player, one.chat.id, share, std::max(own.cleared, oldest()), since ? since : latest()}),
        std::back_inserter(posts));
  }
  shorten(posts);
  for (auto& post : posts) places.at(post.chat)->posts.push_back(std::move(post));
  Value::List told;
  for (auto& one : all) told.push_back(describe(std::move(one), player));
  return told;
}

int Chats::shareOfChat(int player) {
  if (!database_.number("SELECT 1 FROM chatCopies WHERE player = ? LIMIT 1 OFFSET ?", {player, MOST_TOLD}))
    return MOST_MESSAGES;
  auto talkative = database_.number(
      "SELECT count(*) FROM chatMembers m WHERE player = ?1"
      " AND EXISTS (SELECT 1 FROM chatCopies c WHERE c.player = ?1 AND c.chat = m.chat)",
      {player});
  return std::max(MOST_TOLD / static_cast<int>(std::max<std::int64_t>(talkative, 1)), 1);
}

void Chats::shorten(std::vector<Post>& posts) {
  std::ranges::sort(posts, std::greater(), &Post::stamp);
  // Fill the answer with one message of each chat, then with a second one of each, and so on. In each chat, the
  // writers take turns in the same way. So nobody can hide what others have written by writing much.
  auto takeTurns = [&posts](auto partyOf) {
    std::map<std::pair<int, int>, int> counts;
    std::vector<std::pair<int, Post>> ranked;
    for (auto& post : posts) {
      int turn = counts[partyOf(post)]++;
      ranked.emplace_back(turn, std::move(post));
    }
    std::ranges::stable_sort(ranked, {}, [](const auto& one) { return one.first; });
    std::ranges::transform(ranked, posts.begin(), [](auto& one) { return std::move(one.second); });
  };
  takeTurns([](const Post& post) { return std::pair(post.chat, post.sender); });
  takeTurns([](const Post& post) { return std::pair(post.chat, 0); });
  std::size_t bytes = 0;
  auto full =
      std::ranges::find_if(posts, [&bytes](const Post& post) { return (bytes += post.size()) > MOST_BYTES; });
  posts.erase(full, posts.end());
  std::ranges::sort(posts, {}, &Post::stamp);
}

Value Chats::date(std::int64_t stamp) { return stamp ? platform::Date{static_cast<double>(stamp)} : Value(); }

Ref<Message> Chats::describe(Told told, int reader) {
  auto& [chat, known, members, posts] = told;
  auto own = std::ranges::find(members, reader, &Member::player);
  if (own != members.end() && own->left) {
    // Who has left a group can still read what was written before. For that the app needs only the writers.
    std::erase_if(posts, [](const Post& post) { return post.sender == 0; });
    std::set<int> writers{reader};
    for (const auto& post : posts) writers.insert(post.sender);
    std::erase_if(members, [&](const auto& member) { return !writers.contains(member.player); });
  }
  Value::List people;
  int invitee = 0;
  for (const auto& member : members) {
    people.push_back(describe(member, reader));
    if (member.player != chat.inviter) invitee = member.player;
  }
  auto message =
      backend_.messages.make(chat.kind() == PRIVATE ? "zc" : "zg",
                             {{"chat", chat.id}, {"members", people}, {"messages", messages(posts)}});
  if (chat.kind() != PRIVATE) {
    (*message)["name"] = chat.name;
    (*message)["icon"] = chat.icon;
  } else if (chat.inviter) {
    (*message)["invite"] = backend_.messages.make("zi", {{"inviter", user(chat.inviter)},
                                                         {"invitee", user(invitee)},
                                                         {"invited", date(chat.invited)},
                                                         {"refused", date(chat.refused)}});
  }
  return message;
}

/// Describes a member of a chat. Whether a member has muted or cleared the chat is only sent to that member.
Ref<Message> Chats::describe(const Member& member, int reader) {
  bool own = member.player == reader;
  auto reward = rewards_.find(member.player);
  bool friendly = !own && member.kind == PRIVATE && reward != rewards_.end();
  // Who has left a marathon team is blocked in its chat, so that he cannot join that again by himself. To the
  // others he has only left. The app would hide everything that somebody blocked has ever written.
  bool blocked = member.blocked && (own || member.kind != TEAM);
  return backend_.messages.make("zm", {{"chat", member.chat},
                                       {"user", user(member.player)},
                                       {"joined", date(member.joined)},
                                       {"received", date(member.received)},
                                       {"read", date(member.read)},
                                       {"exit", date(member.left)},
                                       {"clear", date(own ? member.cleared : 0)},
                                       {"admin", member.admin},
                                       {"muted", own && member.muted},
                                       {"blocked", blocked},
                                       {"flags", friendly ? reward->second : ""}});
}

Value::List Chats::messages(const std::vector<Post>& posts) {
  Value::List found;
  for (const auto& post : posts) {
    found.push_back(
        backend_.messages.make(post.special ? "zem" : "ze", {{"chat", post.chat},
                                                             {"sender", std::to_string(post.sender)},
                                                             {"text", post.text},
                                                             {"time", date(post.stamp)}}));
  }
  return found;
}

}  // namespace host
