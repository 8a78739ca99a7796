#include "varlo/features/missions/mission_keeper.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/player/player_info.h"
#include "engine/net/pinger.h"
#include "varlo/features/accounts/credential_services.h"
#include "varlo/features/missions/mission_kick_processor.h"

namespace varlo {

void MissionKeeper::initiate() {
  registerReplies(VarloContext::ME->engineDataHandler);
  Pinger::ME->listen({this, &MissionKeeper::poll});
  Ack::ACK_EVENT.listen({this, &MissionKeeper::onAck});
  CredentialServices::ME->REPLACE.listen({this, &MissionKeeper::onReplace});
}

void MissionKeeper::onReplace() {
  startOver();
  MissionKickProcessor::ME->update();
}

MissionServices& MissionKeeper::services() {
  static One<MissionServices> none;
  auto* shown = hud() ? hud()->getMissionServices() : nullptr;
  return shown ? *shown : *none;
}

void MissionKeeper::send(Ref<Dto> request) {
  if (const auto& engine = VarloContext::ME->engineDataSource) engine->send(std::move(request));
}

bool MissionKeeper::sendKick(Ref<MissionKick> kick) {
  if (PlayerInfo::ME->blocked) return false;
  send(std::move(kick));
  return true;
}

void MissionKeeper::book(const StatsMoney& prize) {
  hud()->addMoney(prize.action, prize);
  hud()->update();
}

}  // namespace varlo
