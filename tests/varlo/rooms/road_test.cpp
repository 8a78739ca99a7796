#include "varlo/app.h"

using namespace varlo;

namespace {
class RoadTest : public AppTest {};
}  // namespace

TEST_F(RoadTest, LeadsANewcomerIntoTheRoomAndBack) {
  start();
  step(0.1);
  picture("app_start_splash");
  reachDoor();
  pass(1);
  picture("app_start_door");
  reachLobby();
  picture("app_start_lobby");
  enterRoom();
  picture("app_start_room");
  play();
  ASSERT_TRUE(finishRound());
  leaveRoom();
  picture("app_start_back");
}
