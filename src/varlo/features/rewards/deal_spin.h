#pragma once

#include <array>
#include <vector>

#include "domain/money/stats_money.h"
#include "varlo/base.h"

namespace varlo {

class LastPurchasedDailyDeal;

class DealSpinRequest : public RequestDto {};

class DealSpinAvailable : public ReplyDto {
 public:
  bool available = false;
  void fields(Fields& f) override { f.boolean("available", available); }
};

/// Reports prizes that are no money, which the server then credits. It may arrive twice, because the server credits
/// them only once for each spin.
class DealSpinCollect : public RequestDto, public Resendable {
 public:
  std::vector<std::int32_t> list;
  void fields(Fields& f) override { f.int32s("list", list); }
};

/// A spin of the wheel.
class DealSpinSession : public Object {
 public:
  int stopPosition = 0;  ///< the wheel's sector that stops at the main pointer
  /// position of each pointer of the wheel, in sectors clockwise from the first pointer
  std::vector<int> pointers;
  std::vector<int> prizes;  ///< sector at each pointer

  /// The money of all prizes together.
  StatsMoney money() const;
};

/// The wheel of prizes that a player may spin after buying the deal of the day.
class DealSpin {
 public:
  DealSpin() = delete;

  struct Sector {
    enum Kind { COINS, CASH, GLIMLETS, BONUS };  ///< a BONUS adds `amount` percent to the next purchase
    Kind kind;
    int amount;

    bool isMoney() const { return kind == COINS || kind == CASH; }
    StatsMoney money() const;
  };
  using enum Sector::Kind;
  /// The sectors, clockwise.
  static constexpr std::array<Sector, 16> VALUES{{{BONUS, 10},
                                                  {COINS, 50},
                                                  {CASH, 3},
                                                  {GLIMLETS, 3},
                                                  {COINS, 300},
                                                  {BONUS, 25},
                                                  {GLIMLETS, 2},
                                                  {CASH, 10},
                                                  {GLIMLETS, 5},
                                                  {COINS, 80},
                                                  {CASH, 5},
                                                  {COINS, 50},
                                                  {CASH, 3},
                                                  {GLIMLETS, 1},
                                                  {COINS, 100},
                                                  {CASH, 4}}};

  /// The wheel's pointers for a player with this VIP level. Each pointer wins a prize. Players without a
  /// level have one pointer, and each of the first three levels adds another.
  static std::vector<int> pointers(int stars);
  static Ref<DealSpinSession> createSession(int stopPosition, int stars);
};

/// The HUD's functions for the deal of the day. A player who buys this deal may also spin a wheel for prizes.
class DealServices {
 public:
  /// Opens the wheel of prizes if the player has a spin left and is in the store.
  virtual void notifyPendingSpinAvailable(bool available) = 0;
  /// Called when the server has told which deal the player has bought last.
  virtual void notifyLastPurchasedDailyDeal(const Ref<LastPurchasedDailyDeal>& deal) = 0;

 protected:
  ~DealServices() = default;
};

/// Lets a player who has bought the deal of the day spin a wheel, and pays the prizes.
class DealSpinController : public Object {
 public:
  static inline Singleton<DealSpinController> ME;
  DealSpinController();

  void execute(const Ref<DealSpinAvailable>& reply);
  void request();
  /// Tells the HUD whether the player can spin the wheel for prizes. Asks the server first if this is not
  /// known yet.
  void checkRequest();

  bool available() const { return reply_ && reply_->available && !session_; }
  /// Starts the spin. Throws when none is available. Only `collect` gives the player the prizes.
  const Ref<DealSpinSession>& createSession();
  /// The current spin, or null.
  const Ref<DealSpinSession>& session() const { return session_; }
  /// Books the spin's money, which stays locked until the counters may show it, and reports the other prizes
  /// to the server. Throws when there is no current spin.
  void collect();

 private:
  Ref<DealSpinAvailable> reply_;
  Ref<DealSpinSession> session_;
  Weak<DealSpinCollect> report_;  ///< the last spin's prizes, until they have arrived
  int collected_ = 0;             ///< answers to requests before this one may offer the last spin again
};

class LastPurchasedDailyDeal : public ReplyDto {
 public:
  std::int32_t lastPurchasedItem = 0;
  void fields(Fields& f) override { f.int32("lastPurchasedItem", lastPurchasedItem); }
};

/// Knows whether the deal of the day has been bought.
class LastPurchasedDailyDealController : public Object {
 public:
  static inline Singleton<LastPurchasedDailyDealController> ME;

  void execute(const Ref<LastPurchasedDailyDeal>& reply);
  bool purchased() const;
  bool available() const { return !purchased(); }
  /// Call this when the player has bought the deal of the day. `purchased` is then true until the server
  /// reports which deal the player has bought last. After that, the report decides.
  void block() { blocked_ = true; }

 private:
  Ref<LastPurchasedDailyDeal> reply_;
  bool blocked_ = false;
};

}  // namespace varlo
