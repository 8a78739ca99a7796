#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class SinglesFooterComp;

/// The pieces that the footer can show. The numbers are bits. When the bits of level and free coins are both
/// set, the footer shows the free coins.
namespace SinglesFooterStates {
inline constexpr unsigned NONE = 0;
inline constexpr unsigned LEVEL_WITH_CROSS_RATE = 1;
inline constexpr unsigned BONUS_WITH_CROSS = 2;
}  // namespace SinglesFooterStates

/// The strip at the bottom of the screen in the program with one room. It shows the player's level or the
/// free coins.
class SinglesFooter : public TouchableComponent {
 public:
  void setLevelState();
  void setBonusState();
  void reset();
  /// Returns what the footer shows now: the player's level or the free coins. Null when the footer is empty.
  const Ref<SinglesFooterComp>& currentComp() const { return currentComp_; }

 private:
  Ref<SinglesFooterComp> currentComp_;
};

/// Controls the strip at the bottom of the screen, which shows the player's level or the free coins.
class SinglesFooterController : public Object {
 public:
  static inline Weak<SinglesFooterController> ME;
  SinglesFooterController();
  ~SinglesFooterController() override;

  /// Builds the empty footer. Called once.
  void initiate();
  const Ref<SinglesFooter>& comp() const { return comp_; }

  unsigned state() const { return state_; }
  /// Sets what the footer shows: the player's level, the free coins or nothing. The values for `state` are in
  /// `SinglesFooterStates`.
  void state(unsigned state);

  // These two functions update the level and the free coins in the footer. They throw when the footer does
  // not show them.
  void updateLevelState(int level, double percent, bool hasBonusToCollect, int bonusPrize);
  void updateBonusState(bool hasBonusToCollect, int bonusPrize, int seconds);
  /// A burst of chips.
  void updateAnima();
  void enableMoreGames();

  /// Collects the prize for the next level. Throws when the player has not reached that level.
  void levelBonusCollect();
  /// Asks whether the player likes the game, and then for a rating. A player who has answered before is led
  /// to the game's page in the app store.
  void rateClick();

 private:
  template <class Piece>
  Piece& current() const;
  void onLikes(bool yes);

  Ref<SinglesFooter> comp_;
  unsigned state_ = SinglesFooterStates::NONE;
};

}  // namespace varlo
