#pragma once

#include <memory>

#include "mob/base.h"
#include "platform/core/singleton.h"
#include "platform/time/timer.h"
#include "qorbin/events/event.h"

namespace platform {
struct HttpAnswer;
class HttpJob;
}  // namespace platform

namespace mob {

/// Asks the login server regularly whether it can be reached.
class UptimeController : public Object {
 public:
  static inline Singleton<UptimeController> ME;

  static constexpr double INTERVAL_DOWN = 10;
  static constexpr double INTERVAL_UP = 50;
  static constexpr double PATIENCE = 8;  ///< seconds for an answer

  void initiate();
  /// Asks now.
  void check();
  /// Whether the login server can be reached. True until the first answer, so that the start need not wait
  /// for it.
  bool available() const { return available_; }

 private:
  void poll();
  void answered(const HttpAnswer& answer);

  std::unique_ptr<RuntimeTimer> timer_;
  Ref<HttpJob> probe_;  ///< the current request
  bool everAnswered_ = false;
  bool available_ = true;
};

/// Tells whether the program can reach its servers.
class NetworkController : public Object {
 public:
  static inline Singleton<NetworkController> ME;
  NetworkController();

  /// True when the device is connected and the server answers, as of the last `check`.
  bool network() const;
  /// Whether the last `check` has reached the server.
  bool available() const { return available_; }

  /// Finds out whether there is a network, and tells all listeners.
  void check();
  /// If there is a network, the new listener is called at once.
  void registerNetworkChangeListener(Callback<bool> listener);
  void removeNetworkChangeListener(const Callback<bool>& listener) {
    NETWORK_STATE_CHANGE.unlisten(listener);
  }
  void dump();

  /// Dispatched after each `check`, with whether there is a network. Not dispatched before the program's
  /// controllers exist.
  Event<bool> NETWORK_STATE_CHANGE{"NETWORK_STATE_CHANGE"};

 private:
  void up();
  void down();
  void announceAtWelcome();

  bool available_ = false;
};

}  // namespace mob
