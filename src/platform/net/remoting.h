#pragma once

#include <string>

#include "platform/amf/amf.h"
#include "platform/core/loop.h"
#include "platform/data/bytes.h"

namespace platform {

/// One message of a remoting packet: a call (its target and the name to answer to) or an answer to one.
struct RemotingMessage {
  std::string target;
  std::string response;
  Value body;
};

/// The packet around AMF3 values in which calls and answers travel.
Bytes writeRemotingCall(const RemotingMessage& call, const AmfAliases& aliases = *AmfAliases::ME);
Bytes writeRemotingAnswers(const std::vector<RemotingMessage>& answers,
                           const AmfAliases& aliases = *AmfAliases::ME);
/// Throws an `Error` on a damaged packet. The body of a call is its one argument.
std::vector<RemotingMessage> readRemoting(ByteView packet, const AmfAliases& aliases = *AmfAliases::ME);

/// How a call ended.
struct RemotingAnswer {
  enum Outcome {
    RESULT,          ///< `body` is what the method answered
    STATUS,          ///< `body` is the gateway's status object
    CONNECT_FAILED,  ///< nobody there
    CALL_FAILED,     ///< refused, or an answer that makes no sense
    IO_ERROR,
    SECURITY_ERROR,
    ASYNC_ERROR,
  };
  Outcome outcome = RESULT;
  Value body;
  std::string text;  ///< of the failure

  /// "connect.failed" and "call.failed"; empty for the other outcomes.
  std::string_view code() const;
};

/// Calls a method behind a gateway with one argument. The argument is written at once; the answer comes on a
/// later turn.
Ref<Job> callRemote(const std::string& gateway, const std::string& method, const Value& argument,
                    Callback<const RemotingAnswer&> done);

}  // namespace platform
