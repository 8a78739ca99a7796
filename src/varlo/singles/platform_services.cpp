#include "varlo/singles/platform_services.h"

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "varlo/singles/context.h"

namespace varlo {

MobSinglesPlatformServices::MobSinglesPlatformServices(Ref<SinglesProfile> profile)
    : PhonePlatformServices(*SinglesContext::ME->platform), profile_(std::move(profile)) {
  putLinks(true);
}

/// Returns only the device's language. This program has no menu in which the player could leave that of an
/// earlier start again.
std::vector<std::string> MobSinglesPlatformServices::getCachedLocales() const {
  return {"", PhonePlatformServices::getCachedLocales().back()};
}

void MobSinglesPlatformServices::presentFacebookPageOrProfile(const std::string& address) {
  VarloContext::ME->navigator()->navigateTo(address);
}

}  // namespace varlo
