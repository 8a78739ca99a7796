#include "mob/context.h"

#include "platform/data/unicode.h"
#include "qorbin/statics.h"

namespace mob {

std::string MobContext::contentsId() const {
  return lowerCase(Statics::BASE_ASSETS_ID) + "x" + std::to_string(Statics::BASE_SCALE);
}

}  // namespace mob
