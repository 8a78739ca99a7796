#pragma once

#include "varlo/features/missions/missions.h"
#include "view/component.h"

namespace varlo {

/// One place of the marathon's ranking. While no team has scored for it, it shows its prize alone.
struct RankingPlace {
  int position = 0;  ///< from 1
  Ref<StatsMoney> prize;
  Ref<Team> team;
  int score = 0;
  bool mine = false;
};

/// What both kinds of row are made of.
class RankingSlot : public Component {
 public:
  explicit RankingSlot(RankingPlace place) : place_(std::move(place)) {}

 protected:
  /// That of the player's team opens the team's chat.
  void addTeamIcon(Point middle, double size);
  /// The amount, and its sign at the right: the cash when it is nothing else, or the coins.
  void addPrize(Point rightMiddle, int size, std::uint32_t color);
  void addWords(const std::string& text, const Rectangle& box, int size, std::uint32_t color);
  std::string pointsText() const;

  RankingPlace place_;
};

/// One of the first three.
class MarathonTopTeamSlot : public RankingSlot {
 public:
  static constexpr int STEP = 176;
  using RankingSlot::RankingSlot;

 protected:
  void draww() override;
};

/// One of the others; the player's is orange.
class MarathonTeamSlot : public RankingSlot {
 public:
  static constexpr int WIDTH = 412;
  static constexpr int STEP = 66;
  using RankingSlot::RankingSlot;

 protected:
  void draww() override;
};

}  // namespace varlo
