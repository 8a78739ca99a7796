#pragma once

#include <string>

#include "engine/data/dto.h"
#include "platform/core/one.h"
#include "qorbin/properties.h"

namespace engine {

class InetAddress;

/// A message of named values.
class Propx : public RequestReplyDto {
 public:
  Properties props;

  /// Adds the value as a text.
  Propx& withProp(const std::string& key, const Value& value);

  void fields(Fields& f) override;
  std::string toString() override;
};

/// Changes settings of the player that the server keeps.
class RemotePropsWrite : public Propx {};

/// Named values that the server sends, such as its time and settings for rewards. `IpRouter` also finds here
/// which host name replaces another.
class RemoteProps : public Propx {
 public:
  /// The latest values that have arrived from the server.
  static inline Current<RemoteProps> ME;
  static void execute(const Ref<RemoteProps>& received);

  std::string toString() override;
};

/// Replaces host names by the ones in `RemoteProps`, after a host could not be reached over IPv4.
class IpRouter : public Object {
 public:
  static inline One<IpRouter> ME;

  std::string route(const std::string& host) const;
  /// Replaces the host of the address and returns the address.
  InetAddress& routeAddress(InetAddress& address) const;
  bool routingIpV4() const { return ipv4Succeeded_ || !ipv4Failed_; }
  void failIpV4() { ipv4Failed_ = !ipv4Succeeded_; }
  void passIpV4() { ipv4Succeeded_ = true; }

 private:
  bool ipv4Failed_ = false;
  bool ipv4Succeeded_ = false;
};

}  // namespace engine
