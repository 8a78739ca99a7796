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
/// Adds the given values to the program's settings. Without `force`, existing ones are kept.
void putSettings(const SettingList& settings, bool force = true);

/// Returns the one of the three texts that belongs to the given store. A computer counts as the Android
/// store. Throws for an unknown store.
std::string ofStore(const Platform* store, const std::string& android, const std::string& ios,
                    const std::string& amazon);

/// Describes a build for phones.
class MobProfile {
 public:
  virtual ~MobProfile() = default;
  /// Returns the facts about the running program, such as its version and its page in the store. Null if the
  /// program was not built for phones.
  static MobProfile* current();

  // The program's version in each store.
  virtual std::string androidVersion() const = 0;
  virtual std::string iosVersion() const = 0;
  virtual std::string amazonVersion() const = 0;
  /// The running program's version. It depends on the store from which the program was installed.
  std::string version() const;
  /// Sets the addresses from which this version of the program downloads its content.
  void locateContent() const;

  /// the library of the social network; null for a build without one
  virtual Ref<FBEngine> createFBEngine() = 0;
  virtual Ref<PushEngine> createPushEngine() = 0;
  virtual Ref<RateEngine> createRateEngine() = 0;

  virtual std::string appLink() const = 0;  ///< the app's page in the store
  virtual std::string appId() const = 0;    ///< the app's id in the store
  virtual void statsReadCallback(const Stats& stats) {}
  /// When true, everything stored on the device is deleted at the start.
  virtual bool resetLocalStore() const { return false; }
  /// The permissions that a social login asks for, separated by commas.
  virtual std::string getFBPermissions() const = 0;

  /// The page of an app in a store. Throws for an unknown store.
  static std::string appLink(const Platform& store, const std::string& appId);
};

}  // namespace mob
