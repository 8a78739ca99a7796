/*
 * Writes a description of the device and the program into the fields of a request. Most device
 * facts are packed into the single field `details` as "key=value" pairs.
 */
#include "mob/device/player_stats.h"

#include "domain/varlo_statics.h"
#include "mob/context.h"
#include "mob/device/core_mobile_services.h"
#include "platform/device/device_info.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"

namespace mob {

void MobPlayerStats::fields(Fields& f) {
  auto& device = *DeviceInfo::ME;
  std::int32_t version = VersionTag::ME->version();
  f.int32("version", version);
  // The first part already contains `os` from `DeviceInfo`; `OS` comes from `MobContext` and
  // differs only in case.
  std::string details = CoreMobileServices::ME->getDeviceDetailsURL() + "&language=" + device.locale() +
                        "&OS=" + MobContext::ME->osVersion;
  for (auto [name, text] : std::initializer_list<std::pair<const char*, std::string>>{
           {"cpu", device.processor()},
           {"os", device.system()},
           {"runtime", device.runtimeVersion()},
           {"details", details},
           {"client", Utils::props().asStringOrNull("version").value_or("")}}) {
    std::string value = text;
    f.text(name, value);
  }
}

}  // namespace mob
