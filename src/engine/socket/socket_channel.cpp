/*
 * Cuts the byte stream of a socket into frames and turns them into objects, and the other way
 * round. Objects to send pass through `sendQueue_`, which survives a change of socket; received
 * bytes gather in `buffer_` until a frame is complete. The two directions differ: a sent frame
 * starts with a length of two bytes, a received one with four. After `release`, `send` and
 * `setSocket` throw.
 */
#include "engine/socket/socket_channel.h"

#include <algorithm>

#include "engine/remoting/remote_command.h"
#include "engine/socket/byte_stream.h"
#include "platform/net/socket.h"
#include "qorbin/log/tried.h"

namespace engine {

bool SocketChannel::isConnected() const { return socket_ && socket_->isConnected(); }

bool SocketChannel::isQueued(std::type_index type) const {
  return std::ranges::any_of(sendQueue_, [type](const Ref<Dto>& object) {
    // A request may wait inside a `MorveskRemoteCommand`; then the request's class counts, not the
    // envelope's.
    auto* envelope = dynamic_cast<MorveskRemoteCommand*>(object.get());
    return std::type_index(typeid(envelope ? *envelope->request() : *object)) == type;
  });
}

void SocketChannel::setSocket(Ref<Socket> socket) {
  if (released_) throw MorveskError("released");
  socket_ = std::move(socket);
  // The rest of a frame from the old connection will not arrive any more. If its start were kept,
  // the new data would be read at the wrong place.
  buffer_.clear();
  socket_->data.listen({this, &SocketChannel::receive});
  sendNext();
}

void SocketChannel::send(Ref<Dto> object) {
  if (released_) throw MorveskError("released");
  sendQueue_.push_back(std::move(object));
  if (isConnected()) sendNext();
}

/// When an object cannot be written, it is dropped. The objects after it are still sent, and then the error
/// is thrown.
void SocketChannel::sendNext() {
  std::exception_ptr failure;
  while (!sendQueue_.empty() && isConnected()) {
    // Taken out before it is written, so an object that fails cannot block the queue. If several
    // fail, the last error is the one thrown.
    auto object = std::move(sendQueue_.front());
    sendQueue_.pop_front();
    try {
      ByteStreamOutput out;
      out.writeObject(object.get());
      std::size_t size = out.bytes().size();
      if (size > LONGEST_SENT) throw MorveskError("too long for a frame: " + std::string(classOf(*object)));
      Bytes frame{static_cast<std::uint8_t>(size >> 8), static_cast<std::uint8_t>(size)};
      frame.insert(frame.end(), out.bytes().begin(), out.bytes().end());
      socket_->write(frame);
    } catch (...) {
      failure = std::current_exception();
    }
  }
  if (failure) std::rethrow_exception(failure);
}

void SocketChannel::receive() {
  Bytes bytes = socket_->read();
  buffer_.insert(buffer_.end(), bytes.begin(), bytes.end());
  bool sound = tried([this] {
    // One read may bring several frames or only a part of one. A listener of `received` may
    // release the channel, so this is checked before each frame.
    while (!released_ && readFrame()) {
    }
  });
  if (!sound) reset();
}

bool SocketChannel::readFrame() {
  constexpr std::size_t HEADER = 4;
  if (buffer_.size() < HEADER) return false;
  std::int32_t length = AmfInput(buffer_).readInt();
  if (length < 1 || length > LONGEST_RECEIVED) {
    Utils::log("SOCKETCHANNEL length=" + std::to_string(length));
    reset();
    garbled();
    return false;
  }
  std::size_t end = HEADER + static_cast<std::size_t>(length);
  // With a length of 5, `end` is 9; if 7 bytes are here, they stay in the buffer until the next
  // read.
  if (buffer_.size() < end) return false;
  if (length > BIG) Utils::log("SOCKETCHANNEL BIGLENGTH length=" + std::to_string(length));
  Bytes frame(buffer_.begin() + HEADER, buffer_.begin() + static_cast<std::ptrdiff_t>(end));
  // Removed before `received` is called, because a listener may change the buffer through
  // `setSocket`.
  buffer_.erase(buffer_.begin(), buffer_.begin() + static_cast<std::ptrdiff_t>(end));
  auto object = ByteStreamInput(frame).readObjectOf<Dto>();
  received(object);
  return true;
}

// Drops the objects that wait to be sent as well as the received bytes.
void SocketChannel::reset() {
  if (!buffer_.empty()) Utils::log("CLEARING BYTES " + std::to_string(buffer_.size()));
  buffer_.clear();
  sendQueue_.clear();
}

void SocketChannel::release() {
  if (std::exchange(released_, true) || !isConnected()) return;
  socket_->write(Bytes{GOODBYE});
  socket_->close();
  socket_ = nullptr;
}

}  // namespace engine
