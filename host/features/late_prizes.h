#pragma once

#include <string>

#include "host/desk.h"

namespace host {

/// Prizes that a player has won while away. They are offered with the welcome or the next ping, once a login,
/// until the app has booked them.
class LatePrizes {
 public:
  // Money actions that the app knows for late prizes.
  static constexpr int TOURNEY_PAYOUT = 5;
  static constexpr int PAYMENT_PROMO = 1010;
  static constexpr int LATE_PRIZE = 1011;
  static constexpr int GIFT = 1030;

  struct Prize {
    /// Identifies the prize, such as "tourney 17". A player gets each reason only once.
    std::string reason;
    /// A text, where "%key%" refers to a text of the app, or the result of a tournament or mission as JSON.
    std::string message;
    std::int64_t cash = 0;
    std::int64_t coins = 0;  ///< without cash and coins this is only a message, which is sent once
    int action = LATE_PRIZE;
  };

  explicit LatePrizes(Desk& desk);

  /// Adds a prize. False when the player has had it before.
  bool owe(int player, const Prize& prize);
  /// Adds prizes that have not been offered in this login. Only for replies on the login channel.
  void offer(int player, Reply& reply);

 private:
  void strike(int player, const PlayerChange::Booking& booking);

  Desk& desk_;
  Database& database_;
};

}  // namespace host
