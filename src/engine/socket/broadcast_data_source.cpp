/*
 * Keeps one socket connection to a server and passes what arrives on it to a data handler.
 * `connect` creates the channel and its controller once; the controller then reports back through
 * `connected`, `disconnected` and `reconnecting`. Its reports and the channel's messages leave by
 * the same private `dispatch`. The address must be set before the first `connect`. `dispose` is
 * final: `connect` and `send` have no effect after it.
 */
#include "engine/socket/broadcast_data_source.h"

#include "engine/data/protocol.h"
#include "engine/remoting/data_handler.h"
#include "engine/remoting/remote_command.h"
#include "platform/core/loop.h"
#include "qorbin/log/utils.h"

namespace engine {

BroadcastDataSource::~BroadcastDataSource() { dispose(); }

void BroadcastDataSource::setDataHandler(DataHandler& handler) { handler_ = &handler; }

void BroadcastDataSource::setAddress(InetAddress address) {
  if (address_ && !address_->equals(address)) throw MorveskError("address null or the same");
  address_ = std::move(address);
}

const InetAddress& BroadcastDataSource::getAddress() const {
  if (!address_) throw MorveskError("no address");
  return *address_;
}

bool BroadcastDataSource::disposed() const {
  if (disposed_) Utils::log("BROADCAST DATA HANDLER " + logText(address_) + " DISPOSED");
  return disposed_;
}

void BroadcastDataSource::connect(Callback<> connected) {
  if (disposed()) return;
  if (isConnected()) return connected();
  // Replaces a callback that still waits, so only the latest caller hears of the connection.
  onConnected_ = std::move(connected);
  if (controller_) return controller_->resume();
  channel_ = make<SocketChannel>();
  channel_->received.listen({this, &BroadcastDataSource::dispatch});
  controller_ = make<SocketChannelController>(getAddress(), channel_, *this);
}

bool BroadcastDataSource::send(Ref<Dto> request) {
  if (disposed() || !channel_) return false;
  // The channel keeps the request until there is a connection, so true means accepted, not
  // delivered.
  channel_->send(make<MorveskRemoteCommand>(this, std::move(request), nullptr, nullptr));
  return true;
}

bool BroadcastDataSource::isQueued(std::type_index type) const {
  return channel_ && channel_->isQueued(type);
}

void BroadcastDataSource::dispose() {
  if (std::exchange(disposed_, true)) return;
  if (controller_) {
    controller_->release();
    // The connection's controller may itself have called `dispose`. Keep it until the end of the frame,
    // because it must not be destroyed while its own function runs.
    Loop::ME->bury(controller_);
  }
  handler_ = {};
  onConnected_ = {};
}

void BroadcastDataSource::connected(const InetAddress& host) {
  auto life = this->life();
  // Taken out before it runs, so a later reconnection does not call it again. It may end this
  // object's life, hence the check of `life` before the next step.
  std::exchange(onConnected_, {})();
  if (life.on()) dispatch(make<Connected>(host));
}

bool BroadcastDataSource::disconnected(const InetAddress&, double upTime) {
  auto life = this->life();
  // The controller passes at least 1 for a connection that was made, however short, and 0 for a
  // failed attempt.
  if (upTime > 0) guarded([this] { disconnectedCallback(); });
  if (!life.on()) return false;
  switch (reconnectPolicy) {
    case RECONNECT_ALWAYS:
      return true;
    case RECONNECT_IF_NEVER_CONNECTED:
      return upTime == 0;
    case RECONNECT_NEVER:
      return false;
  }
  return false;
}

void BroadcastDataSource::reconnecting(const InetAddress& host, int interval) {
  dispatch(make<Reconnecting>(host, interval));
}

void BroadcastDataSource::dispatch(const Ref<Dto>& message) {
  if (handler_) handler_->dispatch(message);
}

}  // namespace engine
