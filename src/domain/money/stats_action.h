#pragma once

#include <string>

#include "domain/base.h"

namespace domain {

/// The reason for a change of money. Actions are constants and are compared by address. The server knows them
/// by their number.
class StatsAction {
 public:
  /// Registers the action, so that `resolve` finds it by its number.
  explicit StatsAction(int id, bool persist = true, double xpMultiplier = 0);
  StatsAction(const StatsAction&) = delete;

  int id;
  double xpMultiplier;  ///< the experience for money that is spent with this action is multiplied by this

  /// Finds the reason for a change of money by its number. Returns null for 0, and a new `StatsAction` for an
  /// unknown number.
  static const StatsAction* resolve(int id);

  /// Whether the server is told this reason for a change of money. The program with one room tells it every
  /// reason.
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
