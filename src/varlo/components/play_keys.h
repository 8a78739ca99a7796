#pragma once

#include <vector>

#include "platform/app/app.h"
#include "varlo/base.h"

namespace varlo {

/// Down, enter, keypad enter and space. They press the play button, and buttons that are shown over it.
inline const std::vector<int> PLAY_KEYS{40, 13, 108, 32};
/// The same keys and the back key. They press what closes a message that has come over the play button.
inline const std::vector<int> CLOSING_KEYS = [] {
  auto keys = PLAY_KEYS;
  keys.push_back(App::BACK);
  return keys;
}();

}  // namespace varlo
