/*
 * Passes the results of the rules to the card views. Numbers and power-up marks come before the
 * balls; then processDraw updates the card that was hit, its neighbour if the hammer was hit, and
 * the cards in `settled`. Until showMissing is called, the cards only hold their missing squares.
 */
#include "varlo/zavi/screen/cards/cards_controller.h"

#include "qorbin/log/errors.h"
#include "varlo/zavi/screen/cards/card_panel.h"
#include "varlo/zavi/session/new_round.h"

namespace varlo::zavi {

CardsController::CardsController() {
  if (ME) throw MorveskError("CardsController exists already");
  ME = this;
}

void CardsController::clear() { CardPanelZavi::ME->clear(); }

void CardsController::setNewRound(const NewRound& newRound) {
  for (const Card& card : newRound.cards) {
    auto& view = CardPanelZavi::ME->getCard(card.index);
    view.setNumbers(card.numbersList);
    view.updateBonus(card);
  }
}

void CardsController::processRound(const Round& round) {
  for (const Card& card : round.cards()) CardPanelZavi::ME->getCard(card.index).updateBonus(card);
}

void CardsController::processDraw(const Draw& draw, bool extra) {
  const CardMatches& hit = draw.cardMatches;
  CardPanelZavi::ME->getCard(draw.affectedCard).setCardMatches(hit, extra, showingMissing_);
  if (hit.hammerHit)
    updateCardSibling(draw.affectedCard, *hit.hammerSiblingCardMatches, hit.hammerHit->column);
  for (const CardMatches& other : draw.settled) {
    CardPanelZavi::ME->getCard(other.card.index).setCardMatches(other, false, showingMissing_);
  }
}

// The hammer also marks the next card, so a card with index id + 1 must exist. The column is set
// first, because setCardMatches reads it to highlight the neighbour's squares.
void CardsController::updateCardSibling(int id, const CardMatches& cardMatches, int hammerColumn) {
  auto& sibling = CardPanelZavi::ME->getCard(id + 1);
  sibling.hammerColumn = hammerColumn;
  sibling.setCardMatches(cardMatches, false, showingMissing_);
}

void CardsController::showMissing() {
  // A second call does nothing, because the held squares have been shown already.
  if (std::exchange(showingMissing_, true)) return;
  for (auto& card : CardPanelZavi::ME->cardList) card->showHoldingMissingBalls();
}

void CardsController::registerPressListeners(const Handler& handler) {
  for (auto& card : CardPanelZavi::ME->cardList) card->PRESS.listen(handler);
}

}  // namespace varlo::zavi
