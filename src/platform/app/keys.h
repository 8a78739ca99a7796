#pragma once

#include <SDL_keycode.h>

namespace platform {

/// The code under which the game knows a key; 0 for a key that has none.
int keyCodeOf(SDL_Keycode key);

}  // namespace platform
