#include "platform/core/error.h"

#include <cstdio>

#include <execinfo.h>

namespace platform {

Error::Error(std::string message, int id, std::string name)
    : id(id), name(std::move(name)), message(std::move(message)), stack(32) {
  stack.resize(static_cast<std::size_t>(backtrace(stack.data(), static_cast<int>(stack.size()))));
}

namespace {

Callback<const Error&>& uncaughtListener() {
  static Callback<const Error&> listener;
  return listener;
}

}  // namespace

void listenUncaught(Callback<const Error&> listener) { uncaughtListener() = std::move(listener); }

void reportUncaught(const std::exception& error) noexcept {
  try {
    auto* known = dynamic_cast<const Error*>(&error);
    if (uncaughtListener()) {
      uncaughtListener()(known ? *known : Error(error.what()));
      return;
    }
  } catch (...) {
    // The function that receives uncaught errors has failed itself. The line below still prints the original
    // error.
  }
  std::fprintf(stderr, "uncaught error: %s\n", error.what());
}

}  // namespace platform
