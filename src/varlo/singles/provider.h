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

/// Binds the program with one room to its room: all that the start-up must know of it.
class SinglesProvider : public Object {
 public:
  virtual Ref<Gamee> game() const = 0;
  virtual PrimaryScreen& screen() const = 0;
  /// The page that explains it.
  virtual PopupScreen& helpScreen() const = 0;

  /// Wakes what must listen before the room's pictures load.
  virtual void wakeup() = 0;
  virtual void createAssets() {}
  virtual Assets& assets() const = 0;
  /// The files that fill the packs.
  virtual CommonMobAssetsManager& assetsManager() const = 0;
  /// The packs are there: makes the bar's fonts known. The room sees to its own.
  virtual void registerFonts() = 0;
  /// The picture that shows while the room loads, for a kind of screen: "m1x1".
  virtual Ref<CommonLoaderSplash> createLoaderSplash(const std::string& contentsId) const = 0;

  /// Prepares the controller for its first start.
  virtual void initController() = 0;
  virtual Ref<View> createView() const = 0;
  virtual VarloController& controller() const = 0;

  /// The version of the client on a platform.
  virtual std::string getVersion(const Platform& platform) const = 0;
  /// With fewer coins the player may ask for the bonus.
  virtual int stakeThresholdToDispatchBonus() const = 0;
};
using MobSinglesProvider = SinglesProvider;

/// The featured room.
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

/// What a program whose one room is a bingo room must hear beside the login: that room plays on the server.
class BingoSinglesProvider : public Object {
 public:
  /// The player is in the first instance of each feed that comes.
  void initController();
};

/// What every program with one room shares.
class VarloSinglesCommonProvider : public Object {
 public:
  static inline One<VarloSinglesCommonProvider> ME;

  /// Who takes the first steps; the context and the languages are there by then.
  MorveskInitiator& initiator() const;
  /// Puts the money under the rules of one room, and listens to the server's tuning.
  void initiateController();
  std::string version() const;
};
using SinglesCommonProvider = VarloSinglesCommonProvider;

/// The money of a player with one room: every spending is worth one point of experience.
class VarloSinglesMainStats : public MainStats {
 public:
  VarloSinglesMainStats();
  void add(const StatsMoney& money, const StatsAction* action = nullptr, int multiply = 1,
           bool immediately = false, bool processXp = true) override;
};

}  // namespace varlo
