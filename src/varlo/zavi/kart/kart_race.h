#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo::zavi {

/// The race of thirty seconds that opens over the room when the pawn lands on the kart. It lies at the room's
/// origin, hidden between races.
class KartRace : public Component {
 public:
  static inline Weak<KartRace> ME;
  KartRace() { singleton(ME, this); }

  /// Opens the race. When it is over and paid, `endCallback` is expected to `deactivate` it.
  void activate(Callback<> endCallback);
  void deactivate();

  bool active = false;
};

}  // namespace varlo::zavi
