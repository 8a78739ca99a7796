#include "varlo/zavi/play/zavi_auto_collector.h"

#include "varlo/features/autoplay/auto_play_controller.h"
#include "varlo/games/game_events.h"
#include "varlo/zavi/common/sounds.h"
#include "varlo/zavi/play/buttons_controller.h"
#include "varlo/zavi/play/round_motion.h"
#include "varlo/zavi/session/zavi_engine.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {

bool ZaviAutoCollector::autoPlaying() const { return AutoPlayController::ME->autoPlay(); }

void ZaviAutoCollector::enablePlay(bool beginning) {
  // A player who leaves in mid-round has its prize counted on his way out. The round keeps its buttons, because he
  // stays here when the lobby does not load.
  bool leaving = ZaviEngine::ME->round && RoundMotion::ME->state() != RoundMotion::State::COLLECTING;
  if (beginning && !leaving) ButtonsController::ME->setState(ButtonsController::PLAY);
}

void ZaviAutoCollector::notifyStart(int, double, const StatsMoney& money) {
  VarloGameEvents::ZAVI_PAYOUT.dispatch(money.objects());
  updatePayout(money);
  Sounds::ME->playFx(SoundID::COINS_COLLECT);
}

void ZaviAutoCollector::updatePayout(const StatsMoney& rest) { ButtonsController::ME->setPayout(rest); }

void ZaviAutoCollector::notifyEnd() { Sounds::ME->stopFx(SoundID::COINS_COLLECT); }

}  // namespace varlo::zavi
