#pragma once

#include <vector>

#include "domain/money/stats_money.h"
#include "varlo/base.h"

namespace varlo {

/// What the player asks of the next round of a video bingo: a stake from the room's ladder. It lasts from
/// round to round.
class VBNewRound : public Object {
 public:
  /// The stakes that a card may have, in ascending order. None is chosen yet.
  explicit VBNewRound(std::vector<int> unitaryStakes);

  /// The price of one round; negative.
  virtual StatsMoney getMoney() const = 0;
  /// The same at the lowest stake.
  StatsMoney getMinimalMoney() const;
  /// Deals new cards.
  virtual void shuffle() = 0;

  int unitaryStake() const;
  int stakeIndex() const { return index_; }
  int maxStake() const { return unitaryStakes_.back(); }
  bool minimalStake() const { return index_ == 0; }

  // Changes of the stake. They throw once the request is frozen.
  /// Throws for a stake that is not on the ladder.
  void unitaryStake(int stake);
  void resetStake();
  /// One step up; from the highest to the lowest.
  virtual void walkStake();
  /// One step down; from the lowest to the highest.
  void moonwalkStake();
  void freeze() { frozen_ = true; }

  bool freeSpin = false;  ///< the coming or running round is a gift
  bool vipSpin = false;   ///< and one of those that VIP players get

 protected:
  /// The stake is another one than before.
  virtual void stakeChanged() {}

 private:
  void moveTo(int index);
  int steps() const { return static_cast<int>(unitaryStakes_.size()); }

  std::vector<int> unitaryStakes_;
  int index_ = -1;
  bool frozen_ = false;
};

/// A computed round of a video bingo.
class VBRound : public Object {
 public:
  virtual StatsMoney payoutMoney() const = 0;
};

}  // namespace varlo
