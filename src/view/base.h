#pragma once

#include "domain/base.h"
#include "platform/core/singleton.h"

namespace view {

using namespace domain;
using enum platform::Key;  // so that screens can write {{X, 150}} instead of {{Key::X, 150}}

}  // namespace view
