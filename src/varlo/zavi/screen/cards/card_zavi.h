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

/// One card on the screen. It replays what the rules have computed, ball by ball, and decides only how that
/// looks. The right arrow presses it too.
class CardZavi : public UberTouchableComponent {
 public:
  static constexpr Rectangle AREA{0, 14, 324, 135};  ///< below the header
  static constexpr Point ORIGIN{32, 42};             ///< the middle of the first square

  explicit CardZavi(int id) : id(id) {}
  const int id;
  std::array<Ref<CardSlotZavi>, SQUARES> slotList;  ///< row by row
  CardSlotZavi& slot(Square square) const { return *slotList[square.index()]; }

  // Before a round.
  /// Ascending: down the first column, then down the next.
  void setNumbers(std::span<const int> numbers);
  void setHeaderColor(int unitaryStake);
  /// The marks of the power-up, in the place of those before.
  void updateBonus(const Card& card);
  /// Nothing but that pattern, as an example.
  void setIntervalPattern(const Pattern& pattern);

  // A round.
  /// A ball has hit it. Without `showMissingBalls` its missing squares wait for `showHoldingMissingBalls`.
  /// A ball may land after one that was drawn later, so what is marked or won is never taken back.
  void setCardMatches(const CardMatches& matches, bool extra, bool showMissingBalls);
  void showHoldingMissingBalls();
  int hammerColumn = -1;  ///< while the marks of a hammer show

  // The ball that the player picks.
  void showRadovSlots();
  void stopRadovSlots();
  /// A tap has ended on a square that is not marked, with that number. The panel knows whether that is a pick.
  Event<int> SQUARE_TAPPED{"SQUARE_TAPPED"};

  /// Without marks and icons, and still. A punched square stays.
  void reset() { resetSlots(false); }
  /// As it was dealt.
  void clear();
  void dispose() override;

 protected:
  void draww() override;

 private:
  struct Missing {
    Square square;
    PatternList patterns;  ///< that it would complete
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
  // The layers, from the bottom. A square that moves lies above those that rest.
  Ref<Component> shadowAnimation_;
  Ref<Component> slotContainer_;
  Ref<Component> slotBlinkingContainer_;
  Ref<Component> slotMissingContainer_;
  Ref<Component> slotFullContainer_;
  Ref<Component> powerUpContainer_;
  Ref<Component> powerUpAnimation_;

  Ref<HammerMovie> hammer_;
  std::map<int, Ref<MorveskImage>> fishes_;   ///< by their squares
  std::vector<Ref<MorveskImage>> caught_;     ///< rising; their cash is still locked
  std::vector<Ref<ZaviParticle>> banknotes_;  ///< that fly from them

  std::vector<Missing> holding_;
  PatternList shadowed_;                         ///< each is shown as missing once a round
  std::deque<Ref<ShadowPatternMovie>> shadows_;  ///< of these; the first one plays
};

}  // namespace varlo::zavi
