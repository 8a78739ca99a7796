#include "mob/cache/cache.h"

#include "domain/remote_class_registry.h"
#include "domain/varlo_statics.h"
#include "engine/data/reports.h"
#include "engine/net/data_source_dispatcher.h"
#include "mob/classes.h"
#include "mob/device/core_mobile_services.h"
#include "mob/profile.h"
#include "platform/core/clock.h"
#include "qorbin/log/utils.h"

namespace mob {

namespace {

// The items' names on the disk. Changing them would lose what players have stored.
std::string keyOf(const Dto& item) {
  if (dynamic_cast<const VersionTag*>(&item)) return "VersionTag";
  if (dynamic_cast<const MobPlayerProps*>(&item)) return "MobPlayerProps";
  if (dynamic_cast<const CachedUserDumps*>(&item)) return "CachedUserDumps";
  if (dynamic_cast<const CachedProps*>(&item)) return "CachedProps";
  throw MorveskError("this is not kept on the device: " + std::string(classOf(item)));
}

Date now() { return {static_cast<double>(DeviceClock::ME->now())}; }

void fill(MobPlayerProps& fresh) {
  fresh.registerDate(now());
  fresh.mid(Utils::uuid());
}
void fill(CachedProps& fresh) {
  fresh.musicEnabled(true);
  fresh.fxEnabled(true);
}
void fill(Dto&) {}

/// While an object of this class exists, the program uses the protocol version with which the stored items
/// were written. The items must be read with that version, because messages may have other fields in other
/// versions.
class StoredVersion {
 public:
  explicit StoredVersion(const VersionTag& stored) { VersionTag::ME->version(stored.version()); }
  ~StoredVersion() { VersionTag::ME->version(own_); }

 private:
  int own_ = VersionTag::ME->version();
};

}  // namespace

Cache::Cache() {
  MorveskRemoteClassRegistry::registerAllClasses();
  MobRemoteClassRegistry::registerAllClasses();
}

void Cache::initiate() {
  if (std::exchange(initiated_, true)) return;
  guarded([&] {
    auto* profile = MobProfile::current();
    if (!profile || !profile->resetLocalStore()) return;
    Utils::log("Reseting local store");
    localDataSource->reset();
  });
  Utils::log("version:" + std::to_string(VersionTag::ME->version()));
  {
    StoredVersion version(*load<VersionTag>());
    pprops_ = load<MobPlayerProps>();
    userDumps_ = load<CachedUserDumps>();
    cachedProps_ = load<CachedProps>();
  }
  Utils::log("pprops:", pprops_, "cachedProps=", cachedProps_);
  userDumps_->initiate();
  flushAll();
}

template <class T>
Ref<T> Cache::load() {
  auto fresh = make<T>();
  auto item = std::dynamic_pointer_cast<T>(read(keyOf(*fresh)));
  if constexpr (std::derived_from<T, Validatable>) {
    if (item && !item->validate()) item = nullptr;
  }
  if (item) return item;
  fill(*fresh);
  return fresh;
}

Ref<Dto> Cache::read(const std::string& key) {
  try {
    return localDataSource->readDto(key);
  } catch (const std::exception& error) {
    logState();
    Utils::log("corrupted read for " + key);
    Utils::logError(error, false, &reports_);
  }
  try {
    localDataSource->setAside(key);
  } catch (const std::exception& error) {
    Utils::logError(error, false, &reports_);
    kept_.insert(key);
  }
  return nullptr;
}

void Cache::flush(Dto& item) {
  std::string key = keyOf(item);
  if (!initiated_ || kept_.contains(key)) return;
  auto& services = *CoreMobileServices::ME;
  try {
    localDataSource->writeDto(key, item, {&services, &CoreMobileServices::tellNoSpace});
  } catch (const std::exception& error) {
    logState();
    Utils::logErrorToCache("corrupted write for " + item.toString(), &reports_);
    Utils::logError(error, false, &reports_);
    services.tellNoSpace();
  }
}

void Cache::flushAll() {
  if (!initiated_) return;
  flush(*VersionTag::ME);
  flush(*pprops_);
  flush(*userDumps_);
  flush(*cachedProps_);
}

void Cache::logState() {
  Utils::log("version:" + VersionTag::ME->toString(), "store:" + logText(localDataSource),
             "pprops:" + logText(pprops_), "dumps:" + logText(userDumps_));
}

void Cache::cacheUserDump(const Ref<UserDump>& dump) {
  if (userDumps_) userDumps_->add(dump);
}

void Cache::dispatchCachedUserDumps() {
  for (const auto& report : std::exchange(reports_, {})) {
    if (auto dto = std::dynamic_pointer_cast<Dto>(report)) DataSourceDispatcher::ME->sendLogin(dto);
  }
}

}  // namespace mob
