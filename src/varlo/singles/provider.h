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
  /// Makes the loading picture for devices of one `ScreenClass`, such as "m1x1".
  virtual Ref<CommonLoaderSplash> createLoaderSplash(const std::string& contentsId) const = 0;

  /// Prepares the room's controller. Called each time before the room's view is made.
  virtual void initController() = 0;
  virtual Ref<View> createView() const = 0;
  virtual VarloController& controller() const = 0;

  /// The program's version on a platform.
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

/// For a program whose only room is a bingo room, which needs a connection to the server. There is no such
/// program yet.
class BingoSinglesProvider : public Object {
 public:
  /// Registers the commands for the replies that a bingo room gets from the servers. When a feed arrives, the
  /// player enters its first instance.
  void initController();
};

/// The common part of all programs with one room.
class VarloSinglesCommonProvider : public Object {
 public:
  static inline One<VarloSinglesCommonProvider> ME;

  /// Returns the object that prepares the program once at its start. That object needs the context and the
  /// languages, so this function makes them first.
  MorveskInitiator& initiator() const;
  /// Makes `VarloSinglesMainStats` keep the player's money. Registers the handler for `VarloControlInfo`, the
  /// values that the server sets for the rooms.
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
