#pragma once

#include <array>
#include <string>

#include "domain/money/stats_money.h"
#include "platform/core/one.h"
#include "platform/core/value.h"
#include "varlo/base.h"

namespace varlo::zavi {

/// The rule book of the race that `KartSquare` opens. Each checkpoint wins a share of the car's prize; all of
/// them are booked at the end, so a race that is cut off pays nothing.
///
/// What is called out of turn, or with a car that does not exist, throws and changes nothing.
class KartBonus : public Object {
 public:
  static inline One<KartBonus> ME;

  static constexpr int ALL_COIN_CAR = 1;  ///< red
  static constexpr int ALL_CASH_CAR = 2;  ///< green
  static constexpr int MIXED_CAR = 3;     ///< yellow
  static constexpr int CHECKPOINTS = 4;
  static constexpr int RACE_TIME_MILLIS = 30000;

  // The symbols of the reels, and the boost for so many tyres side by side.
  static constexpr int TYRE = 1;
  static constexpr int EX = 2;
  static constexpr int _3_TYRES_BOOST_MILLIS = 1000;
  static constexpr int _4_TYRES_BOOST_MILLIS = 2200;
  static constexpr int _5_TYRES_BOOST_MILLIS = 4000;

  using Partials = std::array<StatsMoney, CHECKPOINTS>;

  /// The whole prize of a car.
  static StatsMoney getMoney(int car);

  void initiate(int car);
  /// What each checkpoint of this race wins.
  Partials getMoneyPartials() const;
  /// Where the next reel stops.
  int retrieveSymbol() const;
  /// 1, 2, 3, 4, in that order.
  void setCheckpoint(int checkpoint);
  /// Books the prize and offers to share it; the icon is the first of what the share popup is handed.
  void end(Value shareIcon = {});
  /// Forgets a race that did not end, if there is one. Nothing is booked.
  void abandon() { car_ = checkpoint_ = 0; }

  int car() const { return car_; }  ///< 0 between races
  int checkpoint() const { return checkpoint_; }

 private:
  int car_ = 0;
  int checkpoint_ = 0;
  std::string debugtime_;  ///< when the race began
};

}  // namespace varlo::zavi
