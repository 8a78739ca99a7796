/*
 * Listens on a free local port and plays the other end of a connection. A test reads `port`, lets
 * the game connect, and repeats `accept` until it returns true; after that it can talk with `say`
 * and `heard`.
 */
#pragma once

#include <string>
#include <utility>
#include <vector>

#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include "support/bytes.h"

/// A server that takes one connection at a time and never blocks.
class Peer {
 public:
  Peer() : listener_(::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0)) {
    // The port is left at zero, so the system picks a free one. `getsockname` then tells which.
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    ::bind(listener_, reinterpret_cast<sockaddr*>(&address), size);
    ::listen(listener_, 5);
    ::getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
    port = ntohs(address.sin_port);
  }
  ~Peer() {
    hangUp();
    ::close(listener_);
  }
  bool accept() {
    // Keeps a connection that is already there, so calling this again and again is fine.
    if (connection_ < 0) connection_ = ::accept4(listener_, nullptr, nullptr, SOCK_NONBLOCK);
    return connection_ >= 0;
  }
  void hangUp() {
    if (connection_ >= 0) ::close(std::exchange(connection_, -1));
  }
  void say(const std::string& hexBytes) {
    auto bytes = unhex(hexBytes);
    EXPECT_EQ(::send(connection_, bytes.data(), bytes.size(), MSG_NOSIGNAL), static_cast<long>(bytes.size()));
  }
  /// Whether the other side has hung up.
  bool left() {
    // `MSG_PEEK` leaves the byte for `heard`. A silent but open connection gives -1, not 0.
    std::uint8_t next = 0;
    return ::recv(connection_, &next, 1, MSG_PEEK) == 0;
  }
  std::string heard() {
    std::uint8_t part[1000];
    // Reads until nothing is waiting. The result holds all bytes since the start, not just the new
    // ones.
    for (long count; (count = ::recv(connection_, part, sizeof part, 0)) > 0;)
      all_.insert(all_.end(), part, part + count);
    return hex(all_);
  }
  int port = 0;

 private:
  int listener_;
  int connection_ = -1;
  std::vector<std::uint8_t> all_;
};
