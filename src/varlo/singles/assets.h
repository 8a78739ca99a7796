#pragma once

#include "mob/loaders/mobile_assets.h"
#include "varlo/base.h"

namespace varlo {

/// The files of the program with one room: those that all such programs share, and the room's own.
class MobSinglesAssetsManager : public CommonMobAssetsManager {
 public:
  /// The packs that must be loaded before anything can be drawn.
  static inline const std::vector<std::string> SYNC_ASSETS{"Singles", "Commons"};
  void initiate() override;
};

class MobZaviSinglesAssetsManager : public MobSinglesAssetsManager {
 public:
  static inline SingletonAs<MobZaviSinglesAssetsManager, CommonMobAssetsManager> ME;
  void initiate() override;
};

}  // namespace varlo
