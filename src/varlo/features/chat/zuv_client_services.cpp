/*
 * Gives the chat's model its default answers, read from the player's info and the game context at
 * each call.
 */
#include "varlo/features/chat/zuv_client_services.h"

#include "domain/context/context.h"
#include "domain/player/player_info.h"

namespace varlo {

bool ZuvClientServices::shouldActivateZuv() const { return PlayerInfo::ME->canAccessRooms; }
Ref<RemoteDataSource> ZuvClientServices::getZuvRemoteDataSource() const {
  return MorveskContext::ME->chatDataSource;
}
// Returns a reference, so commands that `ZuvController` registers land in the context's own
// handler.
DataHandler& ZuvClientServices::getZuvDataHandler() const { return MorveskContext::ME->chatDataHandler; }

}  // namespace varlo
