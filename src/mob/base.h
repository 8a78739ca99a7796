#pragma once

#include "view/base.h"

namespace mob {
using namespace view;
}  // namespace mob
