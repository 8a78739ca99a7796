#pragma once

#include <memory>

#include "mob/base.h"
#include "platform/core/one.h"
#include "platform/time/timer.h"
#include "qorbin/events/event.h"

namespace platform {
struct HttpAnswer;
class HttpJob;
}  // namespace platform

namespace mob {

/// Asks the login server again and again whether it is there.
class UptimeController : public Object {
 public:
  static inline One<UptimeController> ME;

  static constexpr double INTERVAL_DOWN = 10000;
  static constexpr double INTERVAL_UP = 50000;
  static constexpr double PATIENCE = 8;  ///< seconds for an answer

  void initiate();
  /// Asks now.
  void check();
  /// True until the first answer says otherwise, so that nobody waits for it.
  bool available() const { return available_; }

 private:
  void poll();
  void answered(const HttpAnswer& answer);

  std::unique_ptr<RuntimeTimer> timer_;
  Ref<HttpJob> probe_;  ///< under way
  bool everAnswered_ = false;
  bool available_ = true;
};

/// Whether the program can talk to its servers. This is the one answer for everybody: the services of the
/// platform, the store, the screens.
class NetworkController : public Object {
 public:
  static inline One<NetworkController> ME;
  NetworkController();

  /// The device is connected, the server answers, and `check` has seen both.
  bool network() const;
  /// The last check went well.
  bool available() const { return available_; }

  /// Looks again, and tells everybody what it found.
  void check();
  /// One that comes while the network is up hears so at once.
  void registerNetworkChangeListener(Callback<bool> listener);
  void removeNetworkChangeListener(const Callback<bool>& listener) {
    NETWORK_STATE_CHANGE.unlisten(listener);
  }
  void dump();

  /// After each check, once the program's controllers are built.
  Event<bool> NETWORK_STATE_CHANGE{"NETWORK_STATE_CHANGE"};

 private:
  void up();
  void down();
  void announceAtWelcome();

  bool available_ = false;
};

}  // namespace mob
