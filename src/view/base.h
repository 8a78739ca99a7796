#pragma once

#include "domain/base.h"
#include "platform/core/one.h"

namespace view {

using namespace domain;
using enum platform::Key;  // so that a screen reads {{X, 150}, {Y, 50}}

}  // namespace view
