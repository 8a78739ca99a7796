#pragma once

#include <exception>
#include <string>

#include "platform/core/callback.h"

namespace platform {

/// What breaks a rule is thrown as one of these.
class Error : public std::exception {
 public:
  explicit Error(std::string message, int id = 0, std::string name = "Error")
      : id(id), name(std::move(name)), message(std::move(message)) {}
  const char* what() const noexcept override { return message.c_str(); }

  int id;
  std::string name;
  std::string message;
};

/// Where errors end that nobody caught. One listener, set by the start-up; until then they go to the error
/// output.
void listenUncaught(Callback<const Error&> listener);
void reportUncaught(const std::exception& error) noexcept;

/// Runs work at an edge where it enters the program: an event, a timer, a touch, an answer. An error is
/// reported once and the caller goes on. Answers whether the work ended well.
template <class Work>
bool guarded(Work&& work) noexcept {
  try {
    work();
    return true;
  } catch (const std::exception& error) {
    reportUncaught(error);
  } catch (...) {
    reportUncaught(Error("an unknown error"));
  }
  return false;
}

}  // namespace platform
