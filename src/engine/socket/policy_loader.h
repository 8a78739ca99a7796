#pragma once

#include <map>
#include <string>

#include "engine/base.h"
#include "platform/core/singleton.h"

namespace platform {
class Socket;
}
namespace qorbin {
class UTimer;
}

namespace engine {

/// Loads the policy file of a socket server, over a separate connection. The file tells programs in a browser
/// whether they may connect to the server.
class PolicyLoader : public Object {
 public:
  static inline Singleton<PolicyLoader> ME;
  static constexpr double TIMEOUT = 12;  ///< seconds until the server must have answered
  static constexpr std::size_t LONGEST_POLICY = 20 * 1024;

  /// Asks a server for its policy file, which says whether programs in a browser may connect to it. The
  /// address must have the form "xmlsocket://host:port".
  void load(const std::string& policyUrl);
  /// The file that says whether programs in a browser may connect to the server at `policyUrl`. "" when it
  /// has not arrived.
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
