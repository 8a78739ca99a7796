// Messages of the house to a player.
#include "host/features/features.h"
#include "host/features/texts.h"
#include "host/features/vip.h"

namespace host {

/// A letter comes with each welcome at which it is due, until the player has read it.
class Inbox {
 public:
  explicit Inbox(Desk& desk) : desk_(desk) {
    desk.database.table(
        "lettersRead(player INTEGER NOT NULL, letter INTEGER NOT NULL, UNIQUE(player, letter))");
    desk.onWelcome([this](const Visit& visit, Reply& reply) { deliver(visit, reply); });
    desk.onRooms("ixr", [this](const Visit& visit, Reply& reply) {
      int letter = visit.message["id"].toInt();
      if (letter >= NOTIFICATIONS && letter <= LAPSED) {
        desk_.database.run("INSERT OR IGNORE INTO lettersRead VALUES(?, ?)", {visit.player, letter});
      }
      reply.acknowledge("InboxxReadRequest");
    });
  }

 private:
  enum Id { NOTIFICATIONS = 1, ADDRESS, LAPSED };
  struct Letter {
    Id id;
    const char* key;     ///< of its texts, before "Title" and "Body"; and the name of its picture
    const char* screen;  ///< to which its button leads
    int fromLogin;       ///< a newcomer is left in peace
  };
  static constexpr Letter LETTERS[] = {{LAPSED, "inboxLapsed", "VIP_WARNING", 1},
                                       {NOTIFICATIONS, "inboxPush", "PUSH_NOTIFICATION_HELP", 3},
                                       {ADDRESS, "inboxAddress", "GET_ADDRESS", 5}};

  void deliver(const Visit& visit, Reply& reply) {
    bool lapsed = desk_.the<Vips>().lapsed(visit.player);
    // who has become a member again hears of his next lapse too
    if (!lapsed)
      desk_.database.run("DELETE FROM lettersRead WHERE player = ? AND letter = ?", {visit.player, LAPSED});
    Value::List due;
    for (const auto& letter : LETTERS) {
      if (desk_.players.logins(visit.player) < letter.fromLogin || (letter.id == LAPSED && !lapsed)) continue;
      if (!wasRead(visit.player, letter.id)) due.push_back(write(letter, visit));
    }
    if (!due.empty()) reply.add("ixs")["list"] = due;
  }

  bool wasRead(int player, Id letter) {
    return desk_.database.number("SELECT count(*) FROM lettersRead WHERE player = ? AND letter = ?",
                                 {player, letter});
  }

  Ref<Message> write(const Letter& letter, const Visit& visit) {
    auto& texts = desk_.the<Phrasebook>();
    std::string language = texts.spokenBy(visit), key = letter.key;
    return desk_.words.make("ix", {{"id", static_cast<int>(letter.id)},
                                   {"deliver", desk_.players.logins(visit.player)},
                                   {"title", texts.say(language, key + "Title")},
                                   {"message", texts.say(language, key + "Body")},
                                   {"buttonText", texts.say(language, "ok")},
                                   {"buttonUrl", std::string("varlo://open?goto=") + letter.screen},
                                   {"imgUrl", "/commons/inbox/" + key + ".jpg"}});
  }

  Desk& desk_;
};

void speakInbox(Vocabulary& words) {
  words.add("ixs", "list:value*");
  words.add("ix", "id:int deliver:int title message buttonText buttonUrl imgUrl");
  words.add("ixr", "id:int deliver:int pressed:flag");
}

void serveInbox(Desk& desk) { desk.the<Inbox>(); }

}  // namespace host
