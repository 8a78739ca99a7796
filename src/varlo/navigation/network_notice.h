#pragma once

#include "platform/time/juggler.h"
#include "varlo/base.h"

namespace varlo {

class MainNavigationServices;

/// Shows the popup "reconnecting" as long as there is a reason for it.
class NetworkNotice : public Object {
 public:
  enum Reason : unsigned {
    OFFLINE = 1,
    SYNCING = 2,      ///< the next round must wait, because the server has not answered a balance update yet
    UNDELIVERED = 4,  ///< a message has not reached the server and is being repeated
    UNKNOWN = 8,      ///< the player must wait, because the server has not answered the greeting yet
    LATE = 16,        ///< a page got no answer
  };

  explicit NetworkNotice(MainNavigationServices& services) : services_(services) {}

  void set(Reason reason, bool on);
  /// Checks for problems and shows the popup if there are any. False when everything is all right.
  bool ask();
  /// Tells the player for some seconds that the server has not answered.
  void tellLate();
  bool needed() const { return reasons_ != 0; }

 private:
  void refresh();

  MainNavigationServices& services_;
  unsigned reasons_ = 0;
  Ref<DelayedCall> watch_;  ///< a timer that checks the network again while the popup is open
};

}  // namespace varlo
