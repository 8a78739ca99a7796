#pragma once

#include <string>
#include <typeindex>

#include "engine/data/dto.h"

namespace engine {

class DataHandler;

/// The address of a server. For HTTP, `host` is the whole URL, and there is no port.
class InetAddress : public ReplyDto {
 public:
  explicit InetAddress(std::string host = "?", int port = -1);

  void fields(Fields& f) override;
  std::string toString() override;
  bool equals(const InetAddress& other) const { return host == other.host && port == other.port; }

  std::string host;
  std::int32_t port;
};

/// The connection to one endpoint. Requests are sent here, and the `DataHandler` gets the answers.
class RemoteDataSource : public Object {
 public:
  virtual void setDataHandler(DataHandler& handler) = 0;
  /// Sends a request. False when the source cannot send it, for example because there is no network or the
  /// source is disposed of.
  virtual bool send(Ref<Dto> request) = 0;
  /// Whether a request of exactly this class waits or is being sent here.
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

/// Is told when a connection is made or lost.
class SocketChannelEventHandler {
 public:
  virtual void connected(const InetAddress& host) = 0;
  /// `upTime` is how many milliseconds the connection lasted, 0 when there was none. Return true to connect
  /// again.
  virtual bool disconnected(const InetAddress& host, double upTime) = 0;
  virtual void reconnecting(const InetAddress& host, int interval) = 0;

 protected:
  ~SocketChannelEventHandler() = default;
};

/// Gets each request before it is sent, and may keep it for later or drop it.
class HttpRemoteInterceptor : public Object {
 public:
  virtual bool intercept(const Ref<Dto>& request) = 0;
};

}  // namespace engine
