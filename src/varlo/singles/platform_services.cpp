#include "varlo/singles/platform_services.h"

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "mob/context.h"
#include "mob/loaders/loader_splash.h"
#include "varlo/singles/context.h"

namespace varlo {

MobSinglesPlatformServices::MobSinglesPlatformServices(Ref<SinglesProfile> profile)
    : PhonePlatformServices(*SinglesContext::ME->platform), profile_(std::move(profile)) {
  putLinks(true);
}

void MobSinglesPlatformServices::killApp(bool reload) {
  auto* shell = MobContext::ME->mainShell;
  auto* loader = shell ? shell->loader() : nullptr;
  loader ? loader->retry() : PhonePlatformServices::killApp(reload);
}

void MobSinglesPlatformServices::presentFacebookPageOrProfile(const std::string& address) {
  VarloContext::ME->navigator()->navigateTo(address);
}

}  // namespace varlo
