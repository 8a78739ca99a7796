#pragma once

#include <map>
#include <string>
#include <vector>

#include "domain/money/stats_money.h"
#include "mob/base.h"
#include "platform/core/singleton.h"

namespace mob {

class MobPayment;

/// Stores how far each purchase has come. With it a purchase is booked exactly once, even if an answer
/// arrives twice or the program ends in between.
///
/// The request to the server and the booking are written to the disk before they happen, and the delivery
/// before the player's balance changes again. While the disk cannot be written, the purchase waits. All other
/// steps are written later: if one is lost, the next start asks the server again.
class PaymentLedger : public Object {
 public:
  static inline Singleton<PaymentLedger> ME;
  PaymentLedger();

  enum class State {  // the states are stored by number, so keep their order
    NEW,              ///< an unknown purchase
    ASKED,            ///< the server has been asked
    MISSED,           ///< the server has been asked about the purchase, but its answer may have been lost
    CONFIRMED,        ///< the server has confirmed the purchase, but the player has received nothing yet
    BOOKED,           ///< the player has received the purchase, but the server may not know yet
    /// the player received the purchase in an earlier run or session, and the server may not know that
    UNCLEAR,
    DELIVERED,  ///< the server knows that the player has received the purchase
  };
  State state(const MobPayment& payment) const;
  /// Whether the disk can be written at the moment.
  bool writable();

  /// Stores a new purchase on the disk, so that it is not lost when the program ends. Send the purchase to
  /// the server only after this has returned true.
  bool ask(const MobPayment& payment);
  void miss(const MobPayment& payment);
  void confirm(const MobPayment& payment);
  /// Stores on the disk that the player receives a purchase, so that he cannot receive it twice. Give him the
  /// purchase only after this has returned true.
  bool book(const MobPayment& payment, std::vector<StatsMoney> before, const StatsMoney& after);
  /// Call this when the server has refused the booking. It may have received it before, so it must be asked
  /// again.
  void doubt(const MobPayment& payment);
  void deliver(const MobPayment& payment);

  /// Returns the id of the friend for whom the player is buying this gift, or "" if there is none.
  std::string giftFriend(const std::string& productId) const;
  void giftFriend(const std::string& productId, const std::string& friendId);

 private:
  struct Entry {
    std::string proof;
    State state = State::NEW;
    int player = 0;  ///< the player for whom the purchase was booked
    std::vector<StatsMoney> before;
    StatsMoney after;
    int login = 0;  ///< how often he had logged in by then
  };
  Entry& entry(const MobPayment& payment);
  /// Notes a step, and writes it later.
  void set(const MobPayment& payment, State state);
  /// Changes the entry of a purchase. False, without a change, when the disk cannot be written.
  bool write(const MobPayment& payment, const Entry& changed);
  void compare();
  void load();
  bool save();
  std::string records() const;

  std::vector<Entry> entries_;                      ///< the known purchases, the oldest first
  std::map<std::string, std::string> giftFriends_;  ///< by product
  bool unsaved_ = false;                            ///< whether a step is to be written in the next turn
  bool readable_ = false;  ///< whether the file could be read; if not, it is not overwritten
};

}  // namespace mob
