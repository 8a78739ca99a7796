#pragma once

#include <deque>

#include "domain/context/controller.h"
#include "engine/net/data_source.h"
#include "engine/remoting/data_handler.h"
#include "varlo/base.h"

namespace varlo {

/// Stands in front of a data source. Until the server has told who plays, only the greeting passes and all else
/// waits; from then on it keeps back what only other servers know.
class SinglesRemoteInterceptor : public HttpRemoteInterceptor {
 public:
  /// Each request that was kept back.
  static inline Event<const Ref<Dto>&> INTERCEPTABLE{"INTERCEPTABLE_LISTENERS"};

  bool intercept(const Ref<Dto>& request) override;
  /// The player is known: sends what waited, the oldest first.
  void releaseQueue();

  /// Where that goes; without one it is dropped.
  Weak<RemoteDataSource> dataSource;

 private:
  std::deque<Ref<Dto>> queue_;
};

/// Opens the session with the login server.
class SinglesController : public MorveskController {
 public:
  static inline One<SinglesController> ME;
  SinglesController();

  /// Calls back before it returns. A second start only runs its own callback.
  void start(Callback<> callback = {}) override;
  void startInner() override;

 protected:
  void initiate() override { std::exchange(callback_, {})(); }

 private:
  Callback<> callback_;
  bool innerStart_ = false;
};

}  // namespace varlo
