#pragma once

#include "domain/context/controller.h"
#include "varlo/base.h"

namespace domain {
class Gamee;
class PlayerAddress;
}  // namespace domain

namespace varlo {

class GameWelcome;
class RoomFeed;

/// What the HUD and its popups ask of the server, such as the level table.
class HudEngine : public MorveskHudEngine {
 public:
  static inline Singleton<HudEngine> ME;

  /// The player has a new level. Requests the next part of the level table.
  void updateLevelTable();
  /// Tells the server that the player has collected the reward for liking the game's page in the social
  /// network.
  void notifyCollection();
  void submitPlayerAddress(const Ref<PlayerAddress>& address);

  void connectToRoom(const Gamee& bingoo, const Ref<RoomFeed>& roomFeed);
  void requestBingoWinnerLastPrizes(const Ref<Gamee>& bingoo, const Ref<GameWelcome>& welcome);
};

}  // namespace varlo
