#include "engine/socket/socket_channel_controller.h"

#include <algorithm>

#include "engine/data/remote_props.h"
#include "engine/socket/policy_loader.h"
#include "platform/core/clock.h"
#include "platform/core/loop.h"
#include "platform/net/socket.h"
#include "qorbin/log/utils.h"
#include "qorbin/time/utimer.h"

namespace engine {

SocketChannelController::SocketChannelController(InetAddress address, Ref<SocketChannel> channel,
                                                 SocketChannelEventHandler& handler)
    : address_(std::move(address)), channel_(std::move(channel)), handler_(handler) {
  channel_->garbled.listen({this, [this] { onBreak("garbled", false); }});
  loadPolicy();
  connect();
  healthChecker_ = make<UTimer>("SocketChannelController.HealthChecker[" + address_.toString() + "]");
  healthChecker_->setMultipleNonStop(SOCKET_HEALTH_CHECK_INTERVAL,
                                     {this, &SocketChannelController::checkHealth});
}

SocketChannelController::~SocketChannelController() { release(); }

void SocketChannelController::resume() {
  if (!released_ && !socket_ && !pending_) connect();
}

void SocketChannelController::connect() {
  pending_ = nullptr;
  connectedAt_ = 0;
  Utils::log("connecting " + address_.toString());
  socket_ = make<Socket>();
  socket_->connected.listen({this, &SocketChannelController::onConnect});
  socket_->closed.listen({this, [this] { onBreak("closed", false); }});
  socket_->ioError.listen({this, [this](const std::string& error) { onBreak(error, true); }});
  socket_->connect(IpRouter::ME->route(address_.host), address_.port, SOCKET_CONNECT_TIMEOUT);
}

void SocketChannelController::onConnect() {
  everConnected_ = true;
  if (IpRouter::ME->routingIpV4()) IpRouter::ME->passIpV4();
  Utils::log("connected " + address_.toString());
  connectedAt_ = DeviceClock::ME->steadySeconds() * 1000;
  // `setSocket` also sends the objects that waited for the connection, and throws when one of them cannot be
  // written. `guarded` catches that error, because the handler must be told of the connection all the same.
  guarded([this] { channel_->setSocket(socket_); });
  handler_.connected(address_);
}

/// Called when an attempt to connect has failed, or a connection has ended. Further calls for the same
/// attempt or connection have no effect.
void SocketChannelController::onBreak(const std::string& how, bool ioError) {
  if (released_ || !socket_) return;
  Utils::log("disconnected " + address_.toString() + " " + how);
  // after garbled data the socket is still open; if it were not closed here, the server would go on sending
  socket_->close();
  // the socket itself may have called this function, so the socket must live until the end of the frame
  Loop::ME->bury(std::exchange(socket_, nullptr));
  if (ioError && IpRouter::ME->routingIpV4()) IpRouter::ME->failIpV4();
  double upTime = connectedAt_ > 0 ? DeviceClock::ME->steadySeconds() * 1000 - connectedAt_ : 0;
  bool again = handler_.disconnected(address_, connectedAt_ > 0 ? std::max(upTime, 1.0) : 0);
  if (again && !released_ && !socket_) reconnect();
}

void SocketChannelController::reconnect() {
  loadPolicy();
  reconnectTimeout_ =
      std::min(static_cast<int>(reconnectTimeout_ * RECONNECT_TIMEOUT_MULTIPLICATION), RECONNECT_MAX_TIMEOUT);
  Utils::log("reconnectTimeout=" + std::to_string(reconnectTimeout_));
  handler_.reconnecting(address_, reconnectTimeout_);
  if (released_) return;
  pending_ = UTimer::timeout("SocketChannelController", {this, &SocketChannelController::connect},
                             reconnectTimeout_);
}

void SocketChannelController::loadPolicy() {
  PolicyLoader::ME->load("xmlsocket://" + IpRouter::ME->route(address_.host) + ":" +
                         std::to_string(POLICY_FILE_SERVER_PORT));
}

/// Called every few seconds, to notice a connection that has ended without an event.
void SocketChannelController::checkHealth() {
  if (!everConnected_) loadPolicy();
  if (socket_ && connectedAt_ > 0 && !socket_->isConnected()) onBreak("lost", false);
}

void SocketChannelController::release() {
  if (std::exchange(released_, true)) return;
  if (pending_) pending_->dispose();
  healthChecker_->dispose();
  channel_->release();
  if (socket_) Loop::ME->bury(std::exchange(socket_, nullptr));
}

}  // namespace engine
