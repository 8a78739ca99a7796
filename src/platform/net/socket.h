#pragma once

#include <string>

#include "platform/core/signal.h"
#include "platform/data/bytes.h"

namespace platform {

/// A TCP connection, driven by the loop. After `connect` comes `connected` or `ioError`; after `connected`, any
/// number of `data`, and at the end `closed` or `ioError`. One object serves one connection.
class Socket : public Object {
 public:
  Socket() = default;
  ~Socket() override;

  Signal<> connected;
  Signal<> data;  ///< `read` has something
  Signal<> closed;
  Signal<const std::string&> ioError;

  void connect(const std::string& host, int port, double timeout);
  bool isConnected() const { return connected_; }
  /// What has come since the last time.
  Bytes read() { return std::exchange(received_, {}); }
  /// What the network does not take at once follows on later turns.
  void write(ByteView bytes);
  /// Silently, after what was written has been handed over as far as that goes at once.
  void close();

 private:
  void poll();
  void pollConnecting();
  void send();
  void receive();
  void fail(const std::string& text);

  void* multi_ = nullptr;
  void* easy_ = nullptr;
  bool connected_ = false;
  Bytes received_;
  Bytes toSend_;
};

}  // namespace platform
