/*
 * Builds and prints a server address; an empty host throws, while the port is taken as it comes.
 */
#include "engine/net/data_source.h"

#include "qorbin/log/errors.h"

namespace engine {

InetAddress::InetAddress(std::string host, int port) : host(std::move(host)), port(port) {
  // Checks the member, because the parameter of that name has been moved from.
  if (this->host.empty()) throw MorveskError("no host");
}

void InetAddress::fields(Fields& f) {
  f.text("host", host);
  f.int32("port", port);
}

std::string InetAddress::toString() { return "InetAddress[" + host + ":" + std::to_string(port) + "]"; }

}  // namespace engine
