#pragma once

#include <string>

#include "platform/amf/amf.h"
#include "platform/core/loop.h"
#include "platform/data/bytes.h"

namespace platform {

/// A message of a remoting packet: a call, with its target and the name for the answer, or an answer.
struct RemotingMessage {
  std::string target;
  std::string response;
  Value body;
};

/// Writes the packet for a call. Its value is in AMF3.
Bytes writeRemotingCall(const RemotingMessage& call, const AmfAliases& aliases = *AmfAliases::ME);
Bytes writeRemotingAnswers(const std::vector<RemotingMessage>& answers,
                           const AmfAliases& aliases = *AmfAliases::ME);
/// Reads a packet. Throws an `Error` when it is damaged. The body of a call is its only argument.
std::vector<RemotingMessage> readRemoting(ByteView packet, const AmfAliases& aliases = *AmfAliases::ME);

/// The result of a call.
struct RemotingAnswer {
  enum Outcome {
    RESULT,          ///< `body` is the method's result
    STATUS,          ///< `body` is the gateway's status object
    CONNECT_FAILED,  ///< the server could not be reached
    CALL_FAILED,     ///< the call was refused, or the answer is invalid
    IO_ERROR,
    SECURITY_ERROR,
    ASYNC_ERROR,
  };
  Outcome outcome = RESULT;
  Value body;
  std::string text;  ///< describes the failure

  /// The kind of failure: "connect.failed" or "call.failed". Empty for the other outcomes.
  std::string_view code() const;
};

/// Calls a method of a gateway with one argument. The argument is written at once, so it may change
/// afterwards. Answers in a later turn.
Ref<Job> callRemote(const std::string& gateway, const std::string& method, const Value& argument,
                    Callback<const RemotingAnswer&> done);

}  // namespace platform
