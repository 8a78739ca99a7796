#pragma once

#include <map>
#include <string>
#include <typeindex>

#include "engine/net/web_data_source.h"
#include "mob/base.h"

namespace mob {

/// Receives the requests of one class before they are sent, and can handle them on the device.
class LocalInterceptor : public Object {
 public:
  /// Handles a request. Returns true when it need not be sent any more.
  virtual bool intercept(const Ref<Dto>& request) = 0;
};

/// A channel where requests of some classes can be handled on the device. All others are sent to the server.
class ResolutionRemoteDataSource : public RemoteDataSource {
 public:
  explicit ResolutionRemoteDataSource(Ref<WebDataSource> web) : web_(std::move(web)) {}

  /// From now on `interceptor` receives all requests of the class `T`, but not those of derived classes.
  template <class T>
  void intercept(Ref<LocalInterceptor> interceptor) {
    intercept(typeid(T), std::move(interceptor));
  }

  void setDataHandler(DataHandler& handler) override { web_->setDataHandler(handler); }
  bool send(Ref<Dto> request) override;
  bool isQueued(std::type_index type) const override { return web_->isQueued(type); }
  /// Calls `connected` at once, because HTTP requests need no lasting connection.
  void connect(Callback<> connected = {}) override;
  void dispose() override { web_->dispose(); }
  void setAddress(InetAddress address) override { web_->setAddress(std::move(address)); }
  const InetAddress& getAddress() const override { return web_->getAddress(); }
  bool isConnected() const override { return true; }

 private:
  void intercept(std::type_index type, Ref<LocalInterceptor> interceptor);

  Ref<WebDataSource> web_;
  std::map<std::type_index, Ref<LocalInterceptor>> interceptors_;
};

/// Drops requests while there is no network, instead of sending them later: for a running game that would be
/// too late.
class LiveDataSource : public ResolutionRemoteDataSource {
 public:
  LiveDataSource(Ref<WebDataSource> web, std::string refusal)
      : ResolutionRemoteDataSource(std::move(web)), refusal_(std::move(refusal)) {}
  bool send(Ref<Dto> request) override;

 private:
  std::string refusal_;
};
struct LoginLocalDataSource : LiveDataSource {
  explicit LoginLocalDataSource(Ref<WebDataSource> web) : LiveDataSource(std::move(web), "[NETWORK OUT]") {}
};
struct EngineLocalDataSource : LiveDataSource {
  explicit EngineLocalDataSource(Ref<WebDataSource> web) : LiveDataSource(std::move(web), "[NETWORK OUT]") {}
};
struct ChatLocalDataSource : LiveDataSource {
  explicit ChatLocalDataSource(Ref<WebDataSource> web) : LiveDataSource(std::move(web), "[EXPECT NETWORK]") {}
};

}  // namespace mob
