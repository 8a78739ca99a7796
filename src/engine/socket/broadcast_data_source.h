#pragma once

#include <optional>

#include "engine/socket/socket_channel_controller.h"

namespace engine {

/// An endpoint that is reached over a socket, where the server can send messages at any time. No server of
/// this game does that yet.
class BroadcastDataSource : public RemoteDataSource, public SocketChannelEventHandler {
 public:
  enum Reconnect {
    RECONNECT_ALWAYS = 1,
    RECONNECT_IF_NEVER_CONNECTED = 2,
    RECONNECT_NEVER = 3,
  };

  Reconnect reconnectPolicy = RECONNECT_ALWAYS;
  /// Called when an established connection is lost.
  Callback<> disconnectedCallback;

  ~BroadcastDataSource() override;

  void setDataHandler(DataHandler& handler) override;
  bool send(Ref<Dto> request) override;
  /// Whether a request of that class waits to be sent.
  bool isQueued(std::type_index type) const override;
  using RemoteDataSource::isQueued;
  void connect(Callback<> connected = {}) override;
  void dispose() override;
  /// Sets the server's address. It cannot be changed later: a different one throws.
  void setAddress(InetAddress address) override;
  const InetAddress& getAddress() const override;
  bool isConnected() const override { return channel_ && channel_->isConnected(); }

  // from the connection
  void connected(const InetAddress& host) override;
  bool disconnected(const InetAddress& host, double upTime) override;
  void reconnecting(const InetAddress& host, int interval) override;

 private:
  /// Returns whether the source is disposed of. If so, logs that somebody still uses it.
  bool disposed() const;
  void dispatch(const Ref<Dto>& message);

  std::optional<InetAddress> address_;
  Weak<DataHandler> handler_;
  Ref<SocketChannel> channel_;
  Ref<SocketChannelController> controller_;
  Callback<> onConnected_;
  bool disposed_ = false;
};

}  // namespace engine
