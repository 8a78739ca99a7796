#pragma once

#include <vector>

#include "platform/sound/sound.h"
#include "platform/time/juggler.h"
#include "varlo/base.h"
#include "varlo/zavi/rules/card.h"

namespace varlo::zavi {

/// Greets what a ball has won: with a sound and a voice at once, and with a celebration after the card has
/// shown it. It moves no money. The room's view makes it and owns it.
class PrizeController : public Object {
 public:
  static inline Weak<PrizeController> ME;
  /// Throws while there is another.
  PrizeController();
  /// What was still to come does not.
  void dispose();

  /// A ball has landed: all cards that it has brought something.
  void processDraw(const Draw& draw);
  void processCardMatches(const CardMatches& cardMatches);
  /// Stops the sounds. A celebration that runs goes on.
  void clear();

 private:
  void celebrateDoubleLine();
  void celebrateBox();
  void celebrateFull();
  /// The announcer says one thing at a time; he breaks off only for a greater prize.
  void announce(const char* line, const PatternGroup& prize);
  void offerShare();
  void later(double seconds, Callback<> call);

  std::vector<Ref<DelayedCall>> pending_;
  Ref<SoundChannel> voice_;
  int announced_ = 0;  ///< the priority of the prize of which it speaks
};

}  // namespace varlo::zavi
