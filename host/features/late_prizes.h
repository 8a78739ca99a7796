#pragma once

#include <string>
#include <vector>

#include "host/backend.h"

namespace host {

/// Prizes that a player has won while away. After each login they are offered to the app, until it has booked
/// them.
class LatePrizes {
 public:
  struct Prize {
    /// Why the player gets the prize, such as "tourney 17". The same reason never brings a player a second
    /// prize.
    std::string reason;
    /// Either a text for the player, or the result of a tournament or mission as JSON. In a text, "%key%"
    /// stands for the app's own text with that key.
    std::string message;
    std::int64_t cash = 0;
    std::int64_t coins = 0;  ///< a prize without cash and coins is only a message
    int action = shared::LATE_PRIZE;
    /// The friend who has paid for the prize, or 0. All that a friend has given while the player was away, or
    /// while an earlier gift of his was on offer, is offered as one prize.
    int giver = 0;
  };

  explicit LatePrizes(Backend& backend);

  /// Adds a prize. False when the player has had it before.
  bool owe(int player, const Prize& prize);
  /// Adds the player's late prizes to the answer, but each prize only once in a login. Use this only for
  /// requests to the login server, because the app accepts prizes only from there.
  void offer(int player, Reply& reply);

 private:
  void strike(int player, const std::vector<PlayerChange::Booking>& bookings);
  void forgetPaid(int player);

  Backend& backend_;
  Database& database_;
};

}  // namespace host
