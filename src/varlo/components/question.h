#pragma once

#include <string>

#include "varlo/base.h"

namespace varlo {

/// Asks before the player does something that cannot be taken back. The device keeps the answers away from his
/// hand, so the button that leads here may even lie where he has opened its page. `agreed` is called after a yes.
void askFirst(const std::string& question, Callback<> agreed);

}  // namespace varlo
