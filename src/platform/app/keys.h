#pragma once

#include <SDL_keycode.h>

namespace platform {

/// The code that `KeyEvent` has for a key of the keyboard. 0 for a key without a code.
int keyCodeOf(SDL_Keycode key);

}  // namespace platform
