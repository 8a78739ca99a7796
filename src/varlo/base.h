#pragma once

#include "mob/base.h"

namespace varlo {
using namespace mob;
}  // namespace varlo
