#pragma once

#include <vector>

#include "domain/money/stats_money.h"
#include "varlo/base.h"

namespace varlo {

/// The player's choice for the next round of a video bingo, mainly the stake. It is kept for all rounds.
class VBNewRound : public Object {
 public:
  /// `unitaryStakes` are the possible stakes for a card, in ascending order. At first none is chosen.
  explicit VBNewRound(std::vector<int> unitaryStakes);

  /// The price of a round, as a negative amount.
  virtual StatsMoney getMoney() const = 0;
  /// The price of a round at the lowest stake, as a negative amount.
  StatsMoney getMinimalMoney() const;
  /// Deals new cards.
  virtual void shuffle() = 0;

  int unitaryStake() const;
  int stakeIndex() const { return index_; }
  int maxStake() const { return unitaryStakes_.back(); }
  bool minimalStake() const { return index_ == 0; }

  // The functions from here to `freeze` change the stake. Once `freeze` was called, they throw.

  /// Chooses a stake. Throws when the room does not have it.
  void unitaryStake(int stake);
  void resetStake();
  /// Changes to the next higher stake. After the highest comes the lowest.
  virtual void walkStake();
  /// Changes to the next lower stake. After the lowest comes the highest.
  void moonwalkStake();
  void freeze() { frozen_ = true; }

  bool freeSpin = false;  ///< the next or current round is free
  bool vipSpin = false;   ///< the free round is one for VIP players

 protected:
  /// Called when the stake has changed.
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
