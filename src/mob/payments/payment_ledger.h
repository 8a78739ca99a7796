#pragma once

#include <string>
#include <vector>

#include "domain/money/stats_money.h"
#include "mob/base.h"
#include "platform/core/one.h"

namespace mob {

class MobPayment;

/// Remembers how far each purchase has come, over the end of the program. With it a purchase is booked once:
/// not again because an answer comes twice, and not never because the program ended in between.
class PaymentLedger : public Object {
 public:
  static inline One<PaymentLedger> ME;
  PaymentLedger();

  enum class State {  // the disk keeps the numbers
    NEW,              ///< nothing is known
    ASKED,            ///< the server has been asked
    MISSED,           ///< the server has been asked, and what it said may have got lost
    CONFIRMED,        ///< the server has said yes, and the player has nothing yet
    BOOKED,           ///< the player has it, and the server may not know yet
    UNCLEAR,    ///< was booked when the program ended; the next word of the server tells whether it knew
    DELIVERED,  ///< the server knows that the player has it
  };
  State state(const MobPayment& payment) const;

  void ask(const MobPayment& payment);
  void miss(const MobPayment& payment);
  void confirm(const MobPayment& payment);
  /// The balance on both sides of the booking: the server's next record shows whether it has arrived.
  void book(const MobPayment& payment, const StatsMoney& before, const StatsMoney& after);
  void deliver(const MobPayment& payment);

 private:
  struct Entry {
    std::string proof;
    State state = State::NEW;
    StatsMoney before;
    StatsMoney after;
  };
  Entry& entry(const MobPayment& payment);
  void set(const MobPayment& payment, State state);
  void compare();
  void load();
  void save();

  std::vector<Entry> entries_;  ///< the oldest first
  bool readable_ = true;        ///< else nothing is written over what is there
};

}  // namespace mob
