#pragma once

#include "varlo/features/collection/auto_collector.h"

namespace varlo::zavi {

/// Counts the payout in the payout box, with a sound. A press on PLAY ends the counting early.
class ZaviAutoCollector : public AutoCollector {
 protected:
  bool autoPlaying() const override;
  void enablePlay(bool beginning) override;
  void notifyStart() override;
  void updatePayout(const StatsMoney& rest) override;
  void notifyEnd() override;
  void expedite() override { notifyEnd(); }
};

}  // namespace varlo::zavi
