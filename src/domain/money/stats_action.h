#pragma once

#include <string>

#include "domain/base.h"

namespace domain {

/// The reason for a change of money. Actions are constants and are compared by address. The server knows them
/// by their number.
class StatsAction {
 public:
  /// Adds the action to the table of all actions.
  explicit StatsAction(int id, bool persist = true, double xpMultiplier = 0);
  StatsAction(const StatsAction&) = delete;

  int id;
  double xpMultiplier;  ///< the experience that the player gets for spent money is multiplied by this

  /// The action with that number, or null for 0. An unknown number is reported once and gets an action of its
  /// own.
  static const StatsAction* resolve(int id);

  /// Whether the action is sent to the server. In the program with one room it always is.
  bool persistent() const;
  /// The action's number in messages; 0 for an action that is not sent.
  int persistenceId() const { return persistent() ? id : 0; }
  std::string toString() const { return "SA[" + std::to_string(id) + "]"; }

  static const StatsAction LOGIN_STARTUP, LOGIN_BONUS, PAGE_LIKE, ADMIN_GIFT, ROLLBACK, PURCHASE, REFUND,
      CREDIT, REACT, VIP, MOBILE_REACT, PAYMENT_PROMO, LATE_PRIZE, OPTIN, CROSS_PROMO, FB_NOT_COLLECT, RESCUE,
      INVITE, BOUNTY, GIFT, MASS_EMAIL_COLLECT, FB_FIRST_LOGIN, PUSH_FIRST_ACCEPT, SINGLES_BONUS,
      SINGLES_LEVELUP, SORVANE_ADJUSTMENT, LUCKY_SPIN;

 private:
  bool persist_;
};

}  // namespace domain
