#include "platform/device/links.h"

#include <algorithm>

#include <SDL_misc.h>

#include "platform/device/device_info.h"
#include "platform/device/dialogs.h"

namespace platform {

namespace {

bool begins(const std::string& address, std::string_view scheme) {
  return address.size() > scheme.size() &&
         std::equal(scheme.begin(), scheme.end(), address.begin(),
                    [](char a, char b) { return a == (b >= 'A' && b <= 'Z' ? b - 'A' + 'a' : b); });
}

bool isPage(const std::string& address) {
  std::size_t host = begins(address, "http://") ? 7 : begins(address, "https://") ? 8 : 0;
  bool clean = std::ranges::all_of(address, [](unsigned char c) { return c > ' ' && c != 127; });
  return host && clean && address.find_first_of("/?#", host) != host;
}

}  // namespace

bool Links::open(const std::string& address) {
  if (begins(address, "market://details?id=")) {
    return Dialogs::ME->nativeOKPopup("",
                                      DeviceInfo::ME->says("There is no app store on this computer.",
                                                           "Não há loja de aplicativos neste computador."),
                                      "OK");
  }
  return isPage(address) && launch(address);
}

bool Links::launch(const std::string& address) { return SDL_OpenURL(address.c_str()) == 0; }

}  // namespace platform
