#pragma once

#include <deque>
#include <optional>
#include <vector>

#include "domain/money/stats_money.h"
#include "qorbin/events/event.h"
#include "qorbin/time/timestamp.h"
#include "varlo/base.h"

namespace varlo {

/// A HUD with a page for the daily bonus.
class DailyBonusServices {
 public:
  virtual void updateDailyBonus() = 0;

 protected:
  ~DailyBonusServices() = default;
};

/// The ladders of the daily bonus: the money for each day.
class DailyBonusMoneys : public ReplyDto {
 public:
  using Ladder = std::vector<Ref<StatsMoney>>;
  static constexpr int UNVERIFIED = -1, VERIFIED = 0, VIP1 = 1, VIP2 = 2, VIP3 = 3;

  /// The money for each day (the ladder) for one kind of player, `UNVERIFIED` to `VIP3`. Throws for any other
  /// number. All VIP levels share a ladder, but lower levels get fewer days of it.
  Ladder resolveMoneys(int moneysIndex) const;

  void fields(Fields& f) override;

 private:
  Ladder vip_;
  Ladder verified_;
  Ladder unverified_;
};

/// The state of the daily bonus, which grows for 24 hours after the last one was collected. To collect what
/// has grown so far, send this message back to the server.
class DailyBonus3 : public RequestReplyDto, public HighPriority, public Resendable {
 public:
  /// The latest state from the server, or null.
  static inline Current<DailyBonus3> ME;

  /// whether the other fields are valid; false after a collection, until the server has sent the new state
  bool enabled = false;
  Ref<DailyBonusMoneys> dmoneys;
  std::int32_t day = 0;  ///< 1 for the first day
  /// how many minutes of the bonus's 24 hours were over when this message arrived
  std::int32_t elapsedMinutes = 0;
  std::int32_t percentCollected = 0;
  /// the unlocked part of the day's money in percent, for example 50 after 12 hours; 0 when it is already
  /// collected
  std::int32_t percentToCollect = 0;

  /// Returns the seconds until the day's whole bonus can be collected. Parts of it can be collected earlier.
  int secondsToGo() const;
  int minutesToGo() const { return secondsToGo() / 60; }
  bool readyToCollect() const { return secondsToGo() <= 0; }
  bool triggered() const { return percentToCollect > 0 && percentToCollect > percentCollected; }

  // The money of the current day. These functions throw when the server has sent no ladder (the money for
  // each day), or the ladder does not have that day.
  DailyBonusMoneys::Ladder myMoneys() const;
  StatsMoney getTodayMoney() const;
  /// The money that the player gets when the collected part of the day's money grows from one percentage to
  /// another, such as from 25 to 50. It is rounded so that all parts add up to the day's money.
  StatsMoney moneyBetween(int fromPercent, int toPercent) const;
  std::optional<StatsMoney> moneyToCollect() const;

  /// Whether the server has answered the request to collect this bonus.
  bool settled() const { return settled_; }
  void answered() override { settled_ = true; }
  void fields(Fields& f) override;
  std::string toString() override;

 private:
  std::int32_t moneysIndex_ = 0;
  Timestamp timestamp_;
  bool settled_ = false;
};

class DailyBonusRequest : public RequestDto, public Resendable, public WithoutContent {};
class DailyBonusCompleteConfirmation : public ReplyDto {};

/// Requests the state of the daily bonus and shows it.
class DailyBonusManager : public Object {
 public:
  static inline Singleton<DailyBonusManager> ME;

  /// Requests the state of the daily bonus. With `userCall` the answer opens its screen.
  void request(bool userCall = true);
  void execute(const Ref<DailyBonus3>& message);
  /// Opens the screen of the daily bonus, or updates it if it is open.
  void trigger();
  /// Collects the daily bonus. False when the request could not be sent now.
  bool collect();

 private:
  bool userOriginated_ = false;
};

/// Collects the daily bonus. Its money is booked when the server has confirmed the collection.
class DailyBonusController : public Object {
 public:
  static inline Singleton<DailyBonusController> ME;
  /// Called with the collected money. It is booked but locked: the counters do not show it until this
  /// function unlocks it.
  using Flight = Callback<const StatsMoney&>;
  DailyBonusController();

  /// Collects the current bonus. When the server has confirmed it, `collectStats` is called with the money.
  /// False when the request could not be sent now.
  bool notifyCollection(const StatsMoney& stats, Flight collectStats);
  /// Called when the server has confirmed a collection. That is always the oldest one that was still
  /// unconfirmed.
  void collect(const Ref<DailyBonusCompleteConfirmation>&);
  /// Forgets the requests for a daily bonus that the server has refused. Dispatches `REFUSED` if there were
  /// any.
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
