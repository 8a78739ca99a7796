#pragma once

#include <string>
#include <typeindex>

#include "engine/data/dto.h"

namespace engine {

class DataHandler;

/// Where an endpoint is. For the endpoints behind HTTP the host is their whole base address and there is no
/// port. The client reads these and never sends one.
class InetAddress : public ReplyDto {
 public:
  explicit InetAddress(std::string host = "?", int port = -1);

  void fields(Fields& f) override;
  std::string toString() override;
  bool equals(const InetAddress& other) const { return host == other.host && port == other.port; }

  std::string host;
  std::int32_t port;
};

/// The connection to one endpoint. Requests go in here; what the server answers comes out at the handler.
class RemoteDataSource : public Object {
 public:
  virtual void setDataHandler(DataHandler& handler) = 0;
  /// Whether it took the request.
  virtual bool send(Ref<Dto> request) = 0;
  /// Whether a request of exactly this class waits in or travels through this channel.
  virtual bool isQueued(std::type_index type) const = 0;
  template <class T>
  bool isQueued() const {
    return isQueued(typeid(T));
  }
  virtual void connect(Callback<> connected = {}) = 0;
  virtual void dispose() = 0;
  virtual void setAddress(InetAddress address) = 0;
  virtual const InetAddress& getAddress() const = 0;
  virtual bool isConnected() const = 0;
};

/// Hears how a connection fares.
class SocketChannelEventHandler {
 public:
  virtual void connected(const InetAddress& host) = 0;
  /// It had been up for that many milliseconds; 0 when it never came up. True connects again.
  virtual bool disconnected(const InetAddress& host, double upTime) = 0;
  virtual void reconnecting(const InetAddress& host, int interval) = 0;

 protected:
  ~SocketChannelEventHandler() = default;
};

/// Sees each request before it leaves and may take it: to hold it for later or to drop it.
class HttpRemoteInterceptor : public Object {
 public:
  virtual bool intercept(const Ref<Dto>& request) = 0;
};

}  // namespace engine
