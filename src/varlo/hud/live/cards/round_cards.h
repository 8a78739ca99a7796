#pragma once

#include <optional>

#include "varlo/hud/live/card_widgets.h"
#include "varlo/hud/live/feature_card.h"

namespace domain {
class Gamee;
}

namespace varlo {

class RoomFeed;

/// The card for the next bingo round with a special prize. It also lists the rounds after that.
class RoundFeatureCard : public FeatureCard {
 protected:
  struct Announcement {
    Ref<Gamee> bingo;
    /// instance of the room where the round takes place; when null, a tap opens the room's first instance
    Ref<RoomFeed> room;
    std::string when;
    StatsMoney prize;
    std::vector<SchedulePanel::NextListItems> following;
  };
  RoundFeatureCard(const char* chest, double halfBeat) : chest_(chest), halfBeat_(halfBeat) {}

  /// Returns the special bingo round that the card announces, or no value if there is none.
  virtual std::optional<Announcement> announce() const = 0;
  void build() override;
  void onUpdate() override;

 private:
  const char* chest_;
  double halfBeat_;
  Ref<SchedulePanel> listRounds_;
};

class SpecialRoundFeatureCard : public RoundFeatureCard {
 public:
  SpecialRoundFeatureCard() : RoundFeatureCard("rodadasuper_icon_sk", 0.8) {}

 protected:
  std::optional<Announcement> announce() const override;
};

class MegaTreasureFeatureCard : public RoundFeatureCard {
 public:
  MegaTreasureFeatureCard() : RoundFeatureCard("megatreasure_icon_sk", 1) {}

 protected:
  std::optional<Announcement> announce() const override;
};

}  // namespace varlo
