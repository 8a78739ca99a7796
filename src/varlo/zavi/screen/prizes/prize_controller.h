#pragma once

#include <vector>

#include "platform/sound/sound.h"
#include "platform/time/juggler.h"
#include "varlo/base.h"
#include "varlo/zavi/rules/card.h"

namespace varlo::zavi {

/// Celebrates prizes: with a sound and the announcer at once, and with an animation after the card has shown
/// the pattern. It does not change the balance. The room's view owns this object.
class PrizeController : public Object {
 public:
  static inline Weak<PrizeController> ME;
  /// Throws when there is another `PrizeController`, because `ME` can point to only one.
  PrizeController();
  /// Cancels all celebrations that have not started yet.
  void dispose();

  /// Celebrates the prizes of a ball on all cards.
  void processDraw(const Draw& draw);
  void processCardMatches(const CardMatches& cardMatches);
  /// Stops the sounds of prizes. A celebration on the screen goes on.
  void clear();

 private:
  void celebrateDoubleLine();
  void celebrateBox();
  void celebrateFull();
  /// Plays a line of the announcer. A line that is playing is interrupted only for a greater prize.
  void announce(const char* line, const PatternGroup& prize);
  void offerShare();
  void later(double seconds, Callback<> call);

  std::vector<Ref<DelayedCall>> pending_;
  Ref<SoundChannel> voice_;
  int announced_ = 0;  ///< priority of the prize that the announcer is speaking of
};

}  // namespace varlo::zavi
