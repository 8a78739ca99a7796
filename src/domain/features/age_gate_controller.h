#pragma once

#include "domain/base.h"
#include "platform/core/singleton.h"

namespace domain {

/// Decides whether the player must enter an age. After two answers that were too young, the player is locked
/// out for a while. The state is kept in the player's flags.
class AgeGateController : public Object {
 public:
  static inline Singleton<AgeGateController> ME;

  bool locked() const;
  bool shouldVerify() const;
  /// The player is old enough.
  void verify();
  /// The player is too young.
  void deny();
};

}  // namespace domain
