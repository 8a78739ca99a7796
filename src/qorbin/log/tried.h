#pragma once

#include <source_location>

#include "qorbin/log/utils.h"

namespace qorbin {

/// Runs a step whose failure must not keep the next one from running: it is reported as not fatal. Answers
/// whether the step ended well. Where work enters the program `guarded` stands instead.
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
