/*
 * Builds the card with its three choices and carries out the one that is pressed. draww leaves the
 * card hidden and its buttons off. updateBonus fills in pictures, texts and shades from
 * BonusSession and Board, while turnButtons sets what can be pressed, so a new result needs both
 * calls. The three buttons report to choose, which ends in reRolled or accepted, or turns the
 * buttons on again when the choice was refused.
 */
#include "varlo/zavi/board/powerup_board_card.h"

#include "domain/texts/dictio.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/components/play_keys.h"
#include "varlo/zavi/board/dice.h"
#include "varlo/zavi/board/icon_power_up.h"
#include "varlo/zavi/session/board.h"
#include "varlo/zavi/session/bonus_session.h"

namespace varlo::zavi {

namespace {

Props cardIconAt(int x, int y) { return {{SMOOTHING, "trilinear"}, {CENTER_PIVOTS, true}, {X, x}, {Y, y}}; }

/// Adds the dark shade that covers a panel of the card while the panel's choice is not offered. The shade has
/// the panel's round corners. It lies over the panel's button and receives the touches instead.
Ref<MorveskImage> addCardShade(Component& panel) {
  return panel.addImage("boarditem2", {{COLOR, 0x000000}, {ALPHA, 0.6}, {VISIBLE, false}});
}

}  // namespace

void PowerupBoardCard::draww() {
  addRollPanel();
  addDoublePanel();
  addAcceptPanel();
  title =
      addText(600, 52, "", Fonts::OPENSANS_BOLD, Lettering::line(34, Lettering::ON_BLUE), {{X, 84}, {Y, 14}});
  // With false the && in turnButtons stops early, so Board is not asked while the card is built.
  turnButtons(false);
  hide();
}

void PowerupBoardCard::addRollPanel() {
  auto panel = addComp<TouchableComponent>({{X, 14}, {Y, 77}});
  panel->addImage("boarditem2");
  panel->addImage("dice_roll_0001", cardIconAt(80, 62));
  // A scale of -1 mirrors the picture for the second die.
  panel->addImage("dice_roll_0001", cardIconAt(158, 62), {{SCALE_X, -1}});
  panel->addText(206, 58, Dictio::upper("rollDiceAgain"), Fonts::OPENSANS_BOLD, Lettering::lines(22),
                 {{X, 15}, {Y, 102}});
  rollButton = addChoice(*panel, "ROLL", true);
  rollButton->update(std::to_string(-Board::ROLL_AGAIN_MONEY.cash));
  // Must come after the button, or the button would lie over the shade.
  rollShade_ = addCardShade(*panel);
}

void PowerupBoardCard::addAcceptPanel() {
  auto panel = addComp<TouchableComponent>({{X, 266}, {Y, 77}});
  panel->addImage("boarditem1", {{X, -8}, {Y, -11}});
  // icons_ gathers this picture and the two of the double panel; updateBonus gives them the
  // texture of the active bonus.
  icons_.push_back(panel->addImage("inopower", cardIconAt(118, 62)));
  rounds = panel->addText(206, 58, "", Fonts::OPENSANS_BOLD, Lettering::lines(22), {{X, 15}, {Y, 102}});
  acceptButton = addChoice(*panel, "ACCEPT", false);
  acceptButton->update(Dictio::upper("agree"));
  // The two choices that cost cash are given no keys here.
  acceptButton->assignKeys(PLAY_KEYS);
}

void PowerupBoardCard::addDoublePanel() {
  auto panel = addComp<TouchableComponent>({{X, 518}, {Y, 77}});
  panel->addImage("boarditem2");
  for (int x : {72, 164}) icons_.push_back(panel->addImage("inopower", cardIconAt(x, 62), {{SCALE, 0.9}}));
  doubleText_ = panel->addText(206, 58, Dictio::upper("doubleDuration"), Fonts::OPENSANS_BOLD,
                               Lettering::lines(22), {{X, 15}, {Y, 102}});
  doubleButton = addChoice(*panel, "DOUBLE", true);
  doubleShade_ = addCardShade(*panel);
}

Ref<PowerupBoardCardButton> PowerupBoardCard::addChoice(Component& panel, const char* name, bool costsCash) {
  return panel.addComp(make<PowerupBoardCardButton>(costsCash),
                       {{NAME, name}, {X, 23}, {Y, 162}, {RELEASE, {this, &PowerupBoardCard::choose}}});
}

void PowerupBoardCard::updateBonus() {
  // Needs a bonus in BonusSession, because the pointer is dereferenced at once.
  const Bonus& bonus = *BonusSession::ME->bonus();
  bool canDouble = Board::ME->canDoubleDuration();
  rollShade_->visible(!Board::ME->canRerollDice());
  doubleShade_->visible(!canDouble);
  doubleText_->visible(canDouble);
  doubleButton->visible(bonus != EmptyBonus);
  doubleButton->update(std::to_string(-Board::ME->doubleDurationMoney()->cash));

  title->text(Dictio::upper(bonus.bonusName));
  rounds->text(TextUtils::formatNumber(BonusSession::ME->remainingRoundsForStake()) + " " +
               Dictio::upper(BonusSession::ME->rollingRounds() > 1 ? "Rounds" : "Round"));
  for (const auto& icon : icons_) icon->texture(IconPowerUp::getSign(bonus));
}

void PowerupBoardCard::turnButtons(bool on) {
  // Board has the last word: turning on does nothing for a choice that it does not offer.
  rollButton->turn(on && Board::ME->canRerollDice());
  doubleButton->turn(on && Board::ME->canDoubleDuration());
  acceptButton->turn(on);
}

void PowerupBoardCard::choose(PowerupBoardCardButton* button) {
  // Comes first, so that no second choice can start while this one is carried out.
  turnButtons(false);
  bool again = button == rollButton.get();
  // Accepting needs no further call and is granted at once. For the double button the left side of
  // || is false, so doubleDuration runs and decides.
  bool granted = again ? Dice::ME->roll() : button == acceptButton.get() || Board::ME->doubleDuration();
  if (!granted) return turnButtons(true);
  button->doPress();  // shows the chosen button as pressed, not as disabled, while the card disappears
  if (again) {
    reRolled();
  } else {
    accepted();
  }
}

}  // namespace varlo::zavi
