#pragma once

#include <string>

#include "engine/base.h"

namespace platform {
struct RemotingAnswer;
}

namespace engine {

/// Why a call has failed, in one form for all reasons.
struct Fault {
  static constexpr const char* FAULT = "fault_event";                  ///< the server reports it
  static constexpr const char* CONNECTION_ERROR = "connection_error";  ///< the call did not go through

  static Fault from(const RemotingAnswer& answer);

  std::string type;
  std::string code;
  std::string message;

  std::string toString() const;
};

}  // namespace engine
