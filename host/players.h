#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "host/database.h"

namespace host {

/// What belongs to a player beside his money.
struct PlayerRecord {
  std::int64_t cash = 0;
  std::int64_t coins = 0;
  std::map<int, int> counters;
  std::set<int> flags;
  std::map<int, int> integerFlags;
};

/// One change of money, counters and flags.
struct PlayerChange {
  std::int64_t cash = 0;
  std::int64_t coins = 0;
  std::map<int, int> counters;
  std::set<int> produced;
  std::set<int> consumed;
  struct Money {
    std::int64_t cash;
    std::int64_t coins;
  };
  std::vector<Money> purchases;  ///< the part of the money that was bought
  struct Booking {
    int action;  ///< 0 for money that the server has given, save purchases: gifts, late prizes
    Money money;
  };
  std::vector<Booking> bookings;  ///< all of the money, as it was booked
};

/// Everybody who has ever played here. Their balance is the one that counts.
class Players {
 public:
  /// A new player begins with this.
  static constexpr std::int64_t FIRST_CASH = 40;
  static constexpr std::int64_t FIRST_COINS = 3000;
  /// And in the flag of the room's board with ten rounds on square 7, from which most rolls bring a power-up.
  static constexpr int BOARD_FLAG = 68;
  static constexpr int FIRST_BOARD = 9010;

  explicit Players(const std::string& file);

  /// A newcomer's record.
  int create();
  bool exists(int player);

  // A device opens the one account that it is bound to. Only the hash of its id is kept.
  /// Who plays on that device; one that is new gets a new player.
  int login(const std::string& device);
  int playerOf(const std::string& device);        ///< 0: nobody
  int formerPlayerOf(const std::string& device);  ///< who was signed out there; 0: nobody
  /// Whether that device has ever opened that account.
  bool hasPlayedOn(const std::string& device, int player);
  void bind(const std::string& device, int player);
  /// None of his devices opens the account any more.
  void signOut(int player);

  /// Begins a session; the one before it ends. Of its id, too, only the hash is kept. Without a given one it
  /// is a number, as the program with one room needs it.
  std::string openSession(int player, std::string session = "");
  void closeSession(int player);
  bool isOpen(int player, const std::string& session);

  /// All of it; who needs less asks for less.
  PlayerRecord record(int player);
  std::map<int, int> counters(int player);
  std::map<int, int> integerFlags(int player);
  int integerFlag(int player, int id);  ///< 0 for one that is not there
  int logins(int player);

  /// Books a batch of changes, once: the same number again changes nothing. Nobody spends more than he has.
  /// `expected` is the balance that the player's program shows; it tells a batch that an earlier session has
  /// booked already. False when it was booked before.
  bool update(int player, int number, const PlayerChange& change, std::int64_t expectedCash,
              std::int64_t expectedCoins);
  /// Somebody has paid for that money. The token tells one payment from all others. False when its money is
  /// here already: until then the answer stays yes, so that none gets lost on its way.
  bool validate(const std::string& token, int player, const PlayerChange::Money& money);
  /// Whether so many payments of his wait for their money that another one is invented.
  bool awaitsTooMany(int player, const std::string& token);
  /// How many payments of his have been validated.
  int purchases(int player);
  /// How many of them with that money have not arrived yet.
  int awaited(int player, const PlayerChange::Money& money);
  void addMoney(int player, std::int64_t cash, std::int64_t coins);

  /// The game has two counters and some hundred flags. What is set beyond so many of a kind is passed over:
  /// everybody would wait while a longer record is read.
  static constexpr int MOST_OF_A_KIND = 500;
  static constexpr std::size_t LONGEST_TEXT_FLAG = 1000;
  void setIntegerFlag(int player, int id, int value);  ///< -1 removes it
  void setTextFlag(int player, int id, const std::optional<std::string>& value);
  std::map<int, std::string> textFlags(int player);
  void setCounter(int player, int id, int value);
  void setFlag(int player, int id, bool on);

  /// Features keep tables of their own in the same file.
  Database& database() { return database_; }
  /// All that the work changes, or nothing: the host may end at any moment.
  void together(const std::function<void()>& work) { database_.together(work); }

  /// Seconds since 1970 at which the free coins may be taken; 0 when nothing was promised.
  std::int64_t bonusTime(int player);
  void bonusTime(int player, std::int64_t time);

 private:
  void separateDevices();
  std::int64_t number(int player, const std::string& column);
  /// Keeps what belongs to a player under a number, in one of the tables that have both as their key.
  void keep(const std::string& table, const Database::Row& row);
  std::vector<Database::Row> kept(const std::string& table, int player);
  std::map<int, int> keptNumbers(const std::string& table, int player);

  Database database_;
};

}  // namespace host
