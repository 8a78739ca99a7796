// Letters from the game to a player.
#include "host/features/features.h"
#include "host/features/store.h"
#include "host/features/texts.h"
#include "host/features/vip.h"

namespace host {

class Inbox {
 public:
  explicit Inbox(Backend& backend) : backend_(backend) {
    // Which letters a player has had, and for which reason (`occasion`). A new reason brings the letter
    // again.
    backend.database.table(
        "lettersHad(player INTEGER, letter INTEGER, occasion INTEGER NOT NULL, PRIMARY KEY(player, letter))");
    backend.onWelcome(
        [this](const PlayerRequest& request, Reply& reply) { deliver(request.player, reply, true); });
    auto tellNews = [this](const PlayerRequest& request, Reply& reply) {
      deliver(request.player, reply, false);
    };
    backend.onNews(tellNews);
    backend.the<Shop>().onUpdate(tellNews);
    backend.onRooms("ixr", [this](const PlayerRequest& request, Reply& reply) {
      for (const auto& letter : LETTERS) {
        if (letter.when == UNTIL_READ && letter.id == request.message["id"].toInt())
          note(request.player, letter, letter.occasion(backend_, request.player));
      }
      reply.acknowledge("InboxxReadRequest");
    });
  }

 private:
  enum When {
    UNTIL_READ,  ///< the letter is sent with each welcome, until the player has read it
    /// the letter is sent as soon as the player can claim something, such as a VIP level, and again with each
    /// welcome until he has claimed it
    AT_ONCE,
  };
  struct Letter {
    int id;
    /// prefix for the names of the letter's texts and picture, as in "inboxDailyTitle" and "inboxDaily.jpg"
    const char* key;
    const char* screen;  ///< screen that the letter's button opens
    When when;
    /// Returns a number for the reason why the player should get the letter now, or 0 when there is none.
    /// When the number changes, the letter is sent again, even if the player has read it.
    std::int64_t (*occasion)(Backend& backend, int player);
  };
  static constexpr Letter LETTERS[] = {
      {4, "inboxLevel", "VIP_STARS", AT_ONCE,
       [](Backend& backend, int player) { return backend.the<Vips>().levelDue(player); }},
      {3, "inboxLapsed", "VIP_WARNING", UNTIL_READ,
       [](Backend& backend, int player) { return backend.the<Vips>().lapsed(player); }},
      {5, "inboxDaily", "DAILY_BONUS", AT_ONCE, dailyBonusDue}};

  void deliver(int player, Reply& reply, bool welcome) {
    Value::List due;
    for (const auto& letter : LETTERS) {
      if (!welcome && letter.when != AT_ONCE) continue;
      auto occasion = letter.occasion(backend_, player);
      bool again = welcome && letter.when != UNTIL_READ;
      if (!occasion || (!again && hasHad(player, letter, occasion))) continue;
      if (letter.when == AT_ONCE) note(player, letter, occasion);
      if (!welcome && letter.occasion == dailyBonusDue) tellDailyBonus(backend_, player, reply);
      due.push_back(write(letter, player));
    }
    if (!due.empty()) reply.add("ixs")["list"] = due;
  }

  bool hasHad(int player, const Letter& letter, std::int64_t occasion) {
    return backend_.database.number(
        "SELECT 1 FROM lettersHad WHERE player = ? AND letter = ? AND occasion = ?",
        {player, letter.id, occasion});
  }
  void note(int player, const Letter& letter, std::int64_t occasion) {
    backend_.database.run("REPLACE INTO lettersHad(player, letter, occasion) VALUES(?, ?, ?)",
                          {player, letter.id, occasion});
  }

  Ref<Message> write(const Letter& letter, int player) {
    auto& texts = backend_.the<Phrasebook>();
    std::string language = texts.spokenBy(player), key = letter.key;
    return backend_.messages.make("ix", {{"id", letter.id},
                                         {"deliver", backend_.players.logins(player)},
                                         {"title", texts.say(language, key + "Title")},
                                         {"message", texts.say(language, key + "Body")},
                                         {"buttonText", texts.say(language, "ok")},
                                         {"buttonUrl", std::string("varlo://open?goto=") + letter.screen},
                                         {"imgUrl", "/commons/inbox/@screen@/" + key + ".jpg"}});
  }

  Backend& backend_;
};

void defineInbox(MessageTypes& messages) {
  messages.add("ixs", "list:value*");
  messages.add("ix", "id:int deliver:int title message buttonText buttonUrl imgUrl");
  messages.add("ixr", "id:int deliver:int pressed:flag");
}

void serveInbox(Backend& backend) { backend.the<Inbox>(); }

}  // namespace host
