#pragma once

#include "varlo/hud/live/feature_card.h"

namespace varlo {

class Marathon;

/// The marathon: its pot or what the player's team would win, its time, and the team or the call to form one.
/// Teams are made of the chat's people, so it waits, dimmed, for the chat.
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
