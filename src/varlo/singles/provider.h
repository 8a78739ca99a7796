#pragma once

#include <string>

#include "domain/context/controller.h"
#include "domain/money/main_stats.h"
#include "domain/navigation/screens.h"
#include "qorbin/platform_identity.h"
#include "varlo/base.h"

namespace view {
class Assets;
}
namespace mob {
class CommonLoaderSplash;
class CommonMobAssetsManager;
}  // namespace mob

namespace varlo {

/// What the start-up of the program with one room needs to know of its room.
class SinglesProvider : public Object {
 public:
  virtual Ref<Gamee> game() const = 0;
  virtual PrimaryScreen& screen() const = 0;
  /// The room's help page.
  virtual PopupScreen& helpScreen() const = 0;

  /// Registers the classes of the room's messages. Called each time before the room is built.
  virtual void wakeup() = 0;
  virtual void createAssets() {}
  virtual Assets& assets() const = 0;
  /// The manager that knows which files belong to the room's packs.
  virtual CommonMobAssetsManager& assetsManager() const = 0;
  /// Registers the bar's fonts. Called when the packs are there. The room registers its own.
  virtual void registerFonts() = 0;
  /// Makes the room's loading picture, in the size for the device's screen.
  virtual Ref<CommonLoaderSplash> createLoaderSplash(const std::string& contentsId) const = 0;

  /// Prepares the room's controller. Called each time before the room's view is made.
  virtual void initController() = 0;
  virtual Ref<View> createView() const = 0;
  virtual VarloController& controller() const = 0;

  /// Returns the program's version number for a platform, such as "21.03".
  virtual std::string getVersion(const Platform& platform) const = 0;
  /// Only a player who has fewer coins than this gets free coins.
  virtual int stakeThresholdToDispatchBonus() const = 0;
};
using MobSinglesProvider = SinglesProvider;

/// For the room Zavi.
class ZaviSinglesProvider : public SinglesProvider {
 public:
  Ref<Gamee> game() const override;
  PrimaryScreen& screen() const override;
  PopupScreen& helpScreen() const override;
  void wakeup() override;
  Assets& assets() const override;
  CommonMobAssetsManager& assetsManager() const override;
  void registerFonts() override;
  Ref<CommonLoaderSplash> createLoaderSplash(const std::string& contentsId) const override;
  void initController() override;
  Ref<View> createView() const override;
  VarloController& controller() const override;
  std::string getVersion(const Platform& platform) const override;
  int stakeThresholdToDispatchBonus() const override { return 10; }
};
using MobZaviSinglesProvider = ZaviSinglesProvider;

/// For a program whose only room is a bingo room that runs on the server. There is no such program yet.
class BingoSinglesProvider : public Object {
 public:
  /// Registers the commands for the replies that a bingo room gets from the servers. When a feed arrives, the
  /// player enters its first instance.
  void initController();
};

/// The steps of the start-up that are the same in every program with one room.
class VarloSinglesCommonProvider : public Object {
 public:
  static inline Singleton<VarloSinglesCommonProvider> ME;

  /// Returns the `VarloInitiator`, which prepares the program once at its start. Makes the context and the
  /// languages first, because the `VarloInitiator` needs them.
  MorveskInitiator& initiator() const;
  /// Chooses `VarloSinglesMainStats` as the class for the player's balance. Registers the handler for
  /// `VarloControlInfo`, the server's settings for the rooms.
  void initiateController();
  std::string version() const;
};
using SinglesCommonProvider = VarloSinglesCommonProvider;

/// The player's money in the program with one room. Each spending gives one point of experience.
class VarloSinglesMainStats : public MainStats {
 public:
  VarloSinglesMainStats();
  void add(const StatsMoney& money, const StatsAction* action = nullptr, int multiply = 1,
           bool immediately = false, bool processXp = true) override;
};

}  // namespace varlo
