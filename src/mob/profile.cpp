#include "mob/profile.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/context/profile.h"
#include "mob/context.h"
#include "platform/data/unicode.h"
#include "qorbin/log/errors.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"

namespace mob {

namespace {

/// Each store has its own setting, version, address. A computer counts as the Android store.
template <class T>
const T& ofStore(const Platform* store, const T& android, const T& ios, const T& amazon) {
  if (!store || store == &Platform::Android) return android;
  if (store == &Platform::IOS) return ios;
  if (store == &Platform::Amazon) return amazon;
  throw MorveskError("invalid store:" + store->toString());
}

}  // namespace

void putSettings(const SettingList& settings, bool force) {
  auto& props = Utils::props();
  for (const auto& [key, value] : settings) {
    if (force || !props.asStringOrNull(key)) props.put(key, value);
  }
}

MobProfile* MobProfile::current() {
  auto* services = MorveskContext::ME->platformServices();
  return services ? dynamic_cast<MobProfile*>(&services->profile()) : nullptr;
}

std::string MobProfile::version() const {
  return ofStore(MobContext::ME->store, androidVersion(), iosVersion(), amazonVersion());
}

void MobProfile::locateContent() const {
  auto& context = *MobContext::ME;
  const Platform& store = context.store ? *context.store : Platform::Android;
  context.version = version();
  std::string folder = Utils::props().asString("staticUrl") + "/mobile/" + lowerCase(store.id()) + "/v" +
                       context.version + "/";
  context.baseZipPath = folder + context.contentsPath();
  context.subversionPath = folder + "version.txt";
}

std::string MobProfile::appLink(const Platform& store, const std::string& appId) {
  std::string setting = ofStore<std::string>(&store, "AndroidBaseLink", "IosBaseLink", "AmazonBaseLink");
  return Utils::props().asString(setting) + appId;
}

}  // namespace mob
