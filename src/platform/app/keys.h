#pragma once

#include <SDL_keycode.h>

namespace platform {

/// The game's code for a key, or 0 when there is none.
int keyCodeOf(SDL_Keycode key);

}  // namespace platform
