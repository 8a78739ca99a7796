#pragma once

#include <exception>
#include <string>
#include <vector>

#include "platform/core/callback.h"

namespace platform {

/// The base of all errors that the program throws.
class Error : public std::exception {
 public:
  explicit Error(std::string message, int id = 0, std::string name = "Error");
  const char* what() const noexcept override { return message.c_str(); }

  int id;
  std::string name;
  std::string message;
  std::vector<void*> stack;  ///< the calls that have led to it
};

/// Sets the function that gets all uncaught errors. The start-up sets it; until then they are printed to the
/// error output.
void listenUncaught(Callback<const Error&> listener);
void reportUncaught(const std::exception& error) noexcept;

/// Runs work and reports its errors instead of letting them through. Use this where work enters the program:
/// for events, timers, touches, answers. False when there was an error.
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
