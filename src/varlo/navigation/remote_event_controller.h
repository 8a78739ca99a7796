#pragma once

#include "varlo/base.h"

namespace varlo {

/// Tells the player why the server ends the session: another login, or maintenance. Each is told once; the
/// game's new start arms it again.
class RemoteEventController : public Object {
 public:
  static inline One<RemoteEventController> ME;
  void initialize();
  /// Maintenance alone, for a program that has no screens yet.
  void watchMaintenance();

 private:
  void duplicateLogin();
  void maintenance();

  bool nativePopupControl_ = false;  ///< the dialog of the device is open
};

}  // namespace varlo
