#pragma once

#include <optional>

#include "domain/money/stats_money.h"
#include "engine/data/dto.h"
#include "engine/data/protocol.h"
#include "qorbin/time/timestamp.h"
#include "varlo/base.h"

namespace platform {
class DelayedCall;
}

namespace varlo {

/// Ids of the integer flags that hold the player's level and the points towards the next one.
namespace SinglesIFlagsInventory {
inline constexpr int LEVEL = 9001;
inline constexpr int XP = 9002;
}  // namespace SinglesIFlagsInventory

/// The server's offer of free coins, with the time from which the player can collect them.
class SinglesBonus : public ReplyDto {
 public:
  Timestamp timeToGo;

  bool available() const { return timeToGo.elapsed() > 0; }
  /// The amount of the free coins. No value while it is unknown.
  static std::optional<StatsMoney> money();

  void fields(Fields& f) override;
};

class SinglesBonusRequest : public RequestDto {};
/// Collects the free coins. They arrive when the server sends the player's data again. If the answer is lost,
/// the request is repeated.
class SinglesBonusCollect : public RequestDto, public Resendable, public ChangesMoney {};

/// Shows the player's level and the countdown to the next free coins.
class SinglesServices {
 public:
  virtual ~SinglesServices() = default;
  /// Called when the server has answered the request to collect the free coins. `bonus` is its next offer of
  /// free coins, or null.
  virtual void notifyBonusCollect(const Ref<SinglesBonus>& bonus) = 0;
  virtual void updateBonus(const Ref<SinglesBonus>& bonus) = 0;
  virtual void updateLevel() = 0;
};

/// Free coins for players who have too few. The server decides about them and pays them.
class SinglesBonusController : public Object {
 public:
  static inline Singleton<SinglesBonusController> ME;
  SinglesBonusController();

  /// Asks the server for an offer of free coins if the player has few coins. An offer that is over five
  /// minutes old is requested again.
  void tryRequest();
  /// Collects the free coins that the server has offered. Throws while an earlier request is unanswered.
  void collect();
  void execute(const Ref<SinglesBonus>& reply);

  /// Corrects the timer for the next free coins. Call this when the player returns to the program, because
  /// timers stand still while he is away.
  void notifyAppActivation() { watch(); }

  const Ref<SinglesBonus>& bonus() const { return bonus_; }
  bool hasBonus() const { return bonus_ != nullptr; }
  bool available() const { return bonus_ && bonus_->available() && !collecting_; }
  bool canRequestBonus() const;

  int threshold = 0;  ///< the player gets free coins only with fewer coins than this; set by the room

 private:
  void onAck(const Ref<Ack>& ack);
  void notice();
  /// Updates the room's bar at the moment when the free coins become available.
  void watch();

  Ref<SinglesBonus> bonus_;
  Ref<DelayedCall> due_;
  bool collecting_ = false;  ///< true from the request to collect the coins until the server's answer
  Timestamp asked_;          ///< when the server last answered about free coins
};

/// The player's level. Spending money earns points, and each new level has a prize.
class SinglesLevelController : public Object {
 public:
  static inline Singleton<SinglesLevelController> ME;

  int level() const;
  int xp() const;
  /// How many points the next level needs, including those that the player has. 0 while unknown.
  int nextLevelXp() const;
  double xpFraction() const;
  bool canLevelUp() const;
  /// The prize for the next level. No value while it is unknown.
  std::optional<StatsMoney> money() const;

  void walkXp(int increment = 1);
  /// Raises the level. Throws when there are not enough points.
  void levelUp();
};

}  // namespace varlo
