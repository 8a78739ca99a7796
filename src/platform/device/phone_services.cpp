#include "platform/device/phone_services.h"

#include <SDL_clipboard.h>
#include <SDL_stdinc.h>

#include "platform/device/dialogs.h"

namespace platform {

std::string PhoneServices::clipboard() const {
  char* text = SDL_GetClipboardText();
  std::string copy = text ? text : "";
  SDL_free(text);
  return copy;
}

void PhoneServices::clipboard(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

void PhoneServices::share(const std::string& text) {
  clipboard(text);
  Dialogs::ME->nativeOKPopup("", "The text was copied. Paste it wherever you want to share it.", "OK");
}

}  // namespace platform
