#pragma once

#include <vector>

namespace varlo {

/// Down, enter, keypad enter and space. They press the play button, and buttons that are shown over it.
inline const std::vector<int> PLAY_KEYS{40, 13, 108, 32};

}  // namespace varlo
