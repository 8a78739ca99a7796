#pragma once

#include "engine/base.h"

namespace domain {
using namespace engine;
}  // namespace domain
