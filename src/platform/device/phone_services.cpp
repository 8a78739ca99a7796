#include "platform/device/phone_services.h"

#include <csignal>

#include <SDL_clipboard.h>
#include <SDL_stdinc.h>
#include <sys/time.h>

#include "platform/data/form.h"
#include "platform/device/device_info.h"
#include "platform/device/dialogs.h"

namespace platform {

namespace {

/// As long as this lives, SDL waits up to a second for the text that another program has copied. On Wayland it
/// gives up after 14 ms, and a busy program needs more. But SDL counts anew when a signal interrupts it, so this
/// sends it some.
class Patience {
 public:
  Patience() {
    left_ = 1000 / PAUSE;
    struct sigaction interrupt {};
    interrupt.sa_handler = [](int) {
      left_ = left_ - 1;
      if (left_ == 0) interruptEvery(0);
    };
    sigaction(SIGALRM, &interrupt, &before_);
    interruptEvery(PAUSE);
  }
  ~Patience() {
    interruptEvery(0);
    sigaction(SIGALRM, &before_, nullptr);
  }

 private:
  static constexpr int PAUSE = 5;  ///< between two signals, in milliseconds
  static void interruptEvery(int milliseconds) {
    itimerval pauses{};
    pauses.it_value.tv_usec = pauses.it_interval.tv_usec = milliseconds * 1000;
    setitimer(ITIMER_REAL, &pauses, nullptr);
  }
  static inline volatile std::sig_atomic_t left_ = 0;
  struct sigaction before_ {};
};

}  // namespace

std::string PhoneServices::clipboard() const {
  Patience patience;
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
