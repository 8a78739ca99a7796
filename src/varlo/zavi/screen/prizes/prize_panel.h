#pragma once

#include <array>

#include "varlo/zavi/screen/prizes/celebration.h"

namespace varlo::zavi {

/// The celebration for a won box, which is a pattern of three by three squares. It takes 6.3 seconds.
class BoxPrize : public BandCelebration {
 public:
  static inline Weak<BoxPrize> ME;
  BoxPrize() { singleton(ME, this); }

  void animate();
  void dispose() override;

 protected:
  void draww() override;

 private:
  Ref<ZaviParticle> stars_;
};

/// The celebration for a double line. It takes 5.3 seconds, or ends with a tap.
class DoubleLinePrize : public BandCelebration {
 public:
  static inline Weak<DoubleLinePrize> ME;
  DoubleLinePrize() { singleton(ME, this); }

  /// `is2x` means that a power-up has doubled the prize.
  void animate(bool is2x);

  DisplayObject* hitTest(Point local) override;
  /// Lets the player end the celebration early, with a tap or a key.
  void enable() override;
  void disable() override;
  void dispose() override;

  /// Takes presses although the celebration covers the whole room.
  Weak<DisplayObject> uncovered;
  /// Dispatched when the player has ended the celebration early. The round then goes on at once.
  Event<> SKIPPED{"SKIPPED"};

 protected:
  void draww() override;

 private:
  std::vector<Step> ending(double at);
  void leave();
  void skip();
  void glow(std::uint32_t color);
  void onKey(KeyEvent& event);

  Ref<Component> marks_;
  /// the signs "x2" left and right of the title, for a doubled prize
  std::array<Ref<MorveskTextField>, 2> x2_;
  Ref<ZaviParticle> streaks_;
  Ref<ZaviParticle> stars_;
  bool keyHeld_ = false;
};

/// The celebration for a full card. It takes 10.6 seconds and ignores taps.
class BingoPrize : public Celebration {
 public:
  static inline Weak<BingoPrize> ME;
  BingoPrize() { singleton(ME, this); }

  /// Shows flying stars around the prize, and for VIP players also banknotes.
  void animate(bool vip);
  void dispose() override;

 protected:
  void draww() override;

 private:
  void addWord();
  void fillBadge();
  void addStars(bool vip);
  void burstStar(int index);
  void shake();
  void rest();

  Ref<Component> band_;
  Ref<Component> stars_;
  Ref<Component> cash_;
  Ref<Component> word_;
  std::vector<Ref<MorveskImage>> letters_;
  Ref<Component> badge_;
  Ref<ZaviParticle> lights_;
  Ref<ZaviParticle> shower_;
};

/// Contains the celebrations for a box, a double line and a full card. They are shown over the cards.
class PrizePanel : public Component {
 public:
  static inline Weak<PrizePanel> ME;
  PrizePanel() { singleton(ME, this); }

  void dispose() override;

  Ref<BingoPrize> bingo;
  Ref<DoubleLinePrize> doubleLine;
  Ref<BoxPrize> box;

 protected:
  void draww() override;
};

}  // namespace varlo::zavi
