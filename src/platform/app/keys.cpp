#include "platform/app/keys.h"

#include "platform/app/app.h"

namespace platform {

int keyCodeOf(SDL_Keycode key) {
  if (key >= SDLK_a && key <= SDLK_z) return key - SDLK_a + 'A';
  if (key >= SDLK_F1 && key <= SDLK_F12) return key - SDLK_F1 + 112;
  if (key >= SDLK_KP_1 && key <= SDLK_KP_9) return key - SDLK_KP_1 + 97;
  switch (key) {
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
      // no conversion for enter, space, tab and digits, which have the same codes in the game and in the
      // system
      return key > 0 && key < 128 ? key : 0;
  }
}

}  // namespace platform
