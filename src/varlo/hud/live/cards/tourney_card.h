#pragma once

#include "varlo/hud/live/feature_card.h"

namespace domain {
class Gamee;
}

namespace varlo {

class CardBar;
class CommonParticle;
class SchedulePanel;
class Tourney;
class TourneyPost;

/// The next or current tournament: its start, its remaining time, or its winners. Later ones are in the
/// schedule.
class TourneyFeatureCard : public FeatureCard {
 protected:
  void build() override;
  void onUpdate() override;
  void onTimeOver() override;

 private:
  static constexpr double WORDS = 250, END = 680;

  void addTournamentIcon(const Gamee& game);
  void addPhase(const Ref<Tourney>& head);
  void addTimeBar(const Ref<Tourney>& head);
  void addResult(const TourneyPost& post, double y);
  void enter(const Tourney& head);

  Ref<SchedulePanel> schedule_;
  Ref<CommonParticle> shine_;
};

}  // namespace varlo
