#pragma once

#include <deque>

#include "engine/net/data_source.h"

namespace qorbin {
class UTimer;
}

namespace engine {

/// The front door of the login endpoint. Requests wait here until the server has told who plays, and until
/// there is a connection; then they go out in their order.
class DataSourceDispatcher : public Object {
 public:
  static inline One<DataSourceDispatcher> ME;

  /// Sends the request or keeps it for later; whether it went out now.
  bool sendLogin(Ref<Dto> request, bool shouldFlushQueue = true);
  /// Keeps the request until there is a connection; `top` puts it before all others.
  void queueLogin(Ref<Dto> request, bool top = false);
  void flushQueue();
  /// The player's id is known now.
  void clearWaitingForPidQueue();
  bool isQueued(std::type_index type) const;
  template <class T>
  bool isQueued() const {
    return isQueued(typeid(T));
  }
  /// Sends it after that many milliseconds. Stop the timer to keep it back.
  Ref<UTimer> delayLogin(Ref<Dto> request, double millis);

 private:
  void queueForPid(Ref<Dto> request);
  void sendAll(std::deque<Ref<Dto>> requests);

  std::deque<Ref<Dto>> waitingPidQueue_;
  std::deque<Ref<Dto>> queue_;
};

}  // namespace engine
