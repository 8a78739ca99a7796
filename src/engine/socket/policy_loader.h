#pragma once

#include <map>
#include <string>

#include "engine/base.h"
#include "platform/core/one.h"

namespace platform {
class Socket;
}
namespace qorbin {
class UTimer;
}

namespace engine {

/// Asks a socket server for its policy file, over a separate connection. The question and the answer both end
/// with a zero byte. The file tells programs in a browser whether they may connect to the server. This
/// program need not obey it, so it connects without waiting for the answer.
class PolicyLoader : public Object {
 public:
  static inline One<PolicyLoader> ME;
  static constexpr double TIMEOUT = 12000;  ///< time limit for the whole handshake, in milliseconds
  static constexpr std::size_t LONGEST_POLICY = 20 * 1024;

  /// Asks the server at an address such as "xmlsocket://host:port" for its policy file. Throws when the
  /// address has another form. Does nothing while a question to the same address is open.
  void load(const std::string& policyUrl);
  /// The latest answer from that address, or "" when there is none.
  std::string policy(const std::string& policyUrl) const;

 private:
  struct Handshake {
    Ref<Socket> socket;
    Ref<UTimer> timeout;
    std::string answer;
  };

  void receive(const std::string& policyUrl);
  void end(const std::string& policyUrl, const std::string& how);

  std::map<std::string, Handshake> handshakes_;
  std::map<std::string, std::string> policies_;
};

}  // namespace engine
