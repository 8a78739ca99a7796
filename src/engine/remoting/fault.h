#pragma once

#include <string>

#include "engine/base.h"

namespace platform {
struct RemotingAnswer;
}

namespace engine {

/// Tells why a call has failed.
struct Fault {
  static constexpr const char* FAULT = "fault_event";                  ///< the server has reported an error
  static constexpr const char* CONNECTION_ERROR = "connection_error";  ///< the server could not be reached

  static Fault from(const RemotingAnswer& answer);

  std::string type;
  std::string code;
  std::string message;

  std::string toString() const;
};

}  // namespace engine
