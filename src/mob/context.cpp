#include "mob/context.h"

#include "platform/data/unicode.h"
#include "qorbin/statics.h"

namespace mob {

std::string MobContext::idOf(std::string_view kind, int scale) {
  return lowerCase(kind) + "x" + std::to_string(scale);
}

std::string MobContext::contentsId() const { return idOf(Statics::BASE_ASSETS_ID, Statics::BASE_SCALE); }

}  // namespace mob
