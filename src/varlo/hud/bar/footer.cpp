/*
 * Swaps one piece at a time into the strip at the bottom of the screen and passes game updates on
 * to it. `initiate` must run first, because `state` and the updates work on the strip that it
 * creates. Then `state` picks the piece, and only after that can the matching update function find
 * it. Presses on the rating offer arrive here too, and lead to native dialogs or the store.
 */
#include "varlo/hud/bar/footer.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/texts/dictio.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "varlo/features/rewards/singles_bonus.h"
#include "varlo/games/game_events.h"
#include "varlo/hud/bar/footer_pieces.h"

namespace varlo {

void SinglesFooter::setLevelState() { currentComp_ = addComp<FooterLevel>({{Y, 926}}); }
void SinglesFooter::setBonusState() { currentComp_ = addComp<FooterBonus>({{Y, 914}}); }

void SinglesFooter::reset() {
  // The member is emptied before the piece is disposed of, so nothing called during `dispose`
  // finds a half-removed piece. An empty footer stays as it is.
  if (auto piece = std::exchange(currentComp_, nullptr)) piece->dispose();
}

// --- its controller

SinglesFooterController::SinglesFooterController() {
  if (ME) throw MorveskError("SinglesFooterController exists already");
  ME = this;
}

SinglesFooterController::~SinglesFooterController() {
  if (comp_) comp_->dispose();
}

void SinglesFooterController::initiate() {
  // On a stage 1366 high the footer moves down by 342; at 1024 or less it stays at 0.
  constexpr int DESIGN_HEIGHT = 1024;
  if (comp_) throw MorveskError("SinglesFooter already exists!");
  // Keeps the footer at the screen's lower edge, also when the screen is taller than the layout.
  comp_ = Component::createComp<SinglesFooter>({{Y, std::max(Statics::STAGE_HEIGHT - DESIGN_HEIGHT, 0)}});
  state(SinglesFooterStates::NONE);
}

void SinglesFooterController::state(unsigned state) {
  state_ = state;
  // The setters overwrite `currentComp_` without disposing of it, so the old piece must go first.
  // Setting the same state again therefore builds a fresh piece, which needs a new update.
  comp_->reset();
  if (state & SinglesFooterStates::BONUS_WITH_CROSS) {
    comp_->setBonusState();
  } else if (state & SinglesFooterStates::LEVEL_WITH_CROSS_RATE) {
    comp_->setLevelState();
  }
}

template <class Piece>
Piece& SinglesFooterController::current() const {
  const auto& shown = comp_->currentComp();
  // An empty footer gives a null pointer, and the cast then yields null too, so both cases end in
  // the exception.
  auto* piece = dynamic_cast<Piece*>(shown.get());
  if (!piece) throw MorveskError("wrong comp: " + (shown ? shown->toString() : "null"));
  return *piece;
}

void SinglesFooterController::updateLevelState(int level, double percent, bool hasBonusToCollect,
                                               int bonusPrize) {
  current<FooterLevel>().update(level, percent, hasBonusToCollect, bonusPrize);
}

void SinglesFooterController::updateBonusState(bool hasBonusToCollect, int bonusPrize, int seconds) {
  current<FooterBonus>().update(hasBonusToCollect, bonusPrize, seconds);
}

void SinglesFooterController::updateAnima() {
  if (const auto& piece = comp_->currentComp()) piece->dispatchAnima();
}

void SinglesFooterController::enableMoreGames() {
  if (auto* piece = dynamic_cast<FooterLevel*>(comp_->currentComp().get())) piece->enableMoreGames();
}

void SinglesFooterController::levelBonusCollect() { SinglesLevelController::ME->levelUp(); }

void SinglesFooterController::rateClick() {
  auto& services = *VarloContext::ME->platformServices();
  Utils::wraplog("rateClick: " + logText(services.waitingForRate()));
  // On this way the event goes out at once; with the dialog it waits for a yes in `onLikes`.
  if (!services.waitingForRate()) {
    VarloGameEvents::MOB_ONLY_RATING.dispatch();
    return services.gotoStore();
  }
  if (!services.nativeYesNoPopup("", Dictio::get("singleRateDesc2"), Dictio::upper("rateNow2"),
                                 Dictio::upper("rateNever2"), {this, &SinglesFooterController::onLikes})) {
    throw MorveskError("RATE Error!");
  }
  Utils::print("RATE nativeYesNoPopup Success!");
}

void SinglesFooterController::onLikes(bool yes) {
  if (!yes) return;
  VarloGameEvents::MOB_ONLY_RATING.dispatch();
  VarloContext::ME->platformServices()->showRatingPrompt(
      Dictio::get("singleRateTitle"), Dictio::get("singleRateDesc"), Dictio::get("rateNow"),
      Dictio::get("rateLater"), Dictio::get("rateNever"));
}

}  // namespace varlo
