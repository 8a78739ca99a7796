#pragma once

#include "engine/net/data_source.h"
#include "engine/remoting/data_handler.h"

namespace engine {

class IRemoteMessageDispatcher;

/// An endpoint that is reached over HTTP. Each request is a call of its own, so there is no lasting
/// connection that could break.
class WebDataSource : public RemoteDataSource, public SocketChannelEventHandler {
 public:
  explicit WebDataSource(InetAddress address, Ref<HttpRemoteInterceptor> interceptor = nullptr);

  /// Leaves the player's id and session out of all requests over this connection. Used for the mail server,
  /// which does not need them.
  WebDataSource& withNullPinfo();

  void setDataHandler(DataHandler& handler) override { handler_ = &handler; }
  bool send(Ref<Dto> request) override;
  bool isQueued(std::type_index type) const override;
  using RemoteDataSource::isQueued;
  /// There is nothing to connect, so `connected` is called at once.
  void connect(Callback<> connected = {}) override;
  void dispose() override;
  void setAddress(InetAddress address) override { address_ = std::move(address); }
  const InetAddress& getAddress() const override { return address_; }
  bool isConnected() const override { return service_ != nullptr; }

  // The base class demands these functions, which tell of a socket's connection. Over HTTP there is no such
  // connection, so nobody calls them.
  void connected(const InetAddress& host) override;
  bool disconnected(const InetAddress&, double) override { return false; }
  void reconnecting(const InetAddress& host, int interval) override;
  /// Handles a message as if the server had sent it.
  void dispatch(const Ref<Dto>& message);

  std::string toString() { return "WebDataSource[" + address_.toString() + "]"; }

 private:
  void log(Dto& request);

  InetAddress address_;
  Ref<HttpRemoteInterceptor> interceptor_;
  Weak<DataHandler> handler_;
  Ref<IRemoteMessageDispatcher> service_;  ///< null while not connected
  bool nullpinfo_ = false;
  int count_ = 0;  ///< number of logged requests
};

}  // namespace engine
