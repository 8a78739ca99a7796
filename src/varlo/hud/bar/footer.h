#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class SinglesFooterComp;

/// What the footer shows. The numbers are bits, and the bonus goes first.
namespace SinglesFooterStates {
inline constexpr unsigned NONE = 0;
inline constexpr unsigned LEVEL_WITH_CROSS_RATE = 1;
inline constexpr unsigned BONUS_WITH_CROSS = 2;
}  // namespace SinglesFooterStates

/// The strip at the bottom of the one room's screen. It holds one piece at a time.
class SinglesFooter : public TouchableComponent {
 public:
  void setLevelState();
  void setBonusState();
  void reset();
  /// Null while it is empty.
  const Ref<SinglesFooterComp>& currentComp() const { return currentComp_; }

 private:
  Ref<SinglesFooterComp> currentComp_;
};

/// Chooses the footer's piece, feeds it, and does what its buttons ask for. The bar's services own it.
class SinglesFooterController : public Object {
 public:
  static inline Weak<SinglesFooterController> ME;
  SinglesFooterController();
  ~SinglesFooterController() override;

  /// Builds the empty footer, once.
  void initiate();
  const Ref<SinglesFooter>& comp() const { return comp_; }

  unsigned state() const { return state_; }
  /// Builds the piece anew, also the one that shows.
  void state(unsigned state);

  // Each throws while another piece shows.
  void updateLevelState(int level, double percent, bool hasBonusToCollect, int bonusPrize);
  void updateBonusState(bool hasBonusToCollect, int bonusPrize, int seconds);
  /// A burst of chips.
  void updateAnima();
  void enableMoreGames();

  /// Throws when the level is not reached.
  void levelBonusCollect();
  /// Asks whether the player likes the game before it asks for a rating; who has answered for good is led to the
  /// store's page.
  void rateClick();

 private:
  template <class Piece>
  Piece& current() const;
  void onLikes(bool yes);

  Ref<SinglesFooter> comp_;
  unsigned state_ = SinglesFooterStates::NONE;
};

}  // namespace varlo
