#include "platform/device/phone_services.h"

#include <SDL_clipboard.h>
#include <SDL_stdinc.h>

#include "platform/data/form.h"
#include "platform/device/device_info.h"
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
  Dialogs::ME->nativeOKPopup(
      "",
      DeviceInfo::ME->says("The text was copied. Paste it wherever you want to share it.",
                           "O texto foi copiado. Cole onde quiser compartilhar."),
      "OK");
}

bool AttributionService::cameBy(const std::string& link) {
  auto query = link.find('?');
  auto form =
      query == std::string::npos ? std::nullopt : Form::read(std::string_view(link).substr(query + 1));
  const auto* campaign = form ? form->get("c") : nullptr;
  if (campaign) campaign_ = *campaign;
  return campaign;
}

}  // namespace platform
