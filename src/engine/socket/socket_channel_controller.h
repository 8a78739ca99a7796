#pragma once

#include "engine/net/data_source.h"
#include "engine/socket/socket_channel.h"

namespace qorbin {
class UTimer;
}

namespace engine {

/// Connects a channel and, when its handler wants that, connects it again after each break. The waits grow.
class SocketChannelController : public Object {
 public:
  static constexpr double SOCKET_CONNECT_TIMEOUT = 12;  ///< in seconds
  static constexpr int RECONNECT_START_TIMEOUT_MS = 1000;
  static constexpr double RECONNECT_TIMEOUT_MULTIPLICATION = 1.2;
  static constexpr int RECONNECT_MAX_TIMEOUT = 15000;
  static constexpr int SOCKET_HEALTH_CHECK_INTERVAL = 8000;
  static constexpr int POLICY_FILE_SERVER_PORT = 2525;

  /// Connects at once.
  SocketChannelController(InetAddress address, Ref<SocketChannel> channel,
                          SocketChannelEventHandler& handler);
  ~SocketChannelController() override;

  const InetAddress& getHost() const { return address_; }
  const Ref<SocketChannel>& getChannel() const { return channel_; }
  /// Connects anew after the handler had wanted no more attempts.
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
  Ref<UTimer> pending_;  ///< there while a new attempt is planned
  Ref<UTimer> healthChecker_;
  int reconnectTimeout_ = RECONNECT_START_TIMEOUT_MS;
  double connectedAt_ = 0;  ///< 0 when this attempt never came up
  bool everConnected_ = false;
  bool released_ = false;
};

}  // namespace engine
