#pragma once

#include <string>

#include "engine/data/dto.h"
#include "platform/core/singleton.h"
#include "qorbin/properties.h"

namespace engine {

class InetAddress;

/// A message without fixed fields: it carries any list of names and values.
class Propx : public RequestReplyDto {
 public:
  Properties props;

  /// Adds the value as a text.
  Propx& withProp(const std::string& key, const Value& value);

  void fields(Fields& f) override;
  std::string toString() override;
};

/// Asks the server to store changed settings of the player, such as the language.
class RemotePropsWrite : public Propx, public Resendable, public Ordered {};

/// Named values that the server sends, such as its time, settings for rewards, and the host names that
/// `IpRouter` uses in place of others.
class RemoteProps : public Propx {
 public:
  /// The latest values from the server, such as its time and the settings for rewards.
  static inline Current<RemoteProps> ME;
  static void execute(const Ref<RemoteProps>& received);

  std::string toString() override;
};

/// When IPv4 does not work, replaces the servers' host names by other ones, which work over IPv6.
class IpRouter : public Object {
 public:
  static inline Singleton<IpRouter> ME;

  std::string route(const std::string& host) const;
  /// When IPv4 has failed, replaces the host name in the address by the one for IPv6. The server sends a list
  /// of these names.
  InetAddress& routeAddress(InetAddress& address) const;
  bool routingIpV4() const { return ipv4Succeeded_ || !ipv4Failed_; }
  void failIpV4() { ipv4Failed_ = !ipv4Succeeded_; }
  void passIpV4() { ipv4Succeeded_ = true; }

 private:
  bool ipv4Failed_ = false;
  bool ipv4Succeeded_ = false;
};

}  // namespace engine
