#include "domain/navigation/screens.h"

#include <algorithm>

#include "qorbin/log/utils.h"

namespace domain {

void InvocationPreTaskBean::process(const Ref<MultiSemaphore>& gate) {
  gate_ = gate;
  Utils::log("PROCESSING " + id_);
  work_();
}

void InvocationPreTaskBean::invoke() {
  auto gate = std::exchange(gate_, nullptr);
  if (!gate) return;
  Utils::log("INVOKING " + id_);
  gate->release(this);
}

bool PrimaryScreen::checkVoiceLocale(const Locale& locale) const {
  return std::ranges::find(voiceLocales, &locale) != voiceLocales.end();
}

}  // namespace domain
