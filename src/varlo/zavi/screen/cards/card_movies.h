#pragma once

#include "varlo/base.h"
#include "varlo/zavi/rules/patterns.h"
#include "view/component.h"

namespace varlo::zavi {

class CardSlotZavi;
class ZaviParticle;

/// A circle of colour behind the squares of a pattern, which shines through the gaps between them.
class ShadowPatternMovie : public Component {
 public:
  enum Mode {
    RED,    ///< it is won: the circle grows from the square that did it
    GREEN,  ///< one square is missing: the circle closes in on it
  };

  /// Single lines have no shadow.
  void setPattern(const Pattern& pattern, const CardSlotZavi& slot, Mode mode);
  void playMovie(Callback<> ended);

 protected:
  void draww() override;

 private:
  Ref<MorveskImage> circle_;
  Point target_;
  Mode mode_ = RED;
};

/// The feather of the hammer: it hangs on a square until that is hit, and then sways down its column, over the
/// card below too. After that it is gone.
class HammerMovie : public Component {
 public:
  /// Where it hangs, in a layer that has the middle of the first square as its origin.
  explicit HammerMovie(Point place) : place_(place) {}

  void startMovie();
  /// Stops it where it is.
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

/// One blast of the bomb: a ball of fire, and a jet towards each square that it marks. It takes itself away.
class BombMovie : public Component {
 public:
  /// In the middle of the card that the layer lies on.
  static void createBombAnimation(Component& layer);
  void dispose() override;

 protected:
  void draww() override;

 private:
  void playClip(const char* frames, double delay, const Props& props);
  void clipEnded();

  int clips_ = 0;  ///< that have not ended
  Ref<ZaviParticle> smoke_;
};

}  // namespace varlo::zavi
