#pragma once

#include "varlo/base.h"

namespace varlo {

/// Tells the player why the server has ended the session: another login, or maintenance. Each is shown once,
/// until `initialize` is called again.
class RemoteEventController : public Object {
 public:
  static inline One<RemoteEventController> ME;
  void initialize();
  /// Listens only for maintenance. The start needs this before there are any screens, and tells the player in
  /// a dialog of the device.
  void watchMaintenance();

 private:
  void duplicateLogin();
  void maintenance();

  bool nativePopupControl_ = false;  ///< whether the device's dialog is open
};

}  // namespace varlo
