#pragma once

#include "varlo/base.h"

namespace varlo {

/// Tells the player why the server has ended the session: another login, or maintenance. Each is shown once,
/// until `initialize` is called again.
class RemoteEventController : public Object {
 public:
  static inline Singleton<RemoteEventController> ME;
  void initialize();
  /// Tells the player if the servers are down for maintenance. Call this at the program's start, before the
  /// login.
  void watchMaintenance();

 private:
  void duplicateLogin();
  void maintenance();

  bool nativePopupControl_ = false;  ///< whether a native dialog about maintenance is open
};

}  // namespace varlo
