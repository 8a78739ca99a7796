#pragma once

#include "engine/net/data_source.h"
#include "engine/socket/socket_channel.h"
#include "qorbin/statics.h"

namespace qorbin {
class UTimer;
}

namespace engine {

/// Connects a channel, and connects it again after a break if the handler wants that. The pauses between the
/// attempts grow.
class SocketChannelController : public Object {
 public:
  static constexpr double SOCKET_CONNECT_TIMEOUT = 12;  ///< in seconds
  static constexpr int RECONNECT_START_TIMEOUT_MS = Statics::SECOND;
  static constexpr double RECONNECT_TIMEOUT_MULTIPLICATION = 1.2;
  static constexpr int RECONNECT_MAX_TIMEOUT = 15 * Statics::SECOND;
  static constexpr int SOCKET_HEALTH_CHECK_INTERVAL = 8 * Statics::SECOND;
  static constexpr int POLICY_FILE_SERVER_PORT = 2525;

  /// Starts to connect at once.
  SocketChannelController(InetAddress address, Ref<SocketChannel> channel,
                          SocketChannelEventHandler& handler);
  ~SocketChannelController() override;

  const InetAddress& getHost() const { return address_; }
  const Ref<SocketChannel>& getChannel() const { return channel_; }
  /// When the handler's `disconnected` returns false, no further attempt is made. Call this to connect again
  /// after that.
  void resume();
  void release();

 private:
  void connect();
  void onConnect();
  void onBreak(const std::string& how, bool ioError);
  void reconnect();
  void loadPolicy();
  void checkHealth();

  InetAddress address_;
  Ref<SocketChannel> channel_;
  SocketChannelEventHandler& handler_;
  Ref<Socket> socket_;
  Ref<UTimer> pending_;  ///< the timer for the next attempt; null when none is planned
  Ref<UTimer> healthChecker_;
  int reconnectTimeout_ = RECONNECT_START_TIMEOUT_MS;
  double connectedAt_ = 0;  ///< when the connection was made; 0 while there is none
  bool everConnected_ = false;
  bool released_ = false;
};

}  // namespace engine
