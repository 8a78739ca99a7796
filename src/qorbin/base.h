#pragma once

#include "platform/core/value.h"

/// Each layer of the game sees the names of the layers below it.
namespace qorbin {
using namespace platform;
}  // namespace qorbin
