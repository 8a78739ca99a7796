#pragma once

#include <string>

#include "host/desk.h"

namespace host {

/// Prizes that a player has won while away. They are offered with the welcome or the next ping, once a login,
/// until the app has booked them.
class LatePrizes {
 public:
  struct Prize {
    /// Why the player gets the prize, such as "tourney 17". The same reason never brings a player a second
    /// prize.
    std::string reason;
    /// A text, where "%key%" refers to a text of the app, or the result of a tournament or mission as JSON.
    std::string message;
    std::int64_t cash = 0;
    std::int64_t coins = 0;  ///< without cash and coins this is only a message, which is sent once
    int action = shared::LATE_PRIZE;
  };

  explicit LatePrizes(Desk& desk);

  /// Adds a prize. False when the player has had it before.
  bool owe(int player, const Prize& prize);
  /// Adds prizes that have not been offered in this login. Only for replies on the login channel, because the
  /// app handles this message only there.
  void offer(int player, Reply& reply);

 private:
  void strike(int player, const PlayerChange::Booking& booking);

  Desk& desk_;
  Database& database_;
};

}  // namespace host
