#pragma once

#include "varlo/base.h"
#include "varlo/zavi/rules/patterns.h"
#include "view/component.h"

namespace varlo::zavi {

class CardSlotZavi;
class ZaviParticle;

/// A coloured circle behind the squares of a pattern. It is visible in the gaps between them.
class ShadowPatternMovie : public Component {
 public:
  enum Mode {
    RED,    ///< the pattern is won: a coloured circle grows from the last marked square
    GREEN,  ///< one square of the pattern is not marked yet: a coloured circle shrinks towards this square
  };

  void setPattern(const Pattern& pattern, const CardSlotZavi& slot, Mode mode);
  void playMovie(Callback<> ended);

 protected:
  void draww() override;

 private:
  Ref<MorveskImage> circle_;
  Point target_;
  Mode mode_ = RED;
};

/// The mark that the power-up `HammerBonus` puts on a square: a feather, in spite of the power-up's name.
/// When the square's number is drawn, the feather floats down the column and disappears.
class HammerMovie : public Component {
 public:
  /// `place` is the picture's position, measured from the middle of the card's first square.
  explicit HammerMovie(Point place) : place_(place) {}

  void startMovie();
  /// Stops the animation where it is.
  void reset();
  void dispose() override;

 protected:
  void draww() override;

 private:
  void sway();

  Point place_;
  Ref<MorveskImage> icon_;
  Ref<ZaviParticle> trail_;
};

/// The explosion of a bomb: a ball of fire, and a flame towards each marked square. It removes itself at the
/// end.
class BombMovie : public Component {
 public:
  /// Shows an explosion in the middle of a card. `layer` is the card's layer for animations.
  static void createBombAnimation(Component& layer);
  void dispose() override;

 protected:
  void draww() override;

 private:
  void playClip(const char* frames, double delay, const Props& props);
  void clipEnded();

  int clips_ = 0;  ///< number of clips that are still playing
  Ref<ZaviParticle> smoke_;
};

}  // namespace varlo::zavi
