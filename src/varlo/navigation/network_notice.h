#pragma once

#include "platform/time/juggler.h"
#include "varlo/base.h"

namespace varlo {

class MainNavigationServices;

/// Keeps the popup "reconnecting" up as long as there is a reason for it, and not a moment longer.
class NetworkNotice : public Object {
 public:
  enum Reason : unsigned {
    OFFLINE = 1,
    SYNCING = 2,      ///< money is on its way, and the round waits for it
    UNDELIVERED = 4,  ///< a message has not arrived and is sent again
    UNKNOWN = 8,      ///< the server does not know the player yet
    LATE = 16,        ///< a page has waited in vain for an answer
  };

  explicit NetworkNotice(MainNavigationServices& services) : services_(services) {}

  void set(Reason reason, bool on);
  /// Somebody misses the network or the server: finds out what it is. Answers whether anything is missing.
  bool ask();
  /// Says for some seconds that the server has not answered.
  void tellLate();
  bool needed() const { return reasons_ != 0; }

 private:
  void refresh();

  MainNavigationServices& services_;
  unsigned reasons_ = 0;
  Ref<DelayedCall> watch_;  ///< runs while there is a reason
};

}  // namespace varlo
