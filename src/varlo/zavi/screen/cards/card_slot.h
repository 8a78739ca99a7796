#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo::zavi {

/// One square of a card: a number on a marker that tells its state. It stands with its middle at its place.
class CardSlotZavi : public Component {
 public:
  enum State : unsigned {
    STATE_REGULAR = 1,
    STATE_MARKED = 2,
    STATE_MISSING = 4,        ///< the one ball that a pattern still needs; it pulses
    STATE_FULL = 8,           ///< in a pattern that is won
    STATE_MARKED_EXTRA = 16,  ///< by an extra ball; it blinks
    STATE_SPECIAL = 32,       ///< a power-up waits here
    STATE_PUNCH = 64,         ///< a hole, which stays through everything but a clean reset
    STATE_BONUS = 128,        ///< just marked by a power-up; turns into STATE_MARKED
    STATE_BOMB = 256,
  };
  static constexpr Point AREA{60, 40};
  static constexpr Point MARGIN{5, 5};

  /// Row by row, from 0 to 14.
  explicit CardSlotZavi(int id) : id(id) {}
  const int id;

  int number() const { return number_; }
  /// 0 keeps the one that shows.
  void number(int value);

  State state() const { return state_; }
  /// A square that a power-up has marked is not marked a second time. Throws for an unknown state.
  void state(State value);
  /// STATE_BONUS, and a call when it has turned into a mark.
  void setBonusState(Callback<> turned);
  double markedBonusTime = 1.4;  ///< seconds until then, without the fade

  /// Marked, but paler: for the patterns that the idle cards show.
  void showAsExample();
  /// The colour of the balls among which its number is.
  std::uint32_t getMissingColor() const;

  // The ball that the player picks.
  bool pickable() const { return state_ & (STATE_REGULAR | STATE_MISSING | STATE_SPECIAL | STATE_BOMB); }
  void blinkRadovBall();
  void stopBlinkRadov();

  // A won pattern. Each of these ends in STATE_FULL; a hole takes no part.
  /// The square that has completed it jumps.
  void startMovie();
  /// The others light up one after the other.
  void fullSequenceMovie();
  void blinkFullMovie(int blinks);

  /// Unmarked and still. Only a clean one closes a hole.
  void reset(bool clean);
  bool isPunch() const { return state_ == STATE_PUNCH; }

  Ref<Component> container;  ///< all that shows, and pulses

 protected:
  void draww() override;

 private:
  struct Look {
    State state;
    const char* marker;
    std::uint32_t numberColor;
  };
  static const Look& lookOf(State state);

  void showLook();
  void cover(const char* marker, double alpha = 1, std::uint32_t color = 0xFFFFFF);
  void blink(const char* marker);
  void pulse();
  void turnBonus();
  void endBonus();
  Step flash(double at, std::uint32_t markerColor, std::uint32_t numberColor);
  void playMovie(double seconds, std::vector<Step> steps);

  int number_ = 0;
  State state_ = STATE_REGULAR;
  State previous_ = STATE_REGULAR;
  Callback<> bonusTurned_;

  Ref<MorveskImage> marker_;
  Ref<MorveskImage> overlay_;  ///< on the marker: what flashes, blinks or fades
  Ref<MorveskTextField> shadow_;
  Ref<MorveskTextField> label_;
};

}  // namespace varlo::zavi
