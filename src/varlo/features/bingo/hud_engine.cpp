/*
 * Passes the HUD's requests on to the server: the level table, the like reward and the address go
 * through the dispatcher's sendLogin, the last prizes through the engine data source of the
 * context.
 */
#include "varlo/features/bingo/hud_engine.h"

#include "domain/context/context.h"
#include "domain/features/server_features.h"
#include "domain/navigation/navigation_services.h"
#include "engine/net/data_source_dispatcher.h"
#include "varlo/features/bingo/rounds.h"
#include "varlo/games/levels.h"
#include "varlo/games/room_feed.h"

namespace varlo {

void HudEngine::updateLevelTable() { DataSourceDispatcher::ME->sendLogin(make<LevelTableRequest>()); }
void HudEngine::notifyCollection() { DataSourceDispatcher::ME->sendLogin(make<FanpageLikeCollection>()); }

void HudEngine::submitPlayerAddress(const Ref<PlayerAddress>& address) {
  DataSourceDispatcher::ME->sendLogin(address);
}

void HudEngine::connectToRoom(const Gamee& bingoo, const Ref<RoomFeed>& roomFeed) {
  // The context gets the room before the game starts. The request for the last prizes later reads
  // the room's id from there.
  VarloContext::ME->roomFeed(roomFeed);
  roomFeed->notifyConnection();
  navigator()->triggerGame(bingoo);
}

void HudEngine::requestBingoWinnerLastPrizes(const Ref<Gamee>& bingoo, const Ref<GameWelcome>& welcome) {
  VarloContext::ME->engineDataSource->send(make<bingo::BingoWinnerLastPrizesRequest>(bingoo, welcome));
}

}  // namespace varlo
