// Handles the requests of the chat. Actions that a player is not allowed to do are ignored.
#include <algorithm>
#include <set>

#include "host/features/accounts.h"
#include "host/features/chats.h"
#include "host/features/contacts.h"
#include "host/features/features.h"
#include "platform/data/json.h"

namespace host {

class ChatRequests {
 public:
  enum Action { READ = 1, MUTE, UNMUTE, CLEAR, BLOCK, UNBLOCK, QUIT, ADD, EDIT, REJOIN, SETTINGS = 15 };

  explicit ChatRequests(Backend& backend);

 private:
  using Chat = Chats::Chat;
  using Member = Chats::Member;
  static constexpr int MOST_MEMBERS = 1 + shared::MOST_OTHERS_IN_GROUP, ICONS = 18;

  void load(int player, Reply& reply);
  void callFriends(int player);
  Ref<Message> settings(int player);
  void changeSettings(int player, const Value& settings);

  void post(const PlayerRequest& request);
  static bool isSpecial(const std::string& text);
  void act(const PlayerRequest& request, Reply& reply);
  void block(const Chat& chat, const Member& actor, int target, bool on);

  void openGroup(const PlayerRequest& request);
  void actInGroup(Chat chat, Member actor, Message& request);
  static bool describesGroup(Message& request);
  std::vector<int> playersIn(int group);
  void letIn(const Chat& chat, int player, int bringer);
  void findAdmin(int chat);

