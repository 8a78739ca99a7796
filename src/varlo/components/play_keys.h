#pragma once

#include <vector>

namespace varlo {

/// Down, enter, keypad enter and space press the button that plays on, and what lies over it.
inline const std::vector<int> PLAY_KEYS{40, 13, 108, 32};

}  // namespace varlo
