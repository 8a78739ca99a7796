#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo::zavi {

/// A square of a card: a number on a marker that shows its state. The origin is the middle.
class CardSlotZavi : public Component {
 public:
  enum State : unsigned {
    STATE_REGULAR = 1,
    STATE_MARKED = 2,
    STATE_MISSING = 4,        ///< a pattern needs only this number; the square pulses
    STATE_FULL = 8,           ///< part of a won pattern
    STATE_MARKED_EXTRA = 16,  ///< marked by an extra ball; the square blinks
    STATE_SPECIAL = 32,       ///< not marked yet, but a power-up has an effect on this square
    STATE_PUNCH = 64,         ///< marked by a power-up before the first ball
    STATE_BONUS = 128,        ///< just marked by a power-up; changes to STATE_MARKED by itself
    STATE_BOMB = 256,
  };
  static constexpr Point AREA{60, 40};
  static constexpr Point MARGIN{5, 5};

  /// `id` is the square's place on the card: 0 to 14, row by row.
  explicit CardSlotZavi(int id) : id(id) {}
  const int id;

  int number() const { return number_; }
  void number(int value);

  State state() const { return state_; }
  /// Sets the state. A square that a power-up has marked is not marked again. Throws for an unknown state.
  void state(State value);
  /// Shows for a moment that a power-up has marked this square. Then the square looks like other marked
  /// squares, and `turned` is called.
  void setBonusState(Callback<> turned);
  /// how many seconds a square that a power-up has marked looks different from other marked squares
  double markedBonusTime = 1.4;

  /// Marks the square in a paler colour. Used between rounds, to show the player which patterns win.
  void showAsExample();
  /// The colour of the ball that has this square's number.
  std::uint32_t getMissingColor() const;

  // With `HandpickBonus` the player picks a ball by tapping its number.
  bool pickable() const { return state_ & (STATE_REGULAR | STATE_MISSING | STATE_SPECIAL | STATE_BOMB); }
  void blinkRadovBall();
  void stopBlinkRadov();

  // The next functions animate a square that has become part of a won pattern.

  /// Lets the square's number jump. Used for the square that has completed the pattern.
  void startMovie();
  /// Lights up the square. Used for all squares of a won pattern except the one that has completed it.
  void fullSequenceMovie();
  void blinkFullMovie(int blinks);

  /// Removes the square's mark and animations. If `clean` is false, a mark that a power-up has set before the
  /// first ball stays.
  void reset(bool clean);
  bool isPunch() const { return state_ == STATE_PUNCH; }

  Ref<Component> container;  ///< all visible parts of the square, so that they can pulse together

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
  Ref<MorveskImage> overlay_;  ///< a second marker on top of the first, for flashing, blinking and fading
  Ref<MorveskTextField> shadow_;
  Ref<MorveskTextField> label_;
};

}  // namespace varlo::zavi
