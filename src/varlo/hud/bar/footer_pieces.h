#pragma once

#include "varlo/components/hud_particle.h"
#include "varlo/components/sinking_plate.h"
#include "view/animation/packed_movie.h"

namespace varlo {

class CountdownText;

/// The footer's button for collecting a prize. It is grey, or coloured and glowing.
class FooterCollectButton : public SinkingPlate {
 public:
  void update(bool on, int prize);
  /// Disables the button after a press, until the next `update`.
  void taken();

 protected:
  void draww() override;

 private:
  Ref<Component> off_;
  Ref<Component> on_;
  Ref<MorveskImage> coin_;
  Ref<MorveskTextField> offPrize_;
  Ref<MorveskTextField> onPrize_;
  Ref<SinglesHudParticle> glow_;
};

/// A piece of the footer, with its content at the left and a small offer at the right.
class SinglesFooterComp : public TouchableComponent {
 public:
  /// A burst of chips.
  void dispatchAnima() { chips_->start(1); }
  /// Shows a random offer at the right end of the footer.
  virtual void checkState();
  void dispose() override;

 protected:
  void showOffer(Ref<TouchableComponent> offer);

  Ref<FooterCollectButton> collect_;
  Ref<SinglesHudParticle> chips_;
  Ref<TouchableComponent> offer_;
};

/// Shows the player's level, the progress to the next one, and its prize.
class FooterLevel : public SinglesFooterComp {
 public:
  void update(int level, double percent, bool hasBonusToCollect, int bonusPrize);
  void enableMoreGames() { offer_->enable(); }
  /// Shows a random offer now, and a new one every two minutes.
  void checkState() override;

 protected:
  void draww() override;

 private:
  static constexpr double OFFER_STAYS = 120;  ///< seconds
  static constexpr int NEWCOMER_LOGINS = 5;

  void onCollect();

  Ref<MorveskTextField> level_;
  Ref<Quad> fill_;
};

/// Shows a closed chest with a countdown to the next free coins. When the time is over, the chest opens, and
/// the player can collect the coins.
class FooterBonus : public SinglesFooterComp {
 public:
  void update(bool hasBonusToCollect, int bonusPrize, int seconds = 0);
  /// "1:02'05"
  static std::string countdownText(std::int64_t seconds);

 protected:
  void draww() override;

 private:
  void onCollect();

  Ref<Component> waiting_;
  Ref<CountdownText> countdown_;
  Ref<MorveskTextField> prize_;
  Ref<MorveskMovieBytes> treasure_;
  Ref<SinglesHudParticle> sparkle_;
  int lastPrize_ = 0;
};

}  // namespace varlo
