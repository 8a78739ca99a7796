#include "host/features/chats.h"

#include <algorithm>
#include <set>

#include "platform/data/json.h"
#include "platform/data/unicode.h"

namespace host {

Chats::Chats(Desk& desk) : desk_(desk), database_(desk.database) {
  database_.table(
      "chats(id INTEGER PRIMARY KEY, icon INTEGER NOT NULL, name TEXT NOT NULL, inviter INTEGER, invited "
      "INTEGER,"
      " refused INTEGER, changed INTEGER NOT NULL)");
  database_.table(
      "chatMembers(chat INTEGER, player INTEGER, joined INTEGER, received INTEGER, read INTEGER, gone "
      "INTEGER,"
      " cleared INTEGER, admin INTEGER, muted INTEGER, blocked INTEGER, changed INTEGER,"
      " PRIMARY KEY(chat, player))");
  database_.table(
      "chatMessages(stamp INTEGER PRIMARY KEY, chat INTEGER NOT NULL, sender INTEGER NOT NULL,"
      " text TEXT NOT NULL, special INTEGER NOT NULL)");
  database_.table("chatCopies(player INTEGER, stamp INTEGER, PRIMARY KEY(player, stamp))");
  database_.table("chatReaders(player INTEGER PRIMARY KEY, login INTEGER NOT NULL, place INTEGER NOT NULL)");
  database_.table("chatRecalls(player INTEGER PRIMARY KEY)");
  database_.table("chatStamp(id INTEGER PRIMARY KEY, stamp INTEGER NOT NULL)");
  // The number of the newest chat. It is never used again, because apps may not know yet that a chat is deleted.
  database_.table("lastChat(id INTEGER PRIMARY KEY, chat INTEGER NOT NULL)");
  for (const char* index : {"chatsOfPlayer ON chatMembers(player)", "chatsOfInviter ON chats(inviter)",
                            "messagesOfChat ON chatMessages(chat)", "copiesByTime ON chatCopies(stamp)"}) {
    database_.run(std::string("CREATE INDEX IF NOT EXISTS ") + index);
  }
  // older versions have deleted chats that were still in use
  for (const char* table : {"chatMembers", "chatMessages"})
    database_.run(std::string("DELETE FROM ") + table + " WHERE chat NOT IN (SELECT id FROM chats)");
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

std::int64_t Chats::latest() { return database_.number("SELECT max(stamp) FROM chatStamp"); }

std::int64_t Chats::stamp() {
  std::int64_t next = std::max(desk_.clock.millis(), latest() + 1);
  database_.run("REPLACE INTO chatStamp VALUES(1, ?)", {next});
  return next;
}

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

std::vector<Chats::Member> Chats::findMembers(const std::string& condition, const Database::Row& parameters) {
  std::vector<Member> found;
  for (const auto& row : database_.run("SELECT chat, player, joined, received, read, gone, cleared, admin, "
                                       "muted, blocked FROM chatMembers"
                                       " WHERE " +
                                           condition + " ORDER BY joined",
                                       parameters)) {
    found.push_back({row.integer(0), row.integer(1), row.number(2), row.number(3), row.number(4),
                     row.number(5), row.number(6), row.number(7) != 0, row.number(8) != 0,
                     row.number(9) != 0});
  }
  return found;
}

std::optional<Chats::Member> Chats::member(int chat, int player) {
  auto found = findMembers("chat = ? AND player = ?", {chat, player});
  return found.empty() ? std::nullopt : std::optional(found[0]);
}

bool Chats::hasRoom(int player) {
  return database_.number(
             "SELECT count(*) FROM chatMembers JOIN chats ON id = chat"
             " WHERE player = ? AND icon BETWEEN 1 AND ? AND NOT (gone OR blocked)",
             {player, FIRST_OWN_ICON - 1}) < MOST_GROUPS;
}

std::vector<Chats::Member> Chats::members(int chat) { return findMembers("chat = ?", {chat}); }

// --- changing

int Chats::openGroup(const std::string& name, int icon, const std::vector<int>& players) {
  auto last =
      std::max(database_.number("SELECT max(id) FROM chats"), database_.number("SELECT chat FROM lastChat"));
  int id = static_cast<int>(last) + 1;
  database_.run("REPLACE INTO lastChat VALUES(1, ?)", {id});
  save(Chat{.id = id, .icon = icon, .name = name});
  for (int player : players) join(id, player);
  return id;
}

int Chats::openInvitation(int inviter, int invitee) {
  int id = openGroup("", 0, {inviter, invitee});
  save(Chat{.id = id, .inviter = inviter, .invited = stamp()});
  forgetOldInvitations(invitee);
  return id;
}

void Chats::forgetOldInvitations(int invitee) {
  for (const auto& row :
       database_.run("SELECT id FROM chats JOIN chatMembers ON chat = id WHERE player = ?1"
                     " AND inviter NOT IN (0, ?1) AND refused = 0 ORDER BY invited DESC LIMIT -1 OFFSET ?2",
                     {invitee, MOST_INVITATIONS})) {
    remove(row.integer(0));
  }
}

/// Deletes the player from the groups that he left first, when he has too many.
void Chats::forgetOldGroups(int player) {
  for (const auto& row :
       database_.run("SELECT chat, gone OR blocked AS outside FROM chatMembers JOIN chats ON id = chat"
                     " WHERE player = ? AND icon BETWEEN 1 AND ?"
                     " ORDER BY outside, max(gone, joined) DESC LIMIT -1 OFFSET ?",
                     {player, FIRST_OWN_ICON - 1, MOST_GROUPS})) {
    if (!row.number(1)) continue;  // files of older versions can have more groups
    Database::Row own{row.number(0), player};
    database_.run(
        "DELETE FROM chatCopies WHERE stamp IN (SELECT stamp FROM chatMessages WHERE chat = ?) AND player = "
        "?",
        own);
    database_.run("DELETE FROM chatMembers WHERE chat = ? AND player = ?", own);
    if (members(row.integer(0)).empty()) remove(row.integer(0));
  }
}

void Chats::remove(int chat) {
  for (const auto& member : members(chat)) callToLoad(member.player);
  forget(chat, latest());
  database_.run("DELETE FROM chatMembers WHERE chat = ?", {chat});
  database_.run("DELETE FROM chats WHERE id = ?", {chat});
}

void Chats::forget(int chat, std::int64_t until) {
  database_.run(
      "DELETE FROM chatCopies WHERE stamp IN (SELECT stamp FROM chatMessages WHERE chat = ? AND stamp <= ?)",
      {chat, until});
  database_.run("DELETE FROM chatMessages WHERE chat = ? AND stamp <= ?", {chat, until});
}

void Chats::join(int chat, int player) {
  if (!this->chat(chat)) return;
  auto own = member(chat, player).value_or(Member{.chat = chat, .player = player});
  own.joined = stamp();
  own.left = 0;
  own.blocked = false;
  save(own);
  forgetOldGroups(player);
}

void Chats::save(const Chat& chat) {
  database_.run("REPLACE INTO chats VALUES(?, ?, ?, ?, ?, ?, ?)",
                {chat.id, chat.icon, chat.name, chat.inviter, chat.invited, chat.refused, stamp()});
}

void Chats::save(const Member& m) {
  database_.run("REPLACE INTO chatMembers VALUES(?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
                {m.chat, m.player, m.joined, m.received, m.read, m.left, m.cleared, int{m.admin},
                 int{m.muted}, int{m.blocked}, stamp()});
}

void Chats::touch(int player) {
  database_.run("UPDATE chatMembers SET changed = ? WHERE player = ?", {stamp(), player});
}

void Chats::callToLoad(int player) { database_.run("INSERT OR IGNORE INTO chatRecalls VALUES(?)", {player}); }

void Chats::write(int chat, int sender, const std::string& text, bool special) {
  auto place = this->chat(chat);
  if (!place) return;
  std::int64_t written = stamp();
  database_.run("INSERT INTO chatMessages VALUES(?, ?, ?, ?, ?)",
                {written, chat, sender, text, int{special}});
  database_.run(
      "INSERT INTO chatCopies SELECT player, ? FROM chatMembers WHERE chat = ? AND NOT (gone OR blocked)",
      {written, chat});
  auto oldest =
      database_.number("SELECT stamp FROM chatMessages WHERE chat = ? ORDER BY stamp DESC LIMIT 1 OFFSET ?",
                       {chat, mostMessages(*place)});
  if (oldest) forget(chat, oldest);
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
  users_.clear();
  std::int64_t oldest = desk_.clock.millis() - 7 * Clock::DAY * 1000;
  database_.run("DELETE FROM chatMessages WHERE stamp < ?", {oldest});
  database_.run("DELETE FROM chatCopies WHERE stamp < ?", {oldest});
  forgetOldInvitations(player);
  noteReceived(player);
  std::vector<std::pair<Chat, Member>> places;
  for (const auto& own : findMembers("player = ?", {player})) {
    auto found = chat(own.chat);
    if (found && !(found->group() && own.blocked)) places.emplace_back(*found, own);
  }
  bool all = database_.number("SELECT count(*) FROM chatCopies WHERE player = ?", {player}) <= MOST_TOLD;
  int most = all ? MOST_MESSAGES : shareOf(places.size());
  Value::List told;
  for (const auto& [found, own] : places) told.push_back(describe(found, own, latest(), most));
  database_.run("REPLACE INTO chatReaders VALUES(?, ?, ?)", {player, desk_.players.logins(player), latest()});
  database_.run("DELETE FROM chatRecalls WHERE player = ?", {player});
  return told;
}

void Chats::tellNews(int player, Reply& reply) {
  auto reader = database_.run("SELECT place, login FROM chatReaders WHERE player = ?", {player});
  bool any = !reader.empty() && reader[0].number(0) < latest();
  // When there is too much news for one answer, the app must load all chats, and the news waits until then.
  bool flooded =
      any && database_.number("SELECT 1 FROM chatCopies WHERE player = ? AND stamp > ? LIMIT 1 OFFSET ?",
                              {player, reader[0].number(0), MOST_TOLD});
  any = any && !flooded;
  reply.add("zu")["activities"] = any ? newsOf(player, reader[0].number(0)) : Value::List();
  if (any) database_.run("UPDATE chatReaders SET place = ? WHERE player = ?", {latest(), player});
  // The message "zlc" makes the app load all chats again. It is also sent after each login, because another
  // device of the player may have received some news.
  if (flooded || reader.empty() || reader[0].number(1) != desk_.players.logins(player) ||
      database_.number("SELECT 1 FROM chatRecalls WHERE player = ?", {player})) {
    reply.add("zlc");
  }
}

/// Collects the news. The changed chats come first, and their new messages follow separately. The app would
/// not treat a message as new if it were a part of its chat.
Value::List Chats::newsOf(int player, std::int64_t place) {
  users_.clear();
  noteReceived(player);
  // The player was added to these groups, and removed again before his app heard of them. Leave them out of
  // the news.
  std::set<int> strange;
  for (const auto& own : findMembers("player = ? AND blocked AND joined > ?", {player, place})) {
    if (isGroup(own.chat)) strange.insert(own.chat);
  }
  auto changed = database_.run(
      "SELECT id FROM chats JOIN chatMembers ON chat = id WHERE player = ?1"
      " AND (joined > ?2 OR (chats.changed > ?2 AND (icon = 0 OR NOT (gone OR blocked))))",
      {player, place});
  Value::List news;
  for (const auto& row : changed) {
    auto found = chat(row.integer(0));
    auto own = member(row.integer(0), player);
    if (found && own && !strange.contains(found->id))
      news.push_back(describe(*found, *own, place, shareOf(changed.size())));
  }
  for (auto& message : messages(database_.run(
           "SELECT stamp, chat, sender, text, special FROM chatCopies JOIN chatMessages USING(stamp)"
           " WHERE player = ? AND stamp > ? ORDER BY stamp",
           {player, place}))) {
    if (!strange.contains((*message.object<Message>())["chat"].toInt())) news.push_back(std::move(message));
  }
  for (const auto& member : findMembers(
           "changed > ?2 AND (player = ?1 OR chat IN (SELECT chat FROM chatMembers JOIN chats ON id = chat"
           " WHERE player = ?1 AND (icon = 0 OR NOT (gone OR blocked))))",
           {player, place})) {
    if (!strange.contains(member.chat)) news.push_back(describe(member, player, isGroup(member.chat)));
  }
  return news;
}

void Chats::noteReceived(int player) {
  // With CROSS JOIN, the database first finds the messages of a chat, and then the player's copies of them.
  // Otherwise it would read all of the player's copies for each chat.
  for (auto own :
       findMembers("player = ?1 AND EXISTS (SELECT 1 FROM chatMessages m CROSS JOIN chatCopies c USING(stamp)"
                   " WHERE m.chat = chatMembers.chat AND stamp > received AND c.player = ?1)",
                   {player})) {
    own.received = stamp();
    save(own);
  }
}

Value Chats::date(std::int64_t stamp) { return stamp ? platform::Date{static_cast<double>(stamp)} : Value(); }

Ref<Message> Chats::describe(const Chat& chat, const Member& reader, std::int64_t until, int most) {
  auto newest = database_.run(
      "SELECT stamp, chat, sender, text, special FROM chatMessages CROSS JOIN chatCopies USING(stamp)"
      " WHERE chat = ? AND stamp BETWEEN ? AND ? AND player = ? ORDER BY stamp DESC LIMIT ?",
      {chat.id, reader.cleared, until, reader.player, std::min(most, mostMessages(chat))});
  std::ranges::reverse(newest);
  std::vector<Member> all;
  if (reader.left) {
    // Who has left a group can still read what was written before. For that the app needs only the writers.
    std::erase_if(newest, [](const auto& row) { return row.number(2) == 0; });
    std::set<int> writers{reader.player};
    for (const auto& row : newest) writers.insert(row.integer(2));
    for (int writer : writers) {
      if (auto one = member(chat.id, writer)) all.push_back(*one);
    }
  } else {
    all = members(chat.id);
  }
  Value::List people;
  int invitee = 0;
  for (const auto& one : all) {
    people.push_back(describe(one, reader.player, chat.group()));
    if (one.player != chat.inviter) invitee = one.player;
  }
  auto told = desk_.words.make(chat.group() ? "zg" : "zc",
                               {{"chat", chat.id}, {"members", people}, {"messages", messages(newest)}});
  if (chat.group()) {
    (*told)["name"] = chat.name;
    (*told)["icon"] = chat.icon;
  } else if (chat.inviter) {
    (*told)["invite"] = desk_.words.make("zi", {{"inviter", user(chat.inviter)},
                                                {"invitee", user(invitee)},
                                                {"invited", date(chat.invited)},
                                                {"refused", date(chat.refused)}});
  }
  return told;
}

/// Describes a member of a chat. Whether a member has muted or cleared the chat is only sent to that member.
Ref<Message> Chats::describe(const Member& member, int reader, bool group) {
  bool own = member.player == reader;
  std::string letters = !own && !group && flags ? flags(reader, member.player) : "";
  return desk_.words.make("zm", {{"chat", member.chat},
                                 {"user", user(member.player)},
                                 {"joined", date(member.joined)},
                                 {"received", date(member.received)},
                                 {"read", date(member.read)},
                                 {"exit", date(member.left)},
                                 {"clear", date(own ? member.cleared : 0)},
                                 {"admin", member.admin},
                                 {"muted", own && member.muted},
                                 {"blocked", member.blocked},
                                 {"flags", letters}});
}

Value::List Chats::messages(const std::vector<Database::Row>& rows) {
  Value::List found;
  for (const auto& row : rows) {
    found.push_back(desk_.words.make(row.number(4) ? "zem" : "ze", {{"chat", row.integer(1)},
                                                                    {"sender", std::to_string(row.number(2))},
                                                                    {"text", row.text(3)},
                                                                    {"time", date(row.number(0))}}));
  }
  return found;
}

}  // namespace host