  Backend& backend_;
  Chats& chats_;
  Contacts& contacts_;
};

ChatRequests::ChatRequests(Backend& backend)
    : backend_(backend), chats_(backend.the<Chats>()), contacts_(backend.the<Contacts>()) {
  // players who want no notifications from the chat
  backend.database.table("chatSilent(player INTEGER PRIMARY KEY)");
  backend.the<Accounts>().onProfile([this](int player) { callFriends(player); });
  backend.onRooms("zl", [this](const PlayerRequest& request, Reply& reply) { load(request.player, reply); });
  backend.onRooms(
      "zp", [this](const PlayerRequest& request, Reply& reply) { chats_.tellNews(request.player, reply); });
  backend.onRooms("zs", [this](const PlayerRequest& request, Reply& reply) {
    post(request);
    chats_.tellNews(request.player, reply);
  });
  backend.onRooms("zng", [this](const PlayerRequest& request, Reply& reply) {
    openGroup(request);
    chats_.tellNews(request.player, reply);
  });
  backend.onRooms("zca", [this](const PlayerRequest& request, Reply& reply) { act(request, reply); });
  // These requests ask for profiles and friends in a social network. There is none, so the answers are empty.
  backend.onRooms("zfr", [](const PlayerRequest&, Reply& reply) { reply.add("zf"); });
  for (const char* alias : {"xifr", "xin"})
    backend.onRooms(alias, [](const PlayerRequest&, Reply& reply) { reply.add("xifs"); });
}

// --- loading and settings

void ChatRequests::load(int player, Reply& reply) {
  auto all = chats_.load(player);
  // The app books rewards for friends with the reason `BOUNTY`. By this reason the host notices that a reward
  // was paid, and does not offer it again.
  // Who calls a friend back gets a bounty when the friend has come, so that is what a rescue is worth to him.
  reply.add("zrp", {{"rescue", backend_.money(0, Contacts::BOUNTY, shared::BOUNTY)},
                    {"bounty", backend_.money(0, Contacts::BOUNTY, shared::BOUNTY)},
                    {"invite", backend_.money(0, Contacts::INVITE, shared::BOUNTY)},
                    {"now", platform::Date{static_cast<double>(chats_.now())}}});
  reply.add("zcs", {{"chats", all}, {"settings", settings(player)}});
}

/// Informs friends that the player's name or picture has changed.
void ChatRequests::callFriends(int player) {
  chats_.touch(player);
  for (int other : contacts_.of(player)) chats_.callToLoad(other);
}

Ref<Message> ChatRequests::settings(int player) {
  auto entry = [](const char* key, bool on) { return Value::List{key, on ? "true" : "false"}; };
  bool silent = backend_.database.number("SELECT 1 FROM chatSilent WHERE player = ?", {player});
  return backend_.messages.make(
      "zpp", {{"props", Value::List{entry("push", !silent), entry("invitable", contacts_.invitable(player)),
                                    entry("lackingPermissions", false)}}});
}

void ChatRequests::changeSettings(int player, const Value& settings) {
  auto sent = settings.object<Message>();
  if (!sent || sent->alias() != "zpp") return;
  std::map<std::string, bool> wanted;
  for (const auto& entry : *(*sent)["props"].list())
    wanted[entry.list()->at(0).toText()] = entry.list()->at(1).toText() == "true";
  if (wanted.contains("invitable")) contacts_.invitable(player, wanted["invitable"]);
  if (!wanted.contains("push")) return;
  backend_.database.run(wanted["push"] ? "DELETE FROM chatSilent WHERE player = ?"
                                       : "INSERT OR IGNORE INTO chatSilent(player) VALUES(?)",
                        {player});
}

// --- in any chat

void ChatRequests::post(const PlayerRequest& request) {
  auto chat = chats_.chat(request.message["chat"].toInt());
  auto own = chat ? chats_.member(chat->id, request.player) : std::nullopt;
  const auto* text = request.message["text"].text();
  if (!text || !own || !own->present() || chat->refused || chats_.mustWait(*chat, request.player)) return;
  if (text->starts_with('{')) {
    if (isSpecial(*text)) chats_.write(chat->id, request.player, *text, true);
  } else if (Chats::fits(*text)) {
    // A friend whom the player has blocked never gets this. The app must know it, because it takes a message for
    // received when the friend has received a later one.
    bool lost =
        chat->kind() == Chats::PRIVATE && std::ranges::any_of(chats_.members(chat->id), &Member::blocked);
    if (!lost) return chats_.write(chat->id, request.player, *text);
    Value::Record json{{"a", int{Chats::UNDELIVERED}}, {"m", *text}};
    chats_.write(chat->id, request.player, platform::writeJson(json), true);
  }
}

/// Whether the text is a special message (in JSON) that players may send. Events, such as "has left the
/// group", may only come from the game.
bool ChatRequests::isSpecial(const std::string& text) {
  auto json = text.size() <= 8 * shared::LONGEST_CHAT_TEXT ? platform::readJson(text) : std::nullopt;
  if (!json) return false;
  const Value &action = (*json)["a"], &message = (*json)["m"];
  return action.isNumber() && action.toInt() > Chats::STORED && (message.isNull() || Chats::fits(message));
}

void ChatRequests::act(const PlayerRequest& request, Reply& reply) {
  auto& message = request.message;
  int action = message["code"].toInt();
  if (action == SETTINGS) {
    changeSettings(request.player, message["settings"]);
    return reply.addValue(settings(request.player));
  }
  auto chat = chats_.chat(message["chat"].toInt());
  if (auto own = chat ? chats_.member(chat->id, request.player) : std::nullopt) {
    if (action == READ || action == CLEAR) own->received = own->read = chats_.stamp();
    if (action == CLEAR) own->cleared = own->read;
    if (action == MUTE || action == UNMUTE) own->muted = action == MUTE;
    if (action >= READ && action <= CLEAR) {
      chats_.save(*own);
    } else if (action == BLOCK || action == UNBLOCK) {
      block(*chat, *own, Chats::idOf(message["user"]), action == BLOCK);
    } else if (chat->kind() != Chats::PRIVATE && !own->blocked) {
      actInGroup(*chat, *own, message);
    }
  }
  chats_.tellNews(request.player, reply);
}

/// Blocks a friend, or unblocks him when `on` is false. In a group, removes a member, or lets him in again if
/// he had not left by himself.
void ChatRequests::block(const Chat& chat, const Member& actor, int target, bool on) {
  auto other = chats_.member(chat.id, target);
  if (!other || target == actor.player || other->blocked == on) return;
  if (chat.kind() != Chats::PRIVATE) {
    if (!actor.admin) return;
    if (!on && !other->left) return letIn(chat, target, actor.player);
    if (!on && chats_.apart({target}, playersIn(chat.id))) return;
    if (other->present()) chats_.report(chat.id, Chats::LEFT, target);
    // The app of a blocked member may not know this group. Unblocking him also sets a new time of joining, so
    // the group counts as new, and the host sends it to his app.
    if (!on) other->joined = chats_.stamp();
  }
  other->blocked = on;
  chats_.save(*other);
}

// --- in a group

bool ChatRequests::describesGroup(Message& request) {
  int icon = request["icon"].toInt();
  return Chats::fitsAsName(request["name"], shared::LONGEST_GROUP_NAME) && icon >= 1 && icon <= ICONS;
}

void ChatRequests::openGroup(const PlayerRequest& request) {
  std::vector<int> players{request.player};
  for (const auto& user : *request.message["users"].list()) {
    int chosen = Chats::idOf(user);
    if (std::ranges::count(players, chosen) > 0) continue;
    if (players.size() == MOST_MEMBERS || !contacts_.are(request.player, chosen) ||
        !chats_.hasRoom(chosen, request.player)) {
      return;
    }
    players.push_back(chosen);
  }
  if (players.size() < 2 || !chats_.hasRoom(request.player, request.player) ||
      !describesGroup(request.message) || chats_.apart(players, players)) {
    return;
  }
  int chat = chats_.openGroup(request.message["name"].toText(), request.message["icon"].toInt(), players);
  findAdmin(chat);
  for (int player : players) chats_.report(chat, Chats::ENTERED, player);
}

void ChatRequests::actInGroup(Chat chat, Member actor, Message& request) {
  int action = request["code"].toInt();
  // the group of a marathon team can only be left and joined again, not changed
  if (chat.kind() == Chats::TEAM && action != QUIT && action != REJOIN) return;
  if (action == REJOIN && actor.left) letIn(chat, actor.player, actor.player);
  if (actor.left) return;
  if (action == QUIT) {
    chats_.report(chat.id, Chats::LEFT, actor.player);
    actor.received = actor.read = actor.left = chats_.stamp();
    actor.admin = false;
    chats_.save(actor);
    findAdmin(chat.id);
  } else if (action == ADD) {
    int added = Chats::idOf(request["user"]);
    auto former = chats_.member(chat.id, added);
    if (contacts_.are(actor.player, added) && (!former || (former->left && !former->blocked)))
      letIn(chat, added, actor.player);
  } else if (action == EDIT && actor.admin && describesGroup(request)) {
    chat.name = request["name"].toText();
    chat.icon = request["icon"].toInt();
    chats_.save(chat);
    chats_.report(chat.id, Chats::EDITED, actor.player);
  }
}

/// The players who are in the group now, without those who have left it.
std::vector<int> ChatRequests::playersIn(int group) {
  std::vector<int> present;
  for (const auto& member : chats_.members(group)) {
    if (member.present()) present.push_back(member.player);
  }
  return present;
}

/// Lets a player into a group if there is room, and if nobody there has blocked him or is blocked by him. Two
/// who were both there before the block may stay.
void ChatRequests::letIn(const Chat& chat, int player, int bringer) {
  auto present = playersIn(chat.id);
  if (present.size() >= MOST_MEMBERS || chats_.apart({player}, present)) return;
  if (chat.kind() != Chats::TEAM && !chats_.hasRoom(player, bringer)) return;
  chats_.join(chat.id, player, bringer);
  chats_.report(chat.id, Chats::ENTERED, player);
  findAdmin(chat.id);
}

/// If a group has no admin, makes the oldest member the admin.
void ChatRequests::findAdmin(int chat) {
  auto group = chats_.chat(chat);
  if (!group || group->kind() == Chats::TEAM) return;
  auto all = chats_.members(chat);
  auto first = std::ranges::find_if(all, &Member::present);
  if (first == all.end() || std::ranges::any_of(all, &Member::admin)) return;
  first->admin = true;
  chats_.save(*first);
}

void defineChat(MessageTypes& messages) {
  auto codeIs = [](std::set<int> codes) {
    return [codes](Message& request) { return codes.contains(request["code"].toInt()); };
  };
  using Do = ChatRequests;
  messages.add("gpx", "");
  messages.add("fpx", "accessToken");
  messages.add("zl", "header annex");
  messages.add("zp", "id count:int");
  messages.add("zs", "header chat:int text friend").only("zs", "friend", [](Message& post) {
    return post["chat"].toInt() == -1;
  });
  messages.add("zca", "header chat:int code:int user name icon:int settings")
      .only("zca", "user", codeIs({Do::BLOCK, Do::UNBLOCK, Do::ADD}))
      .only("zca", "name icon", codeIs({Do::EDIT}))
      .only("zca", "settings", codeIs({Do::SETTINGS}));
  messages.add("zng", "header name icon:int users:value*");
  messages.add("ziv", "header invite");
  messages.add("zia", "header chat:int accept:flag");
  messages.add("zfr", "header user");
  messages.add("zrs", "header chat:int friend text money");
  messages.add("zby", "header chat:int friend invite:flag");
  messages.add("zgf", "header chat:int item:int friend");
  messages.add("xifr", "header annex");
  messages.add("xin", "header ids:value* request");

  messages.add("zcs", "chats:value* settings");
  messages.add("zu", "activities:value*");
  messages.add("zlc", "");
  messages.add("zf", "profile:value>value");
  messages.add("zrp", "rescue bounty invite first:flag second:flag third:flag now");
  messages.add("zbyc", "invite:flag");
  messages.add("zir", "passed:flag");
  messages.add("zpp", "props:value>value");
  messages.add("xifs", "friends:value*");

  messages.add("zc", "chat:int members:value* messages:value* invite");
  messages.add("zg", "chat:int members:value* messages:value* name icon:int");
  messages.add("zm",
               "chat:int user joined received read exit clear admin:flag muted:flag blocked:flag flags");
  for (const char* alias : {"ze", "zem"}) messages.add(alias, "chat:int sender text time");
  messages.add("z2", "uinfo");
  messages.add("zi", ">inviter invitee >invited >refused <message");
}

void serveChat(Backend& backend) { backend.the<ChatRequests>(); }

}  // namespace host
