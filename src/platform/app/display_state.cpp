/*
 * Reads and sets full screen on the window whose GL context is current.
 */
#include "platform/app/display_state.h"

#include <SDL.h>

#include "platform/core/error.h"

namespace platform {

bool DisplayState::fullScreen() {
  auto* window = SDL_GL_GetCurrentWindow();
  // Also true after `fullScreen(true)`, because SDL's desktop flag includes this bit.
  return window && (SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN) != 0;
}

void DisplayState::fullScreen(bool on) {
  if (SDL_SetWindowFullscreen(SDL_GL_GetCurrentWindow(), on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0) != 0) {
    throw Error(std::string("no full screen: ") + SDL_GetError());
  }
}

}  // namespace platform
