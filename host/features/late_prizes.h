#pragma once

#include <string>

#include "host/desk.h"

namespace host {

/// What the house owes a player from outside his session. It is offered with his welcome or his next ping, once a
/// login, until the app has booked it.
class LatePrizes {
 public:
  // The money actions that the app knows for it.
  static constexpr int TOURNEY_PAYOUT = 5;
  static constexpr int PAYMENT_PROMO = 1010;
  static constexpr int LATE_PRIZE = 1011;
  static constexpr int GIFT = 1030;

  struct Prize {
    /// What it is for, "tourney 17": a player is owed each thing once, however often it is said.
    std::string reason;
    /// A text in which "%key%" stands for a text of the app, or the JSON of a tournament's or a mission's result.
    std::string message;
    std::int64_t cash = 0;
    std::int64_t coins = 0;  ///< without either it is only a message, and is told once
    int action = LATE_PRIZE;
  };

  explicit LatePrizes(Desk& desk);

  /// False when he was owed that before.
  bool owe(int player, const Prize& prize);
  /// Adds what this login has not heard of, if there is any. Only to a reply on the login channel.
  void offer(int player, Reply& reply);

 private:
  void strike(int player, const PlayerChange::Booking& booking);

  Desk& desk_;
  Database& database_;
};

}  // namespace host
