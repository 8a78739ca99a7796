/*
 * Hands web pages to a browser through a child process and shows the address in a dialog when that
 * fails early. `open` sorts out the addresses, and only web pages reach `launch`. It notes each
 * started process in `openers_`, and the first one puts `poll` into the loop for good, which drops
 * those that have ended.
 */
#include "platform/device/links.h"

#include <algorithm>

#include <spawn.h>
#include <sys/wait.h>

#include "platform/core/clock.h"
#include "platform/core/loop.h"
#include "platform/device/device_info.h"
#include "platform/device/dialogs.h"

namespace platform {

namespace {

constexpr double SECONDS_TO_FIND_A_BROWSER = 5;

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
  if (!isPage(address)) return false;
  launch(address);
  return true;
}

/// SDL's own function for opening a page is not used, because it reports success even when no browser can be
/// found.
void Links::launch(const std::string& address) {
  // The arguments must be writable, hence the copies. No command line is built, so a `&` in the
  // address needs no quoting.
  std::string program = "xdg-open", page = address;
  char* arguments[] = {program.data(), page.data(), nullptr};
  pid_t process = 0;
  if (::posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments, environ) != 0) return tell(address);
  openers_.push_back({process, address, DeviceClock::ME->steadySeconds()});
  if (!std::exchange(polled_, true)) Loop::ME->everyTurn({this, &Links::poll});
}

void Links::poll() {
  std::erase_if(openers_, [](const Opener& opener) {
    int status = 0;
    // 0 means that the process still runs. Once it has ended, this call also frees its entry in
    // the process table.
    if (::waitpid(opener.process, &status, WNOHANG) == 0) return false;
    // Some desktops run the browser itself in this process. It may end with an error hours later.
    bool early = DeviceClock::ME->steadySeconds() - opener.began < SECONDS_TO_FIND_A_BROWSER;
    if (status != 0 && early) tell(opener.address);
    return true;
  });
}

void Links::tell(const std::string& address) {
  std::string why = DeviceInfo::ME->says("Your browser didn't open. Here is the page:",
                                         "O navegador não abriu. A página é esta:");
  Dialogs::ME->nativeOKPopup("", why + "\n\n" + address, "OK");
}

}  // namespace platform
