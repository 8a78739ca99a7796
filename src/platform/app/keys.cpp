#include "platform/app/keys.h"

#include "platform/app/app.h"

namespace platform {

int keyCodeOf(const SDL_Keysym& pressed) {
  constexpr SDL_Keycode FIRST_GREEK = 0x370;  // before it are the letters of all Latin alphabets
  SDL_Keycode key = pressed.sym;
  if (key >= SDLK_a && key <= SDLK_z) return key - SDLK_a + 'A';
  // On a Greek or Russian keyboard, Control+C is pressed where other keyboards have the letter C.
  if (key >= FIRST_GREEK && key < SDLK_SCANCODE_MASK && pressed.scancode >= SDL_SCANCODE_A &&
      pressed.scancode <= SDL_SCANCODE_Z) {
    return pressed.scancode - SDL_SCANCODE_A + 'A';
  }
  if (key >= SDLK_0 && key <= SDLK_9) return key;
  if (key >= SDLK_F1 && key <= SDLK_F12) return key - SDLK_F1 + 112;
  if (key >= SDLK_KP_1 && key <= SDLK_KP_9) return key - SDLK_KP_1 + 97;
  switch (key) {
    case SDLK_RETURN:
    case SDLK_SPACE:
    case SDLK_TAB:
    case SDLK_BACKSPACE:
      return key;  // the game's codes for these are the system's
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
      return App::BACK;
    case SDLK_KP_ENTER:
      return 108;
    case SDLK_KP_0:
      return 96;
    case SDLK_LEFT:
      return 37;
    case SDLK_UP:
      return 38;
    case SDLK_RIGHT:
      return 39;
    case SDLK_DOWN:
      return 40;
    case SDLK_PAGEUP:
      return 33;
    case SDLK_PAGEDOWN:
      return 34;
    case SDLK_END:
      return 35;
    case SDLK_HOME:
      return 36;
    case SDLK_INSERT:
      return 45;
    case SDLK_DELETE:
      return 46;
    case SDLK_LSHIFT:
    case SDLK_RSHIFT:
      return 16;
    case SDLK_LCTRL:
    case SDLK_RCTRL:
      return 17;
    case SDLK_LALT:
    case SDLK_RALT:
      return 18;
    case SDLK_LGUI:
    case SDLK_RGUI:
      return 91;
    default:
      // Do not return the code of a character here: a full stop has that of the delete key.
      return 0;
  }
}

}  // namespace platform
