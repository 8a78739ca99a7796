#pragma once

#include "platform/core/value.h"

/// Code in `qorbin` can use the names of `platform`, the layer below it, without a prefix.
namespace qorbin {
using namespace platform;
}  // namespace qorbin
