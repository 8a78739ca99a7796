#pragma once

#include <deque>

#include "domain/context/controller.h"
#include "engine/net/data_source.h"
#include "engine/remoting/data_handler.h"
#include "varlo/base.h"

namespace varlo {

/// Checks each request before it is sent to a server. All but the greeting wait until the player is known.
/// Requests that this program's server does not know are dropped.
class SinglesRemoteInterceptor : public HttpRemoteInterceptor {
 public:
  /// Dispatched with each request that is dropped because this program's server does not know it.
  static inline Event<const Ref<Dto>&> INTERCEPTABLE{"INTERCEPTABLE_LISTENERS"};

  bool intercept(const Ref<Dto>& request) override;
  /// Call this when the player is known. Sends the waiting requests in order.
  void releaseQueue();

  /// The channel on which `releaseQueue` sends the waiting requests. Without a channel they are dropped.
  Weak<RemoteDataSource> dataSource;

 private:
  std::deque<Ref<Dto>> queue_;
};

/// Opens the session with the login server.
class SinglesController : public MorveskController {
 public:
  static inline Singleton<SinglesController> ME;
  SinglesController();

  /// Sets up the channel to the login server and the handlers for its replies. Calls `callback` at once,
  /// without waiting for the server.
  void start(Callback<> callback = {}) override;
  void startInner() override;

 protected:
  void initiate() override { std::exchange(callback_, {})(); }

 private:
  Callback<> callback_;
  bool innerStart_ = false;
};

}  // namespace varlo
