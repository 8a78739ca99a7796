/*
 * Reads and writes the description of an open bingo room, and remembers which variant of a room
 * the player entered last. That memory is kept as flags in MainStats, not in the feed, so it
 * outlives this object.
 */
#include "varlo/games/room_feed.h"

#include "domain/money/main_stats.h"
#include "qorbin/log/utils.h"
#include "varlo/games/inventories.h"

namespace varlo {

namespace {

/// Reads or writes the reason for a change of money, such as buying cards. The message contains only the
/// reason's number.
void action(Fields& f, const char* name, const StatsAction*& action) {
  // A null reason is written as 0. The same steps serve both directions: reading replaces the id
  // before it is resolved, while writing resolves the id just sent.
  std::int32_t id = action ? action->id : 0;
  f.int32(name, id);
  action = StatsAction::resolve(id);
}

}  // namespace

void RoomFeed::notifyConnection() const {
  static constexpr struct {
    std::string_view roomType;
    const FlagInventory* flag;
    bool on;
  } rows[] = {
      {VELTO_CORAL, &VarloFlagInventory::LAST_PLAYED_VELTO_SPECIAL, true},
      {VELTO_TOUCAN, &VarloFlagInventory::LAST_PLAYED_VELTO_SPECIAL, false},
      {TOLVANI_AUTO, &VarloFlagInventory::LAST_PLAYED_TOLVANI_AUTO, true},
      {TOLVANI_DIVER, &VarloFlagInventory::LAST_PLAYED_TOLVANI_AUTO, false},
  };
  auto& stats = *MainStats::ME;
  // Each flag has one room type that sets it and one that clears it. Entering "TolvaniDiver"
  // clears LAST_PLAYED_TOLVANI_AUTO and leaves the Velto flag alone; a type that is not in the
  // table changes neither.
  for (const auto& row : rows) {
    if (row.roomType != roomType) continue;
    if (row.on) {
      stats.produceFlag(*row.flag);
    } else {
      stats.consumeFlag(*row.flag);
    }
  }
  Utils::print("ROOMFEED", roomType, stats.containsFlagOrFalse(VarloFlagInventory::LAST_PLAYED_VELTO_SPECIAL),
               stats.containsFlagOrFalse(VarloFlagInventory::LAST_PLAYED_TOLVANI_AUTO));
}

void RoomFeed::fields(Fields& f) {
  f.text("roomId", roomId);
  f.text("roomType", roomType);
  f.int32("broadcastPort", broadcastPort);
  f.object("lastBingoFix", lastBingoFix);
  f.values("users", users);
  f.text("kioskNameKey", kioskNameKey);
  action(f, "cardsStatsAction", cardsStatsAction);
  action(f, "lastCallStatsAction", lastCallStatsAction);
  action(f, "powerupStatsAction", powerupStatsAction);
}

std::string RoomFeed::toString() {
  return "RoomFeed[" + roomId + "," + roomType + "," + std::to_string(broadcastPort) + "," +
         Utils::toString(lastBingoFix) + "," + std::to_string(users.size()) + "," + kioskNameKey + "]";
}

}  // namespace varlo
