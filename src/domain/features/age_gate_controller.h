#pragma once

#include "domain/base.h"
#include "platform/core/one.h"

namespace domain {

/// Decides whether players must tell their age, and keeps those out for a while who were too young twice. All
/// that it knows lives in the player's flags.
class AgeGateController : public Object {
 public:
  static inline One<AgeGateController> ME;

  bool locked() const;
  bool shouldVerify() const;
  /// The player is old enough.
  void verify();
  /// The player is too young.
  void deny();
};

}  // namespace domain
