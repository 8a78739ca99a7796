/*
 * Lays out the cards with a prize display for each, and passes commands for the whole panel on to
 * them. A tap on a square arrives in `onSquare()`, which lets it through only while the player may
 * pick a ball, ends the picking and then dispatches the number. Picking also switches the cards'
 * reaction to presses on, and its end switches it off.
 */
#include "varlo/zavi/screen/cards/card_panel.h"

#include "platform/app/app.h"
#include "platform/input/presses.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/zavi/common/particle.h"

namespace varlo::zavi {

void CardPayout::draww() {
  // The coins get a component of their own, added before the label, so that they stay behind the
  // number.
  coins_ = make<ZaviParticle>("coin", addComp().get());
  label_ = addText(300, 90, "", Fonts::OPENSANS_EXTRA_BOLD,
                   {{FONT_SIZE, 60}, {COLOR, 0xFFC52E}, {CENTER_PIVOTS, true}, {VISIBLE, false}});
}

void CardPayout::showPayout(int coins) {
  setDynamics(label_, {{TEXT, TextUtils::formatNumber(coins)}, {VISIBLE, true}, {SCALE, 0}});
  MTween->to(label_, 0.3, {{SCALE, 1}}, "easeOutBack", true);
  coins_->start(0.2);
}

void CardPayout::reset() {
  juggler->removeTweens(label_);
  coins_->stop();
  hide(label_);
}

void CardPayout::dispose() {
  coins_ = nullptr;
  Component::dispose();
}

// --- the panel

void CardPanelZavi::draww() {
  for (int i = 0; i < ZaviStatics::CARDS; ++i) {
    // Cards 0 to 3 stand at (0, 0), (0, 153), (412, 0) and (412, 153).
    int x = 412 * (i / 2), y = 153 * (i % 2);
    // Add the lower cards first, so that things that fall from a card are in front of the one below.
    cardList[i] = addCompAt(0, make<CardZavi>(i), {{X, x}, {Y, y}, {ENABLED, true}});
    cardList[i]->SQUARE_TAPPED.listen({this, &CardPanelZavi::onSquare});
    // Added at the end while cards go in at index 0, so the prizes lie in front of all cards.
    payouts_[i] = addComp<CardPayout>({{X, x + CardZavi::AREA.width / 2}, {Y, y + 86}});
  }
}

void CardPanelZavi::enableCardShuffle(bool on) {
  for (auto& card : cardList) card->enabled(on);
}

void CardPanelZavi::enableForRadovBall(bool on) {
  enabledRadovBall_ = on;
  enableCardShuffle(on);
  if (!on) return;
  for (auto& card : cardList) card->showRadovSlots();
}

void CardPanelZavi::stopBlinkRadovBall() {
  enableForRadovBall(false);
  for (auto& card : cardList) card->stopRadovSlots();
}

void CardPanelZavi::onSquare(int number) {
  if (!enabledRadovBall_ || App::ME->presses().hasOnlyReturned()) return;
  // Comes before the dispatch, so a further tap finds the picking closed, and a listener that
  // opens it again is not overruled afterwards.
  stopBlinkRadovBall();
  BALL_PICKED.dispatch(number);
}

void CardPanelZavi::reset() {
  enabledRadovBall_ = false;
  for (auto& card : cardList) card->reset();
  for (auto& payout : payouts_) payout->reset();
}

void CardPanelZavi::clear() {
  // Stores the current frame and compares it with that of the previous call. What is put on a card
  // after the first call therefore survives a second call in the same frame.
  if (std::exchange(clearedInFrame_, frameCount()) == frameCount()) return;
  enabledRadovBall_ = false;
  for (auto& card : cardList) card->clear();
  for (auto& payout : payouts_) payout->reset();
}

void CardPanelZavi::dispose() {
  Component::dispose();
  // Another panel may have taken over `ME` in the meantime, and must keep it.
  if (ME.get() == this) ME = nullptr;
}

}  // namespace varlo::zavi
