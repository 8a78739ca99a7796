#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

class Lobby : public Component {};

}  // namespace varlo
