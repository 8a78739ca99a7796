#pragma once

#include "varlo/hud/live/feature_card.h"

namespace varlo {

class Marathon;

/// The card of the marathon: its prizes, its time, and the player's team or a button to found one. It is
/// disabled until the chat is available, because teams consist of the chat's contacts.
class MarathonFeatureCard : public FeatureCard {
 protected:
  void build() override;
  void onUpdate() override;

 private:
  void addTeamSlot(bool ranked);
  void addPrize(const Marathon& marathon, bool ranked);
  void addTime(const Marathon& marathon);
  void enableMarathon();

  bool chatAvailable_ = false;
};

}  // namespace varlo
