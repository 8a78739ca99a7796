#pragma once

#include <deque>

#include "engine/net/data_source.h"

namespace qorbin {
class UTimer;
}

namespace engine {

/// Sends requests to the login server, which also stores the player's money and settings. While there is no
/// connection, the requests wait here.
class DataSourceDispatcher : public Object {
 public:
  static inline Singleton<DataSourceDispatcher> ME;

  /// Sends the request, or keeps it until there is a connection. Returns whether it was sent now.
  bool sendLogin(Ref<Dto> request, bool shouldFlushQueue = true);
  /// Keeps the request until there is a connection. With `top` it is sent before all others.
  void queueLogin(Ref<Dto> request, bool top = false);
  void flushQueue();
  /// Sends the requests that waited for the player's id.
  void clearWaitingForPidQueue();
  bool isQueued(std::type_index type) const;
  template <class T>
  bool isQueued() const {
    return isQueued(typeid(T));
  }
  /// Sends the request after that many milliseconds. Stop the returned timer to cancel it.
  Ref<UTimer> delayLogin(Ref<Dto> request, double millis);

 private:
  void queueForPid(Ref<Dto> request);
  void sendAll(std::deque<Ref<Dto>> requests);

  std::deque<Ref<Dto>> waitingPidQueue_;
  std::deque<Ref<Dto>> queue_;
};

}  // namespace engine
