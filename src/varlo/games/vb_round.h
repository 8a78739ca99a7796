#pragma once

#include <vector>

#include "domain/money/stats_money.h"
#include "varlo/base.h"

namespace varlo {

/// The player's settings for the rounds of a video bingo, mainly the stake.
class VBNewRound : public Object {
 public:
  /// `unitaryStakes` are the stakes for one card that the room offers, in ascending order. Choose one first:
  /// until then `unitaryStake()` throws.
  explicit VBNewRound(std::vector<int> unitaryStakes);

  /// How the price of a round changes the player's money: a negative amount.
  virtual StatsMoney getMoney() const = 0;
  /// Returns the price of a round at the lowest stake. It is negative, because the player pays it.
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

  bool freeSpin = false;  ///< the player does not pay for the round
  /// the free round is one of the player's VIP rounds, which are counted apart from other free rounds
  bool vipSpin = false;

 protected:
  /// Lets a room update the prizes on its cards when the stake has changed.
  virtual void stakeChanged() {}

 private:
  void moveTo(int index);
  int steps() const { return static_cast<int>(unitaryStakes_.size()); }

  std::vector<int> unitaryStakes_;
  int index_ = -1;
  bool frozen_ = false;
};

/// A round of a video bingo.
class VBRound : public Object {
 public:
  virtual StatsMoney payoutMoney() const = 0;
};

}  // namespace varlo
