#pragma once

#include <map>
#include <string>
#include <vector>

#include "domain/money/stats_money.h"
#include "mob/base.h"
#include "platform/core/one.h"

namespace mob {

class MobPayment;

/// Remembers how far each purchase has come, over the end of the program. With it a purchase is booked once:
/// not again because an answer comes twice, and not never because the program ended in between.
///
/// Two steps are written down before they are taken, the question to the server and the booking. While the disk
/// refuses them, the purchase waits.
class PaymentLedger : public Object {
 public:
  static inline One<PaymentLedger> ME;
  PaymentLedger();

  enum class State {  // the disk keeps the numbers
    NEW,              ///< nothing is known
    ASKED,            ///< the server has been asked
    MISSED,           ///< the server has been asked, and what it said may have got lost
    CONFIRMED,        ///< the server has said yes, and the player has nothing yet
    BOOKED,           ///< the player gets it, and the server may not know yet
    UNCLEAR,          ///< it was booked when the program ended; the next balance tells whether that arrived
    DELIVERED,        ///< the server knows that the player has it
  };
  State state(const MobPayment& payment) const;
  /// Whether the disk takes notes just now.
  bool writable();

  /// False when the disk does not take it: then the server must not be asked.
  bool ask(const MobPayment& payment);
  void miss(const MobPayment& payment);
  void confirm(const MobPayment& payment);
  /// False when the disk does not take it: then nothing must be booked. From the balances that the server may
  /// have before, and the one that it has afterwards, the next start sees whether the booking has arrived.
  bool book(const MobPayment& payment, std::vector<StatsMoney> before, const StatsMoney& after);
  void deliver(const MobPayment& payment);

  /// For whom a gift is being bought; empty for nobody. The store owns one item of a product at most, so that
  /// names the purchase before it has a proof.
  std::string giftFriend(const std::string& productId) const;
  void giftFriend(const std::string& productId, const std::string& friendId);

 private:
  struct Entry {
    std::string proof;
    State state = State::NEW;
    int player = 0;  ///< who has it booked
    std::vector<StatsMoney> before;
    StatsMoney after;
  };
  Entry& entry(const MobPayment& payment);
  void set(const MobPayment& payment, State state);
  /// Changes an entry if the disk takes it.
  bool write(const MobPayment& payment, const Entry& changed);
  void compare();
  void load();
  bool save();

  std::vector<Entry> entries_;                      ///< the oldest first
  std::map<std::string, std::string> giftFriends_;  ///< by product
  bool readable_ = false;                           ///< else nothing is written over what is there
};

}  // namespace mob
