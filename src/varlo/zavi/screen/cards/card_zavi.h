#pragma once

#include <array>
#include <deque>
#include <map>
#include <optional>
#include <span>

#include "varlo/base.h"
#include "varlo/zavi/rules/card.h"
#include "view/touchable_component.h"

namespace varlo::zavi {

class CardSlotZavi;
class HammerMovie;
class ShadowPatternMovie;
class ZaviParticle;

/// A card on the screen. It shows the states that the rules have computed, ball by ball. The right arrow key
/// counts as a press on the card, which asks for new cards between rounds.
class CardZavi : public UberTouchableComponent {
 public:
  static constexpr Rectangle AREA{0, 14, 324, 135};  ///< area below the header
  static constexpr Point ORIGIN{32, 42};             ///< where the middle of a card's first square is

  explicit CardZavi(int id) : id(id) {}
  const int id;
  std::array<Ref<CardSlotZavi>, SQUARES> slotList;  ///< row by row
  CardSlotZavi& slot(Square square) const { return *slotList[square.index()]; }

  // Used before a round.

  /// Shows these numbers on the card. They are listed column by column.
  void setNumbers(std::span<const int> numbers);
  void setHeaderColor(int unitaryStake);
  /// Removes the old marks of power-ups, and shows those of `card`.
  void updateBonus(const Card& card);
  /// Marks the squares of `pattern` and no others, as an example for the player.
  void setIntervalPattern(const Pattern& pattern);

  // Used during a round.

  /// Shows the card's marks and won patterns after a ball. If `showMissingBalls` is true, also highlights the
  /// squares that would complete a pattern. Never removes marks, because a later ball may have landed first.
  void setCardMatches(const CardMatches& matches, bool extra, bool showMissingBalls);
  void showHoldingMissingBalls();
  /// the column that is highlighted because the power-up `HammerBonus` has marked it; -1 when there is none
  int hammerColumn = -1;

  // With `HandpickBonus` the player picks a ball by tapping its number.
  void showRadovSlots();
  void stopRadovSlots();
  /// Dispatched after a tap on an unmarked square, with its number. With the power-up `HandpickBonus`, the
  /// player picks a ball in this way.
  Event<int> SQUARE_TAPPED{"SQUARE_TAPPED"};

  /// Removes marks, icons and animations. Squares that a power-up has punched out stay so.
  void reset() { resetSlots(false); }
  /// Removes all marks, icons and animations from the card. Only the numbers stay.
  void clear();
  void dispose() override;

 protected:
  void draww() override;

 private:
  struct Missing {
    Square square;
    PatternList patterns;  ///< patterns that the square would complete
  };

  void setCashPositions(Squares squares);
  void setHammerPosition(Square square);
  void setBombBonus();
  void removePowerUpIcon();
  void collectFish(Square square);
  void payFish(const Ref<MorveskImage>& fish);

  void showMatch(const CardMatches& matches, Square square, bool extra);
  void markHammerColumn();
  void showPrize(const Pattern& pattern, std::optional<Square> hit);
  void playRedShadow(const Pattern& pattern, Square square);
  void hold(const Missing& missing);
  void setMissing(const Missing& missing);
  void playNextShadow();
  void removeShadows();
  void move(Square square, Component& layer);

  void onRelease(Object*, const Touch* touch);
  void resetSlots(bool clean);

  Ref<MorveskImage> header_;
  // The card's layers, from bottom to top. Squares with an animation are above the others.
  Ref<Component> shadowAnimation_;
  Ref<Component> slotContainer_;
  Ref<Component> slotBlinkingContainer_;
  Ref<Component> slotMissingContainer_;
  Ref<Component> slotFullContainer_;
  Ref<Component> powerUpContainer_;
  Ref<Component> powerUpAnimation_;

  Ref<HammerMovie> hammer_;
  std::map<int, Ref<MorveskImage>> fishes_;  ///< by square
  /// caught fish that are still rising; their cash stays locked until they disappear
  std::vector<Ref<MorveskImage>> caught_;
  std::vector<Ref<ZaviParticle>> banknotes_;  ///< banknotes that fly up when the player wins cash on a square

  std::vector<Missing> holding_;
  /// patterns for which an animation has shown that only one square is missing; it plays once for each
  PatternList shadowed_;
  /// animations for patterns that need only one more number, in the order in which they play
  std::deque<Ref<ShadowPatternMovie>> shadows_;
};

}  // namespace varlo::zavi
