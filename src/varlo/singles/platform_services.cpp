#include "varlo/singles/platform_services.h"

#include "varlo/singles/context.h"

namespace varlo {

SinglesPlatformServices::SinglesPlatformServices(Ref<SinglesProfile> profile)
    : PhonePlatformServices(*SinglesContext::ME->platform), profile_(std::move(profile)) {
  putLinks(true);
}

}  // namespace varlo
