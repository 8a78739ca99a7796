#pragma once

#include <string>
#include <vector>

#include "domain/money/stats_money.h"
#include "varlo/base.h"

namespace varlo {

class BingoFeed;

/// One open instance of a bingo room.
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
  std::string roomType;  ///< one of these
  std::int32_t broadcastPort = 0;
  Ref<StatsMoney> lastBingoFix;
  std::vector<Value> users;
  std::string kioskNameKey;
  const StatsAction* cardsStatsAction = nullptr;
  const StatsAction* lastCallStatsAction = nullptr;
  const StatsAction* powerupStatsAction = nullptr;
  Weak<BingoFeed> bingoFeed;  ///< that brought it

  /// The player has joined: the room remembers which of its kinds was played last.
  void notifyConnection() const;
  void fields(Fields& f) override;
  std::string toString() override;
};

}  // namespace varlo
