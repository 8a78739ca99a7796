#pragma once

#include <SDL_keyboard.h>

namespace platform {

/// The code that `KeyEvent` has for a key of the keyboard. 0 for a key that the game cannot use, such as a full
/// stop.
int keyCodeOf(const SDL_Keysym& pressed);

}  // namespace platform
