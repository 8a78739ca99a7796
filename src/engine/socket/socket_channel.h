#pragma once

#include <deque>
#include <typeindex>

#include "engine/data/dto.h"
#include "platform/core/signal.h"
#include "platform/data/bytes.h"

namespace platform {
class Socket;
}

namespace engine {

/// Objects over a connection that lasts. Each travels behind its length: 16 bits when it leaves, 32 when it
/// comes. What is sent before there is a connection waits for it.
class SocketChannel : public Object {
 public:
  static constexpr std::size_t LONGEST_SENT = 0xFFFF;
  static constexpr std::int32_t LONGEST_RECEIVED = 1 << 20;
  static constexpr std::int32_t BIG = 25000;  ///< worth a line in the log
  static constexpr std::uint8_t GOODBYE = 19;

  Signal<const Ref<Dto>&> received;
  /// The server sends what cannot be a frame: only a new connection helps.
  Signal<> garbled;

  void send(Ref<Dto> object);
  bool isQueued(std::type_index type) const;
  bool isConnected() const;
  void setSocket(Ref<Socket> socket);
  void release();

 private:
  void receive();
  bool readFrame();
  void sendNext();
  void reset();

  Ref<Socket> socket_;
  Bytes buffer_;  ///< received and not read yet
  std::deque<Ref<Dto>> sendQueue_;
  bool released_ = false;
};

}  // namespace engine
