#pragma once

#include <string>

#include "domain/base.h"
#include "engine/context.h"
#include "qorbin/events/gates.h"

namespace varlo {
class GameEngine;
class RoomFeed;
}  // namespace varlo

namespace domain {

class HudServices;
class MorveskProfile;
class NavigationServices;
class PlatformServices;

/// Holds the program's services, and the gates that the start waits for. The start-up sets the platform
/// services first. The HUD services and the navigator follow as soon as something can be drawn.
class MorveskContext : public RemoteContext {
 public:
  static inline SingletonAs<MorveskContext, RemoteContext> ME;
  MorveskContext();
  ~MorveskContext() override;

  // The services. They are null before the start-up has set them and after they have been destroyed.
  PlatformServices* platformServices() const { return platformServices_.get(); }
  void platformServices(PlatformServices* services);
  HudServices* hudServices() const { return hudServices_.get(); }
  void hudServices(HudServices* services);
  /// The bar's services as a plain `Object`. `hud<…>()` casts it to the interface of a feature, such as
  /// `VipServices`.
  Object* hudObject() const;
  NavigationServices* navigator() const { return navigator_.get(); }
  void navigator(NavigationServices* navigator);
  MorveskProfile& profile() const;

  bool production() const;
  bool homolog() const;
  bool local() const { return !homolog() && !production(); }
  /// True in both programs here. False only inside a page of the social network.
  bool mobile() const;
  bool network() const override;
  bool facebook() const;
  bool singles() const;  ///< true for the program with one room
  bool varlo() const;
  bool sollex() const;
  bool productionSafeBoolean(bool b) const { return !production() && b; }

  bool device = false;
  /// true for the layout for phones, false for the layout for tablets
  bool oneHandDevice = false;
  bool oneHandExtended = false;  ///< true for long screens, such as 1080 by 1920 pixels
  bool fixLargeScreen = false;
  /// When true, the server's texts say "Balls" instead of "Bingo", to avoid a word for gambling.
  bool replaceSimulatedGamblingDictioEntries = false;

  /// Stores the key of the billing service. Opens the gate `LICENSE_KEYS` for code that waits for the key.
  void licenseKey(const std::string& key);

  varlo::GameEngine* gameEngine() const { return gameEngine_; }
  void gameEngine(varlo::GameEngine* engine);
  /// The feed of the current bingo room, or null.
  const Ref<varlo::RoomFeed>& roomFeed() const { return roomFeed_; }
  void roomFeed(Ref<varlo::RoomFeed> feed);

  Semaphore WELCOME_SEMAPHORE{"WELCOME_SEMAPHORE"};  ///< gate: opens when the server has welcomed the player
  Semaphore HUD_SEMAPHORE{"HUD"};                    ///< gate: opens when the room and the HUD are on screen
  Semaphore LICENSE_KEYS{"LICENSE_KEYS"};            ///< gate: opens when the billing key is in the settings
  Semaphore ENGINE_INITIATED_SEMAPHORE{"ENGINE_INITIATED_SEMAPHORE"};
  Semaphore SYSTEM_PROPS_PERMISSION{"SYSTEM_PROPS_PERMISSION"};  ///< gate: opens when the hardware id is set
  Semaphore ROOM_FEED_SEMAPHORE{"ROOM_FEED"};
  /// A gate for loading the store's products. It opens when the server has welcomed the player and the
  /// phone's billing service is ready.
  MultiSemaphore PRODUCTS_LOAD{"PRODUCTS_LOAD", {"MOBWELCOME", "ENGINE_STARTED"}};

 private:
  Weak<PlatformServices> platformServices_;
  Weak<HudServices> hudServices_;
  Weak<NavigationServices> navigator_;
  varlo::GameEngine* gameEngine_ = nullptr;
  Ref<varlo::RoomFeed> roomFeed_;

  // Needed by the messages.
  Ref<RemoteDataSource> createDataSource(Endpoint kind) override;
  Dto* playerInfo() const override;
  bool userKnown() const override;
  int playerId() const override;
  std::string sessionId() const override;
  bool moderator() const override;
  std::string userText() const override;
  bool appActive() const override;
  Value primaryScreen() const override;
  void networkPopup(bool on) override;
  bool cacheDto(const Ref<Dto>& request) override;
  std::string platformId() const override;
  bool shouldCatchErrors() const override;
  std::string describeSession() const override;
  std::string describeCounters() const override;
  int& errorCount() override;
  void nativeOKPopup(const std::string& title, const std::string& body, const std::string& button,
                     Callback<> listener) override;
};
using VarloContext = MorveskContext;

// Shortcuts for the HUD's services and the navigator. Both may be null before the start has finished, and
// while the program ends.
inline HudServices* hud() { return MorveskContext::ME->hudServices(); }
inline NavigationServices* navigator() { return MorveskContext::ME->navigator(); }

/// The player's bar as a feature's own interface: `hud<VipServices>()`. Null when this program's bar does not
/// have the feature, and when there is no bar.
template <class T>
T* hud() {
  return dynamic_cast<T*>(MorveskContext::ME->hudObject());
}

}  // namespace domain
