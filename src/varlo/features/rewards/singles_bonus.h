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

/// Numbers of the integer flags that hold the player's progress.
namespace SinglesIFlagsInventory {
inline constexpr int LEVEL = 9001;
inline constexpr int XP = 9002;
}  // namespace SinglesIFlagsInventory

/// When the free coins may be collected.
class SinglesBonus : public ReplyDto {
 public:
  Timestamp timeToGo;

  bool available() const { return timeToGo.elapsed() > 0; }
  /// Nothing while the server has not told how much it is.
  static std::optional<StatsMoney> money();

  void fields(Fields& f) override;
};

class SinglesBonusRequest : public RequestDto {};
/// The coins come with a new record of the player. When that gets lost, it is asked for again.
class SinglesBonusCollect : public RequestDto, public Resendable, public ChangesMoney {};

/// How the room's bar shows bonus and level.
class SinglesServices {
 public:
  virtual ~SinglesServices() = default;
  /// The server has answered a collect; null when it only acknowledged it.
  virtual void notifyBonusCollect(const Ref<SinglesBonus>& bonus) = 0;
  virtual void updateBonus(const Ref<SinglesBonus>& bonus) = 0;
  virtual void updateLevel() = 0;
};

/// The free coins for a player who is short of them. The server grants them and pays them.
class SinglesBonusController : public Object {
 public:
  static inline One<SinglesBonusController> ME;
  SinglesBonusController();

  /// Asks the server when that makes sense; else shows what is known.
  void tryRequest();
  /// Throws while the one before is not answered.
  void collect();
  void execute(const Ref<SinglesBonus>& reply);

  /// The program has slept, and its timers with it.
  void notifyAppActivation() { watch(); }

  const Ref<SinglesBonus>& bonus() const { return bonus_; }
  bool hasBonus() const { return bonus_ != nullptr; }
  bool available() const { return bonus_ && bonus_->available() && !collecting_; }
  bool canRequestBonus() const;

  int threshold = 0;  ///< with fewer coins the player may ask; the room says how many

 private:
  void onAck(const Ref<Ack>& ack);
  void notice();
  /// Tells the bar when the bonus falls due, whatever it shows by then.
  void watch();

  Ref<SinglesBonus> bonus_;
  Ref<DelayedCall> due_;
  bool collecting_ = false;  ///< the bar waits for the answer to a collect
  Timestamp asked_;          ///< since the last word of the server
};

/// The player's level: spending earns points, enough of them a prize.
class SinglesLevelController : public Object {
 public:
  static inline One<SinglesLevelController> ME;

  int level() const;
  int xp() const;
  /// 0 while the server has not told what a level takes.
  int nextLevelXp() const;
  double xpFraction() const;
  bool canLevelUp() const;
  /// The prize; nothing while the server has not told it.
  std::optional<StatsMoney> money() const;

  void walkXp(int increment = 1);
  /// Throws without enough points.
  void levelUp();
};

}  // namespace varlo
