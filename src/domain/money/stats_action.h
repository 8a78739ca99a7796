#pragma once

#include <string>

#include "domain/base.h"

namespace domain {

/// Why money moves. Actions are constants, compared by address, and known to the server by their number.
class StatsAction {
 public:
  /// Joins the table of all actions.
  explicit StatsAction(int id, bool persist = true, double xpMultiplier = 0);
  StatsAction(const StatsAction&) = delete;

  int id;
  double xpMultiplier;  ///< experience that spending under it gives

  /// The action of a number; null for 0. An unknown one is reported once and then known.
  static const StatsAction* resolve(int id);

  /// Whether the server is told. In the one-room program it always is.
  bool persistent() const;
  /// What goes on the wire.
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
