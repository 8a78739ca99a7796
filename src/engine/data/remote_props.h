#pragma once

#include <string>

#include "engine/data/dto.h"
#include "platform/core/one.h"
#include "qorbin/properties.h"

namespace engine {

class InetAddress;

/// Named values, sent as they are.
class Propx : public RequestReplyDto {
 public:
  Properties props;

  /// Stores the value's text.
  Propx& withProp(const std::string& key, const Value& value);

  void fields(Fields& f) override;
  std::string toString() override;
};

/// The player changes settings that the server keeps.
class RemotePropsWrite : public Propx {};

/// What the server tunes: its time, rewards, the routes to its hosts.
class RemoteProps : public Propx {
 public:
  /// The latest that has come.
  static inline Current<RemoteProps> ME;
  static void execute(const Ref<RemoteProps>& received);

  std::string toString() override;
};

/// Leads to other hosts, as the remote props name them, once the usual ones could not be reached over IPv4.
class IpRouter : public Object {
 public:
  static inline One<IpRouter> ME;

  std::string route(const std::string& host) const;
  /// Routes its host, and answers it.
  InetAddress& routeAddress(InetAddress& address) const;
  bool routingIpV4() const { return ipv4Succeeded_ || !ipv4Failed_; }
  void failIpV4() { ipv4Failed_ = !ipv4Succeeded_; }
  void passIpV4() { ipv4Succeeded_ = true; }

 private:
  bool ipv4Failed_ = false;
  bool ipv4Succeeded_ = false;
};

}  // namespace engine
