#pragma once

#include "qorbin/base.h"

namespace engine {
using namespace qorbin;
}  // namespace engine
