#pragma once

#include <array>
#include <string>

#include "domain/money/stats_money.h"
#include "platform/core/singleton.h"
#include "platform/core/value.h"
#include "varlo/base.h"

namespace varlo::zavi {

/// The rules of the race that `KartSquare` opens. Each checkpoint wins a part of the car's prize. Everything
/// is booked when the race is over, so an interrupted race pays nothing.
///
/// Calls in the wrong order, or with an unknown car, throw without changing anything.
class KartBonus : public Object {
 public:
  static inline Singleton<KartBonus> ME;

  static constexpr int ALL_COIN_CAR = 1;  ///< the red car
  static constexpr int ALL_CASH_CAR = 2;  ///< the green car
  static constexpr int MIXED_CAR = 3;     ///< the yellow car
  static constexpr int CHECKPOINTS = 4;
  static constexpr int RACE_TIME_MILLIS = 30000;

  // In a kart race the player stops five reels, which show tyres (TYRE) and crosses (EX). Three or more tyres
  // in a row make the kart faster for some time.
  static constexpr int TYRE = 1;
  static constexpr int EX = 2;
  static constexpr int _3_TYRES_BOOST_MILLIS = 1000;
  static constexpr int _4_TYRES_BOOST_MILLIS = 2200;
  static constexpr int _5_TYRES_BOOST_MILLIS = 4000;

  using Partials = std::array<StatsMoney, CHECKPOINTS>;

  /// The whole prize of a car.
  static StatsMoney getMoney(int car);

  void initiate(int car);
  /// The prize of each checkpoint in this race.
  Partials getMoneyPartials() const;
  /// Returns a random symbol for a reel in the kart race: a tyre or a cross. Three tyres in a row make the
  /// player's kart faster.
  int retrieveSymbol() const;
  /// Call this when the kart reaches a checkpoint (1 to 4). Each checkpoint adds to the prize.
  void setCheckpoint(int checkpoint);
  /// Books the prize. Call this as soon as the race is over: a player who closes the program before the
  /// result is shown must not lose it. The counters do not show the prize until `end`.
  void book();
  /// Shows the prize on the counters, and offers to share it. The share popup shows `shareIcon`. Books the prize
  /// if that has not happened yet.
  void end(Value shareIcon = {});
  /// Ends an interrupted race without booking anything. Does nothing when there is none.
  void abandon();

  int car() const { return car_; }  ///< 0 between races
  int checkpoint() const { return checkpoint_; }

 private:
  int car_ = 0;
  int checkpoint_ = 0;
  bool isBooked_ = false;
  StatsMoney booked_;      ///< the part of the prize that the counters do not show yet
  std::string debugtime_;  ///< time when the race began
};

}  // namespace varlo::zavi
