#pragma once

#include "varlo/features/missions/missions.h"
#include "view/component.h"

namespace varlo {

/// A place in the marathon's ranking. While no team has reached it, only its prize is shown.
struct RankingPlace {
  int position = 0;  ///< counted from 1
  Ref<StatsMoney> prize;
  Ref<Team> team;
  int score = 0;
  bool mine = false;
};

/// The base class for the rows of the marathon's ranking.
class RankingSlot : public Component {
 public:
  explicit RankingSlot(RankingPlace place) : place_(std::move(place)) {}

 protected:
  /// Adds the team's icon. A tap on the icon of the player's own team opens the team's chat.
  void addTeamIcon(Point middle, double size);
  /// Adds the prize with its icon. Shows the coins, or the cash if there are no coins.
  void addPrize(Point rightMiddle, int size, std::uint32_t color);
  void addWords(const std::string& text, const Rectangle& box, int size, std::uint32_t color);
  std::string pointsText() const;

  RankingPlace place_;
};

/// A row of the marathon's ranking for one of the first three teams.
class MarathonTopTeamSlot : public RankingSlot {
 public:
  static constexpr int STEP = 176;
  using RankingSlot::RankingSlot;

 protected:
  void draww() override;
};

/// A row of the marathon's ranking for a team below the third place. The player's team is orange.
class MarathonTeamSlot : public RankingSlot {
 public:
  static constexpr int WIDTH = 412;
  static constexpr int STEP = 66;
  using RankingSlot::RankingSlot;

 protected:
  void draww() override;
};

}  // namespace varlo
