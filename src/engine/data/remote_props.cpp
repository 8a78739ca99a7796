/*
 * Keeps the newest set of named values from the server in `RemoteProps::ME`, where `IpRouter`
 * looks up a host name as the key to its replacement. Without values or without an entry for the
 * host, the name stays as it is.
 */
#include "engine/data/remote_props.h"

#include "engine/net/data_source.h"
#include "qorbin/log/utils.h"

namespace engine {

Propx& Propx::withProp(const std::string& key, const Value& value) {
  props.put(key, value.toText());
  return *this;
}

void Propx::fields(Fields& f) {
  f.pairs("props", props, [&](std::string& key, Value& value) {
    f.text("key", key);
    f.value("value", value);
  });
}

std::string Propx::toString() { return std::string(classOf(*this)) + "[" + props.toString() + "]"; }

void RemoteProps::execute(const Ref<RemoteProps>& received) { ME = received; }
std::string RemoteProps::toString() { return "RemoteProps[" + std::to_string(props.size()) + "]"; }

std::string IpRouter::route(const std::string& host) const {
  // One success of IPv4 outweighs any failure, earlier or later, and keeps the names unchanged.
  if (routingIpV4()) return host;
  if (!RemoteProps::ME) {
    Utils::log("REFACTORIP nullprops " + host);
    return host;
  }
  auto* entry = RemoteProps::ME->props.find(host);
  if (!entry || entry->isNull()) {
    Utils::log("REFACTORIP ROUTING UNMAPPED " + host);
    return host;
  }
  std::string other = entry->toText();
  if (other != host) Utils::log("REFACTORIP ROUTING IPV6 " + host + " => " + other);
  return other;
}

InetAddress& IpRouter::routeAddress(InetAddress& address) const {
  // Changes the caller's own address and returns that same object.
  address.host = route(address.host);
  return address;
}

}  // namespace engine
