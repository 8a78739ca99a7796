#include "varlo/features/missions/mission_keeper.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/player/player_info.h"
#include "engine/net/pinger.h"
#include "varlo/features/accounts/credential_services.h"
#include "varlo/features/missions/mission_kick_processor.h"
#include "view/animation/juggler.h"

namespace varlo {

void MissionKeeper::initiate() {
  registerReplies(VarloContext::ME->engineDataHandler);
  Pinger::ME->listen({this, &MissionKeeper::poll});
  juggler->repeatCall({this, &MissionKeeper::watchTime}, 1);
  Ack::ACK_EVENT.listen({this, &MissionKeeper::onAck});
  CredentialServices::ME->REPLACE.listen({this, &MissionKeeper::onReplace});
  // the player may have played on another device since the last session
  CredentialServices::ME->NEW_SESSION.listen({this, &MissionKeeper::request});
}

/// Requests the mission again when it has begun or ended. Runs each second, because a single delayed call
/// would come too late when the device has slept. Repeats the request after growing pauses, because the
/// answer may get lost or still contain the old state.
void MissionKeeper::watchTime() {
  constexpr double FIRST_PAUSE = 5;
  if (!outdated()) {
    pause_ = 0;
  } else if (asked_.seconds() >= pause_) {
    asked_ = Clock();
    pause_ = std::max(FIRST_PAUSE, 2 * pause_);
    request();
  }
}

void MissionKeeper::onReplace() {
  startOver();
  MissionKickProcessor::ME->update();
}

MissionServices& MissionKeeper::services() {
  static Singleton<MissionServices> none;
  auto* shown = hud() ? hud()->getMissionServices() : nullptr;
  return shown ? *shown : *none;
}

bool MissionKeeper::send(Ref<Dto> request) {
  const auto& engine = VarloContext::ME->engineDataSource;
  return engine && engine->send(std::move(request));
}

bool MissionKeeper::sendKick(const Ref<MissionKick>& kick, Tally* tally) {
  if (PlayerInfo::ME->blocked) return false;
  if (tally) kick->ended = tally->report(kick->getObject(1).toInt());
  if (!send(kick)) kick->failed();
  return true;
}

void MissionKeeper::book(const StatsMoney& prize) {
  hud()->addMoney(prize.action, prize);
  hud()->update();
}

}  // namespace varlo
