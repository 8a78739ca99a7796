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

/// Sends and receives objects over a socket. Objects to send wait until there is a connection.
class SocketChannel : public Object {
 public:
  static constexpr std::size_t LONGEST_SENT = 0xFFFF;
  static constexpr std::int32_t LONGEST_RECEIVED = 1 << 20;
  static constexpr std::int32_t BIG = 25000;  ///< larger objects are logged
  static constexpr std::uint8_t GOODBYE = 19;

  Signal<const Ref<Dto>&> received;
  /// Called when the received data makes no sense. Only a new connection helps.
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
  Bytes buffer_;  ///< received bytes of an object that has not arrived completely
  std::deque<Ref<Dto>> sendQueue_;
  bool released_ = false;
};

}  // namespace engine
