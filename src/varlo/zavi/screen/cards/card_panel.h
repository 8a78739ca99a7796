#pragma once

#include <array>

#include "varlo/zavi/screen/cards/card_zavi.h"

namespace varlo::zavi {

/// What one card has won, written over it in a burst of coins.
class CardPayout : public Component {
 public:
  void showPayout(int coins);
  void reset();
  void dispose() override;

 protected:
  void draww() override;

 private:
  Ref<MorveskTextField> label_;
  Ref<ZaviParticle> coins_;
};

/// The four cards: 0 and 1 on the left, 2 and 3 on the right, with room for the tube of extra balls between.
class CardPanelZavi : public Component {
 public:
  static inline Weak<CardPanelZavi> ME;
  CardPanelZavi() { singleton(ME, this); }

  std::array<Ref<CardZavi>, ZaviStatics::CARDS> cardList;
  CardZavi& getCard(int index) const { return *cardList.at(index); }
  CardPayout& getCardPayout(int index) const { return *payouts_.at(index); }

  /// Whether the cards take presses, which ask for new ones.
  void enableCardShuffle(bool on);

  // The ball that the player picks.
  bool enabledRadovBall() const { return enabledRadovBall_; }
  /// On: the squares that are not marked blink, and the first tap on one picks it.
  void enableForRadovBall(bool on);
  void stopBlinkRadovBall();
  /// With the number. The room's view listens, and tells the rack and the engine.
  Event<int> BALL_PICKED{"BALL_PICKED"};

  /// Takes marks and icons off all cards; punched squares stay.
  void reset();
  /// All cards as they were dealt; once a frame, however many ask.
  void clear();
  void dispose() override;

 protected:
  void draww() override;

 private:
  void onSquare(int number);

  std::array<Ref<CardPayout>, ZaviStatics::CARDS> payouts_;
  bool enabledRadovBall_ = false;
  unsigned clearedInFrame_ = 0;
};

}  // namespace varlo::zavi
