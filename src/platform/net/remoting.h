#pragma once

#include <string>

#include "platform/amf/amf.h"
#include "platform/core/loop.h"
#include "platform/data/bytes.h"

namespace platform {

/// A message of a remoting packet, which is a call or an answer. In a call, `target` is the method, and
/// `response` is a name such as "/1". The target of the answer begins with this name: "/1/onResult".
struct RemotingMessage {
  std::string target;
  std::string response;
  Value body;
};

/// Writes the packet for a call. The call's argument is written in AMF3.
Bytes writeRemotingCall(const RemotingMessage& call, const AmfAliases& aliases = *AmfAliases::ME);
Bytes writeRemotingAnswers(const std::vector<RemotingMessage>& answers,
                           const AmfAliases& aliases = *AmfAliases::ME);
/// How much a packet may hold, with all its messages.
struct RemotingLimits {
  std::size_t messages = 0xFFFF;
  AmfBudget budget;
};
/// Reads the messages of a packet. Throws an `Error` when the packet is damaged, or holds more than it may.
std::vector<RemotingMessage> readRemoting(ByteView packet, const AmfAliases& aliases = *AmfAliases::ME,
                                          RemotingLimits limits = {});

/// The result of a call.
struct RemotingAnswer {
  enum Outcome {
    RESULT,          ///< the method has succeeded, and `body` is its result
    STATUS,          ///< the server reports an error, and `body` describes it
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

/// Calls a method of the server at the address `gateway`. Calls `done` with the answer, but never before this
/// function has returned.
Ref<Job> callRemote(const std::string& gateway, const std::string& method, const Value& argument,
                    Callback<const RemotingAnswer&> done);

}  // namespace platform
