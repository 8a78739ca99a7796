#pragma once

#include <source_location>

#include "qorbin/log/utils.h"

namespace qorbin {

/// Runs a step whose error must not stop the steps after it. The error is reported as not fatal, and the
/// result is false. For events, timers and other places where work enters the program use `guarded`.
template <class Step>
bool tried(Step&& step, std::source_location where = std::source_location::current()) {
  try {
    step();
    return true;
  } catch (const std::exception& error) {
    Utils::logError(error, false, nullptr, where);
    return false;
  }
}

}  // namespace qorbin
