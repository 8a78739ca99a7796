#pragma once

#include <array>

#include "varlo/zavi/screen/cards/card_zavi.h"

namespace varlo::zavi {

/// The prize of a card, shown over it with a burst of coins.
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

/// The four cards: 0 and 1 on the left, 2 and 3 on the right. The tube for extra balls is between them.
class CardPanelZavi : public Component {
 public:
  static inline Weak<CardPanelZavi> ME;
  CardPanelZavi() { singleton(ME, this); }

  std::array<Ref<CardZavi>, ZaviStatics::CARDS> cardList;
  CardZavi& getCard(int index) const { return *cardList.at(index); }
  CardPayout& getCardPayout(int index) const { return *payouts_.at(index); }

  /// Sets whether a press on a card asks for new cards.
  void enableCardShuffle(bool on);

  // Picking a ball.
  bool enabledRadovBall() const { return enabledRadovBall_; }
  /// Sets whether the player can pick a number. The unmarked squares then blink, and the first tap on one
  /// picks its number.
  void enableForRadovBall(bool on);
  void stopBlinkRadovBall();
  /// The power-up `HandpickBonus` lets the player choose one ball by tapping its number on a card. Dispatched
  /// with this number.
  Event<int> BALL_PICKED{"BALL_PICKED"};

  /// Removes marks and icons from the cards. Only squares that a power-up has marked before the first ball
  /// stay marked.
  void reset();
  /// Removes everything except the numbers from all cards. Further calls in the same frame do nothing.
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
