#pragma once

#include "varlo/base.h"

namespace varlo {

/// Tells the player why the server has ended the session: another login, or maintenance. Each is shown once,
/// until `initialize` is called again.
class RemoteEventController : public Object {
 public:
  static inline One<RemoteEventController> ME;
  void initialize();
  /// Handles only maintenance, while the program has no screens yet.
  void watchMaintenance();

 private:
  void duplicateLogin();
  void maintenance();

  bool nativePopupControl_ = false;  ///< whether the device's dialog is open
};

}  // namespace varlo
