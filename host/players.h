#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "host/database.h"

namespace host {

/// A player's record.
struct PlayerRecord {
  std::int64_t cash = 0;
  std::int64_t coins = 0;
  std::map<int, int> counters;
  std::set<int> flags;
  std::map<int, int> integerFlags;
};

/// A change of money, counters and flags.
struct PlayerChange {
  std::int64_t cash = 0;
  std::int64_t coins = 0;
  std::map<int, int> counters;
  std::set<int> produced;
  std::set<int> consumed;
  struct Money {
    std::int64_t cash;
    std::int64_t coins;
    auto operator<=>(const Money&) const = default;
  };
  /// the amounts that the player has bought; they are also part of `cash` and `coins`
  std::vector<Money> purchases;
  struct Booking {
    /// the reason for this change of money, such as `shared::BOUNTY`; 0 if the app gives no reason
    int action;
    Money money;
  };
  std::vector<Booking> bookings;  ///< all bookings of the money
};

/// All players. The balance that is stored here is the valid one, even if the app shows another.
class Players {
 public:
  /// What a new player begins with.
  static constexpr std::int64_t FIRST_CASH = 40;
  static constexpr std::int64_t FIRST_COINS = 3000;
  /// The pawn's square on the board of the room Zavi, and for how many rounds its power-up lasts, as the flag
  /// `ZAVI_BONUS` stores them. New players begin on square 7 with ten rounds, because most throws of the dice
  /// from there lead to a power-up.
  static constexpr int FIRST_BOARD = 9010;
  /// The most coins, or cash, that a player can have.
  static constexpr std::int64_t MOST_MONEY = 2'147'483'647;

  explicit Players(const std::string& file);

  /// Makes a new player.
  int create();
  bool exists(int player);

  /// Names the device to which this file belongs, for a host inside the game. When it comes with an id that is
  /// new here, because it has lost its own, it gets the accounts that it had before. From now on, `admits` keeps
  /// out the other programs on this computer, which can find the host.
  void ownDevice(const std::string& device);
  /// Whether that device may sign in here.
  bool admits(const std::string& device) const;
  /// Returns the player whose account the device uses. Makes a new player when the device is new. Only the
  /// hash of the device's id is stored.
  int login(const std::string& device);
  int playerOf(const std::string& device);  ///< 0 when there is none
  /// Returns the last player who has signed out on a device, or 0. The next login offers his mail address or
  /// phone number.
  int formerPlayerOf(const std::string& device);
  /// The player goes on with this device.
  void bind(const std::string& device, int player);
  /// Signs the player out on all his devices.
  void signOut(int player);

  /// Starts a session and ends the player's previous one. Returns the new session's id, which nobody can
  /// guess.
  std::string openSession(int player);
  void closeSession(int player);
  void closeAllSessions();
  bool isOpen(int player, const std::string& session);
  /// Whether the session has ended, but only after this balance update was booked in it.
  bool hasBooked(const std::string& session, int update);

  /// All stored data of the player. If you need only a part, use the functions below, which are faster.
  PlayerRecord record(int player);
  std::map<int, int> counters(int player);
  std::map<int, int> integerFlags(int player);
  int integerFlag(int player, int id);  ///< the flag's value; 0 when it is not set
  int logins(int player);

  /// Books an update from the player's program, or returns false if it was booked before. The update's number
  /// alone does not show this, because a restarted program begins at 1 again. So the balance that the program
  /// expects after the update is compared with the stored one.
  bool update(int player, int number, const PlayerChange& change, std::int64_t expectedCash,
              std::int64_t expectedCoins);
  /// Stores a payment, which `token` identifies. False when the player has already received what he paid for.
  bool validate(const std::string& token, int player, const PlayerChange::Money& money);
  /// Whether the player has too many other payments that are not credited yet. `token` identifies the present
  /// one.
  bool awaitsTooMany(int player, const std::string& token);
  /// How many purchases the player has paid for.
  int purchases(int player);
  /// What the player has paid for and not received yet: each amount, with the number of its purchases.
  std::map<PlayerChange::Money, int> awaited(int player);
  void addMoney(int player, std::int64_t cash, std::int64_t coins);

  /// The largest number of counters or flags for a player. The game needs far fewer. Further ones are
  /// ignored, because reading very many would delay all players.
  static constexpr int MOST_OF_A_KIND = 500;
  static constexpr std::size_t LONGEST_TEXT_FLAG = 1000;
  /// How many bytes all text flags of a player may have together. Each welcome contains them.
  static constexpr std::size_t MOST_TEXT = 32'000;
  void setIntegerFlag(int player, int id, int value);  ///< -1 removes the flag
  void setTextFlag(int player, int id, const std::optional<std::string>& value);
  std::map<int, std::string> textFlags(int player);
  void setCounter(int player, int id, int value);
  void setFlag(int player, int id, bool on);

  /// The database, where features have their own tables.
  Database& database() { return database_; }

  /// When the free coins are available, in seconds since 1970. 0 when that has not been set.
  std::int64_t bonusTime(int player);
  void bonusTime(int player, std::int64_t time);

 private:
  std::int64_t number(int player, const std::string& column);
  /// Stores a row in a table whose key is the player and a number.
  void keep(const std::string& table, const Database::Row& row);
  std::vector<Database::Row> kept(const std::string& table, int player);
  std::map<int, int> keptNumbers(const std::string& table, int player);

  Database database_;
  std::string ownDevice_;  ///< the hash of its id; "" when this host is for everybody
};

}  // namespace host
