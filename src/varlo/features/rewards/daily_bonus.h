#pragma once

#include <deque>
#include <optional>
#include <vector>

#include "domain/money/stats_money.h"
#include "qorbin/events/event.h"
#include "qorbin/time/timestamp.h"
#include "varlo/base.h"

namespace varlo {

/// The ladders of the daily bonus: what each day pays, the first day first.
class DailyBonusMoneys : public ReplyDto {
 public:
  using Ladder = std::vector<Ref<StatsMoney>>;
  static constexpr int UNVERIFIED = -1, VERIFIED = 0, VIP1 = 1, VIP2 = 2, VIP3 = 3;

  /// The VIP ladders are one: each level climbs a day further. Throws for an index that is none of the above.
  Ladder resolveMoneys(int moneysIndex) const;

  void fields(Fields& f) override;

 private:
  Ladder vip_;
  Ladder verified_;
  Ladder unverified_;
};

/// Where the player stands in the day's cycle of 24 hours. The server says what is due: a quarter of the day's
/// money after 6 hours, half after 12, all after 24. Sent back, it collects that.
class DailyBonus3 : public RequestReplyDto, public HighPriority, public Resendable {
 public:
  /// The last that the server sent; null before the first.
  static inline Current<DailyBonus3> ME;

  bool enabled = false;  ///< without it nothing else is known; a collection clears it
  Ref<DailyBonusMoneys> dmoneys;
  std::int32_t day = 0;             ///< counted from 1
  std::int32_t elapsedMinutes = 0;  ///< of the cycle, when it arrived
  std::int32_t percentCollected = 0;
  std::int32_t percentToCollect = 0;  ///< 0 while nothing is due

  /// Until the end of the cycle, cut toward zero.
  int secondsToGo() const;
  int minutesToGo() const { return secondsToGo() / 60; }
  bool readyToCollect() const { return secondsToGo() <= 0; }
  bool triggered() const { return percentToCollect > 0 && percentToCollect > percentCollected; }

  // These throw without a ladder, or for a day that is not on it.
  DailyBonusMoneys::Ladder myMoneys() const;
  StatsMoney getTodayMoney() const;
  /// What the way from one percentage to the other adds. The parts of a day add up to its money.
  StatsMoney moneyBetween(int fromPercent, int toPercent) const;
  std::optional<StatsMoney> moneyToCollect() const;

  /// The server has answered this collection.
  bool settled() const { return settled_; }
  void answered() override { settled_ = true; }
  void fields(Fields& f) override;
  std::string toString() override;

 private:
  std::int32_t moneysIndex_ = 0;
  Timestamp timestamp_;
  bool settled_ = false;
};

class DailyBonusRequest : public RequestDto, public Resendable {};
class DailyBonusCompleteConfirmation : public ReplyDto {};

/// Asks for the state of the daily bonus, and shows it to a player who has asked.
class DailyBonusManager : public Object {
 public:
  static inline One<DailyBonusManager> ME;

  /// For the player, the answer opens the screen.
  void request(bool userCall = true);
  void execute(const Ref<DailyBonus3>& message);
  /// Opens the screen, or refreshes it.
  void trigger();
  /// Whether it went out now.
  bool collect();

 private:
  bool userOriginated_ = false;
};

/// Books each collection once, when the server has confirmed it.
class DailyBonusController : public Object {
 public:
  static inline One<DailyBonusController> ME;
  /// Gets the money, booked and locked, and sees to it that it is unlocked.
  using Flight = Callback<const StatsMoney&>;
  DailyBonusController();

  /// Collects what the current state has due; answers whether the request went out now. When `collectStats` has
  /// fallen silent by the time of the confirmation, the counters show the money at once.
  bool notifyCollection(const StatsMoney& stats, Flight collectStats);
  /// The server confirms the oldest collection that waits.
  void collect(const Ref<DailyBonusCompleteConfirmation>&);
  /// A new state has come: who was answered without a confirmation gets none.
  void dropRefused();

  Event<> REFUSED{"DAILY_BONUS_REFUSED"};

 private:
  struct Collection {
    Ref<DailyBonus3> request;
    StatsMoney money;
    Flight flight;
  };
  void pingHandler(int pings);

  std::deque<Collection> waiting_;
};

}  // namespace varlo
