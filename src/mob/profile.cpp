/*
 * Chooses texts by store and derives the addresses of a phone build from them. `ofStore` decides
 * both the version and the name of the link setting. `locateContent` writes that version into the
 * shared `MobContext` and then builds the download paths from it.
 */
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

// Stores are compared by address, so a copy of `Platform::IOS` matches nothing and throws.
std::string ofStore(const Platform* store, const std::string& android, const std::string& ios,
                    const std::string& amazon) {
  if (!store || store == &Platform::Android) return android;
  if (store == &Platform::IOS) return ios;
  if (store == &Platform::Amazon) return amazon;
  throw MorveskError("invalid store:" + store->toString());
}

void putSettings(const SettingList& settings, bool force) {
  auto& props = Utils::props();
  for (const auto& [key, value] : settings) {
    // If the list has a key twice, the last value wins with `force`.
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
  // This must come before the folder is built, because the folder contains it: version 2.1 gives a
  // path that ends in `/v2.1/version.txt`.
  context.version = version();
  std::string folder = Utils::props().asString("staticUrl") + "/mobile/" + lowerCase(store.id()) + "/v" +
                       context.version + "/";
  context.baseZipPath = folder + context.contentsPath();
  context.subversionPath = folder + "version.txt";
}

std::string MobProfile::appLink(const Platform& store, const std::string& appId) {
  std::string setting = ofStore(&store, "AndroidBaseLink", "IosBaseLink", "AmazonBaseLink");
  // The id follows without a separator, so the setting must end with whatever belongs between
  // them.
  return Utils::props().asString(setting) + appId;
}

}  // namespace mob
