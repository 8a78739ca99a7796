#pragma once

#include <array>
#include <vector>

#include "domain/money/stats_money.h"
#include "varlo/base.h"

namespace varlo {

class DealSpinRequest : public RequestDto {};

class DealSpinAvailable : public ReplyDto {
 public:
  bool available = false;
  void fields(Fields& f) override { f.boolean("available", available); }
};

/// The prizes of a spin that are no money: the server credits them. Never sent twice.
class DealSpinCollect : public RequestDto {
 public:
  std::vector<std::int32_t> list;
  void fields(Fields& f) override { f.int32s("list", list); }
};

/// One turn of the wheel.
class DealSpinSession : public Object {
 public:
  int stopPosition = 0;       ///< the sector under the main pointer
  std::vector<int> pointers;  ///< so many sectors clockwise from the main one, which is the first
  std::vector<int> prizes;    ///< the sector under each pointer

  /// Of all its prizes together.
  StatsMoney money() const;
};

/// The wheel that comes with the deal of the day.
class DealSpin {
 public:
  DealSpin() = delete;

  struct Sector {
    enum Kind { COINS, CASH, GLIMLETS, BONUS };  ///< BONUS: percent on the next purchase
    Kind kind;
    int amount;

    bool isMoney() const { return kind == COINS || kind == CASH; }
    StatsMoney money() const;
  };
  using enum Sector::Kind;
  /// Clockwise.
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

  /// Each of the first three VIP stars adds a pointer.
  static std::vector<int> pointers(int stars);
  static Ref<DealSpinSession> createSession(int stopPosition, int stars);
};

/// Knows whether the server grants a spin, and pays it.
class DealSpinController : public Object {
 public:
  static inline One<DealSpinController> ME;
  DealSpinController();

  void execute(const Ref<DealSpinAvailable>& reply);
  void request();
  /// Asks unless the answer is known; then the bar hears it again.
  void checkRequest();

  bool available() const { return reply_ && reply_->available && !session_; }
  /// Uses the spin up. Throws when none is available.
  const Ref<DealSpinSession>& createSession();
  /// Null unless a spin is open. Whoever opens one collects it, also when his screen goes.
  const Ref<DealSpinSession>& session() const { return session_; }
  /// Books the money of the open spin, locked, and reports its other prizes. Throws when none is open.
  void collect();

 private:
  Ref<DealSpinAvailable> reply_;
  Ref<DealSpinSession> session_;
};

class LastPurchasedDailyDeal : public ReplyDto {
 public:
  std::int32_t lastPurchasedItem = 0;
  void fields(Fields& f) override { f.int32("lastPurchasedItem", lastPurchasedItem); }
};

/// Knows whether the deal of the day has been bought.
class LastPurchasedDailyDealController : public Object {
 public:
  static inline One<LastPurchasedDailyDealController> ME;

  void execute(const Ref<LastPurchasedDailyDeal>& reply);
  bool purchased() const;
  bool available() const { return !purchased(); }
  /// It counts as bought until the server's next word.
  void block() { blocked_ = true; }

 private:
  Ref<LastPurchasedDailyDeal> reply_;
  bool blocked_ = false;
};

}  // namespace varlo
