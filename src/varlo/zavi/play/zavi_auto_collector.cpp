#include "varlo/zavi/play/zavi_auto_collector.h"

#include "varlo/features/autoplay/auto_play_controller.h"
#include "varlo/zavi/common/sounds.h"
#include "varlo/zavi/play/buttons_controller.h"
#include "varlo/zavi/play/round_motion.h"
#include "varlo/zavi/session/zavi_engine.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {

bool ZaviAutoCollector::autoPlaying() const { return AutoPlayController::ME->autoPlay(); }

void ZaviAutoCollector::enablePlay(bool beginning) {
  // When the player leaves during a round, the play button must not offer a new round yet. If the lobby
  // cannot be loaded, he stays and finishes the old one.
  bool leaving = ZaviEngine::ME->round && RoundMotion::ME->state() != RoundMotion::State::COLLECTING;
  if (beginning && !leaving) ButtonsController::ME->setState(ButtonsController::PLAY);
}

void ZaviAutoCollector::notifyStart() { Sounds::ME->playFx(SoundID::COINS_COLLECT); }

void ZaviAutoCollector::updatePayout(const StatsMoney& rest) { ButtonsController::ME->setPayout(rest); }

void ZaviAutoCollector::notifyEnd() { Sounds::ME->stopFx(SoundID::COINS_COLLECT); }

}  // namespace varlo::zavi
