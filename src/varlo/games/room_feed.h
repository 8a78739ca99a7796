#pragma once

#include <string>
#include <vector>

#include "domain/money/stats_money.h"
#include "varlo/base.h"

namespace varlo {

class BingoFeed;

/// An open instance of a bingo room.
class RoomFeed : public ReplyDto {
 public:
  static constexpr const char* VELTO_TOUCAN = "VeltoPro";
  static constexpr const char* VELTO_CORAL = "VeltoSpecial";
  static constexpr const char* TOLVANI_DIVER = "TolvaniDiver";
  static constexpr const char* TOLVANI_AUTO = "TolvaniAuto";
  static constexpr const char* YULBO = "YulboRooster";
  static constexpr const char* AMBLO = "AmbloNewbie";
  static constexpr const char* GRELLAN = "GrellanTurtle";
  static constexpr const char* TRUNDA = "TrundaPelican";
  static constexpr const char* GLIMRA = "GlimraButterfly";

  std::string roomId;
  std::string roomType;  ///< one of the types above
  std::int32_t broadcastPort = 0;
  Ref<StatsMoney> lastBingoFix;
  std::vector<Value> users;
  std::string kioskNameKey;
  const StatsAction* cardsStatsAction = nullptr;
  const StatsAction* lastCallStatsAction = nullptr;
  const StatsAction* powerupStatsAction = nullptr;
  Weak<BingoFeed> bingoFeed;  ///< all open instances of the same bingo room

  /// Call this when the player enters the room. Remembers this instance of the room as the one that he has
  /// played in last.
  void notifyConnection() const;
  void fields(Fields& f) override;
  std::string toString() override;
};

}  // namespace varlo
