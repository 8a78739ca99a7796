/*
 * Turns the new patterns of a card into effects, announcer lines and delayed animations. Each
 * prize plays its sound at once, passes its line through `announce`, which settles conflicts by
 * priority, and queues its animation with `later`. A single line has just the sound. The queued
 * calls are kept in `pending_` so that `dispose` can cancel those that have not run.
 */
#include "varlo/zavi/screen/prizes/prize_controller.h"

#include "domain/context/context.h"
#include "domain/context/game_services.h"
#include "domain/context/hud_services.h"
#include "domain/features/vibration_controller.h"
#include "qorbin/log/errors.h"
#include "varlo/games/share_context.h"
#include "varlo/navigation/screens.h"
#include "varlo/sounds/varlo_sounds.h"
#include "varlo/zavi/common/sounds.h"
#include "varlo/zavi/screen/prizes/jackpot_panel.h"
#include "varlo/zavi/screen/prizes/prize_panel.h"
#include "varlo/zavi/session/bonus_session.h"

namespace varlo::zavi {

PrizeController::PrizeController() {
  if (ME) throw MorveskError("PrizeController exists already");
  ME = this;
}

void PrizeController::dispose() {
  clear();
  // The list is emptied before the loop, so nothing can change it while its calls are being
  // removed. A call left in the juggler could run after the room is gone.
  for (const auto& call : std::exchange(pending_, {})) juggler->remove(call);
  ME = nullptr;
}

void PrizeController::clear() {
  for (const char* sound : {SoundID::PRIZES_SINGLE_LINE, SoundID::PRIZES_DOUBLE_LINE, SoundID::PRIZES_BOX,
                            SoundID::PRIZES_FULL}) {
    VarloSounds::ME->stopFx(sound);
  }
}

void PrizeController::processDraw(const Draw& draw) {
  // The matches of the draw itself come first, then the settled ones, so the sounds start in that
  // order.
  processCardMatches(draw.cardMatches);
  for (const CardMatches& other : draw.settled) processCardMatches(other);
}

void PrizeController::processCardMatches(const CardMatches& cardMatches) {
  // A card can complete several patterns at once, and each one starts its own celebration.
  for (const Pattern& pattern : cardMatches.newPatterns) {
    if (pattern.group == PatternGroup::LINE) VarloSounds::ME->playFx(SoundID::PRIZES_SINGLE_LINE);
    if (pattern.group == PatternGroup::DOUBLE_LINE) celebrateDoubleLine();
    if (pattern.group == PatternGroup::BOX) celebrateBox();
    if (pattern.group == PatternGroup::FULL) celebrateFull();
  }
}

void PrizeController::celebrateDoubleLine() {
  VarloSounds::ME->playFx(SoundID::PRIZES_DOUBLE_LINE);
  announce(SoundID::LOC_PRIZES_DOUBLE_LINE, PatternGroup::DOUBLE_LINE);
  // The bonus is read now and captured, so a change during the 1.2 s delay does not affect this
  // prize.
  bool x2 = BonusSession::ME->is(DoublePayoutBonus);
  later(1.2, {PrizePanel::ME.get(), [x2] { PrizePanel::ME->doubleLine->animate(x2); }});
}

void PrizeController::celebrateBox() {
  VarloSounds::ME->playFx(SoundID::PRIZES_BOX);
  announce(SoundID::LOC_PRIZES_BOX, PatternGroup::BOX);
  later(2, {PrizePanel::ME->box.get(), &BoxPrize::animate});
}

void PrizeController::celebrateFull() {
  VibrationController::ME->vibrate();
  VarloSounds::ME->playFx(SoundID::PRIZES_FULL);
  announce(SoundID::LOC_PRIZES_FULL, PatternGroup::FULL);
  bool vip = GameServices::ME->vipStars() > 0;
  later(2.5, {PrizePanel::ME.get(), [vip] { PrizePanel::ME->bingo->animate(vip); }});
  // The animation starts at 2.5 s and its last step is at 10.6 s, so it ends at 13.1 s, before
  // this line and the share offer. The line has the same priority as the one before it, so it is
  // dropped if that one is still sounding.
  if (vip) later(13.5, {this, [this] { announce(SoundID::LOC_PRIZES_ACCUMULATED, PatternGroup::FULL); }});
  later(14, {this, &PrizeController::offerShare});
}

void PrizeController::announce(const char* line, const PatternGroup& prize) {
  // `announced_` counts only while the voice sounds; after that, any prize may speak. An equal
  // priority does not interrupt: during a line of priority 3, another 3 is dropped and a 4 takes
  // over.
  if (voice_ && voice_->sounding()) {
    if (prize.priority <= announced_) return;
    voice_->stop();
  }
  announced_ = prize.priority;
  VarloSounds::ME->playVoice(line, {this, [this](const Ref<SoundChannel>& channel) { voice_ = channel; }});
}

void PrizeController::offerShare() {
  // When popups cannot be queued, the offer is dropped, not postponed.
  if (!hud()->canQueueAutomaticPopups()) return;
  auto& screens = *Screens::ME;
  screens.SHARE.trigger(nullptr, {make<ShareJackpotIcon>(), &screens.ZAVI, ShareContext::ZAVI_JACKPOT});
}

void PrizeController::later(double seconds, Callback<> call) {
  // Completed calls are removed here, so the list holds little more than what can still be
  // cancelled.
  std::erase_if(pending_, [](const auto& earlier) { return earlier->complete(); });
  pending_.push_back(juggler->delayCall(std::move(call), seconds));
}

}  // namespace varlo::zavi
