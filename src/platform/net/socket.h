#pragma once

#include <string>

#include "platform/core/signal.h"
#include "platform/data/bytes.h"

namespace platform {

/// A TCP connection, driven by the main loop. After `connect`, either `connected` or `ioError` is called. A
/// connected socket calls `data` for received data, and `closed` or `ioError` at the end. Each object is used
/// for one connection only.
class Socket : public Object {
 public:
  Socket() = default;
  ~Socket() override;

  Signal<> connected;
  Signal<> data;  ///< there is data to read
  Signal<> closed;
  Signal<const std::string&> ioError;

  void connect(const std::string& host, int port, double timeout);
  bool isConnected() const { return connected_; }
  /// The data received since the last call.
  Bytes read() { return std::exchange(received_, {}); }
  /// Sends data. If the network cannot take everything now, the rest is sent in later turns.
  void write(ByteView bytes);
  /// Closes the connection without a call of `closed`. Data that cannot be sent at once is lost.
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
