#pragma once

#include <string>
#include <utility>
#include <vector>

#include "mob/base.h"
#include "qorbin/platform_identity.h"

namespace domain {
class Stats;
}

namespace mob {

class FBEngine;
class PushEngine;
class RateEngine;

using SettingList = std::vector<std::pair<std::string, std::string>>;
/// Writes them into the program's settings. Without force those that are there already stay.
void putSettings(const SettingList& settings, bool force = true);

/// Each store has its own setting, version, address. A computer counts as the Android store; one that nobody knows
/// throws.
std::string ofStore(const Platform* store, const std::string& android, const std::string& ios,
                    const std::string& amazon);

/// What a build for phones says of itself, beside its servers.
class MobProfile {
 public:
  virtual ~MobProfile() = default;
  /// That of the running program; null when it is none for phones.
  static MobProfile* current();

  // The version of the client in each store.
  virtual std::string androidVersion() const = 0;
  virtual std::string iosVersion() const = 0;
  virtual std::string amazonVersion() const = 0;
  /// Of the store that this program comes from.
  std::string version() const;
  /// Tells the loaders where the content of that version is.
  void locateContent() const;

  virtual Ref<FBEngine> createFBEngine() = 0;  ///< null without a social network
  virtual Ref<PushEngine> createPushEngine() = 0;
  virtual Ref<RateEngine> createRateEngine() = 0;

  virtual std::string appLink() const = 0;  ///< the page of the app in the store
  virtual std::string appId() const = 0;    ///< of the app in the store
  /// Is told of the player's record, for a build that looks at it.
  virtual void statsReadCallback(const Stats& stats) {}
  /// The program starts with an empty memory.
  virtual bool resetLocalStore() const { return false; }
  /// What the player is asked for at a social login, with commas.
  virtual std::string getFBPermissions() const = 0;

  /// The store's page of an app. Throws for a store that nobody knows.
  static std::string appLink(const Platform& store, const std::string& appId);
};

}  // namespace mob
