#include "varlo/singles/platform_services.h"

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "varlo/singles/context.h"

namespace varlo {

MobSinglesPlatformServices::MobSinglesPlatformServices(Ref<SinglesProfile> profile)
    : PhonePlatformServices(*SinglesContext::ME->platform), profile_(std::move(profile)) {
  putLinks(true);
}

void MobSinglesPlatformServices::presentFacebookPageOrProfile(const std::string& address) {
  VarloContext::ME->navigator()->navigateTo(address);
}

}  // namespace varlo
