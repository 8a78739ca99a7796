#pragma once

#include "engine/net/data_source.h"

namespace engine {

class IRemoteMessageDispatcher;

/// An endpoint behind HTTP: each request is a call of its own, so there is no connection that could break.
class WebDataSource : public RemoteDataSource, public SocketChannelEventHandler {
 public:
  explicit WebDataSource(InetAddress address, Ref<HttpRemoteInterceptor> interceptor = nullptr);

  /// No player record goes ahead of the requests. To be set before connecting.
  WebDataSource& withNullPinfo();

  void setDataHandler(DataHandler& handler) override { handler_ = &handler; }
  bool send(Ref<Dto> request) override;
  bool isQueued(std::type_index type) const override;
  using RemoteDataSource::isQueued;
  /// Calls back at once.
  void connect(Callback<> connected = {}) override;
  void dispose() override;
  void setAddress(InetAddress address) override { address_ = std::move(address); }
  const InetAddress& getAddress() const override { return address_; }
  bool isConnected() const override { return service_ != nullptr; }

  // HTTP tells none of these; a transport that lasts would.
  void connected(const InetAddress& host) override;
  bool disconnected(const InetAddress&, double) override { return false; }
  void reconnecting(const InetAddress& host, int interval) override;
  /// Hands a message to the handler as if the server had sent it.
  void dispatch(const Ref<Dto>& message);

  std::string toString() { return "WebDataSource[" + address_.toString() + "]"; }

 private:
  void log(Dto& request);

  InetAddress address_;
  Ref<HttpRemoteInterceptor> interceptor_;
  Weak<DataHandler> handler_;
  Ref<IRemoteMessageDispatcher> service_;  ///< there while connected
  bool nullpinfo_ = false;
  int count_ = 0;  ///< logged requests
};

}  // namespace engine
