/*
 * Runs a timer that puts one example pattern after another on the cards and highlights its prize.
 * While steps_ is set, the examples are running; stopping them clears the cards and restores the
 * power-up's marks for the coming round.
 */
#include "varlo/zavi/screen/cards/idle_demo.h"

#include "varlo/zavi/screen/cards/card_panel.h"
#include "varlo/zavi/screen/prizes/jackpot_panel.h"
#include "varlo/zavi/session/zavi_engine.h"

namespace varlo::zavi {

void IntervalCardPatternController::playIntervalAnimation() {
  index_ = 0;
  // The new timer replaces the old one in steps_, and the old one is removed, so starting twice
  // leaves one timer running.
  juggler->remove(
      std::exchange(steps_, juggler->repeatCall({this, &IntervalCardPatternController::animPattern}, 1.5)));
  // The timer first fires after 1.5 seconds, so the first pattern is shown directly.
  animPattern();
}

void IntervalCardPatternController::animPattern() {
  static const Pattern* const PATTERNS[] = {&Pattern::LINE_1,         &Pattern::LINE_2,
                                            &Pattern::LINE_3,         &Pattern::DOUBLE_LINE_12,
                                            &Pattern::DOUBLE_LINE_13, &Pattern::DOUBLE_LINE_23};
  const Pattern& pattern = *PATTERNS[index_];
  // Wraps around: after index 5, the last pattern, comes 0.
  index_ = (index_ + 1) % std::ssize(PATTERNS);
  for (auto& card : CardPanelZavi::ME->cardList) card->setIntervalPattern(pattern);
  JackpotPanel::ME->highLightCard(pattern);
}

void IntervalCardPatternController::stopIntervalAnimation() {
  if (!steps_) return;  // the cards show the last round
  juggler->remove(std::exchange(steps_, nullptr));
  CardPanelZavi::ME->reset();
  JackpotPanel::ME->stopHighlight();
  // Show the power-up's marks on the cards again. The examples of winning patterns have removed these marks.
  if (const auto& coming = ZaviEngine::ME->newRound) {
    for (const Card& card : coming->cards) CardPanelZavi::ME->getCard(card.index).updateBonus(card);
  }
}

void IntervalCardPatternController::dispose() {
  juggler->remove(std::exchange(steps_, nullptr));
  ME = nullptr;
}

}  // namespace varlo::zavi
