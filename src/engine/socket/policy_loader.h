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

/// Asks the server of a lasting connection for its policy file, on a connection of its own: the question and
/// the answer each end with a zero byte. This program runs in no sandbox, so no connection waits for the answer.
class PolicyLoader : public Object {
 public:
  static inline One<PolicyLoader> ME;
  static constexpr double TIMEOUT = 12000;  ///< for the whole handshake, in milliseconds
  static constexpr std::size_t LONGEST_POLICY = 20 * 1024;

  /// Of "xmlsocket://host:port"; any other address throws. One that is being asked is not asked twice.
  void load(const std::string& policyUrl);
  /// What that address has answered last; "" when it never has.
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
