#pragma once

#include <string>

#include "host/backend.h"

namespace host {

/// A mission's task: an event in the game, and the number to reach. An event counts as one, or with its own
/// number, such as a payout with its coins. In a marathon, `amount` is instead the points for each event.
struct MissionTask {
  const char* event;
  const char* parameter;  ///< null for any argument
  int amount;

  /// Makes the message that describes the task. `alias` is the message's name, such as "wdt" for a task of a
  /// daily mission.
  Ref<Message> message(const MessageTypes& messages, const char* alias, int taskId) const;
};

/// The times of a mission, in seconds since 1970.
struct MissionTime {
  static MissionTime wholeDay(int day) { return {day * Clock::DAY, (day + 1) * Clock::DAY}; }

  std::int64_t opens;
  std::int64_t closes;

  bool runs(std::int64_t now) const { return now >= opens && now < closes; }
  /// Sets the mission's id, and when it begins and ends.
  void tell(Message& mission, int id, std::int64_t now) const;
  void tellSchedule(Message& mission, int id, std::int64_t now) const;
};

/// Stores the progress: a count for each task of a mission and each player or team.
class MissionCounts {
 public:
  struct Key {
    const char* kind;  ///< the kind of mission: "daily", "promo", "marathon" or "jamboree"
    int mission;
    int owner;
  };

  explicit MissionCounts(Backend& backend);

  int of(const Key& key, int task);
  /// Adds to a count. Ignores negative numbers, and stops at `most`.
  void add(const Key& key, int task, int count, int most = 1'000'000);

 private:
  Database& database_;
};

/// The first fields of every message about a mission that has a schedule.
inline const std::string SCHEDULED_MISSION =
    "started:flag openingMinutes:int closingMinutes:int closingSeconds:int id:int startDate closureDate "
    "nameKey"
    " tasks:value* ";
inline const std::string MISSION_TASK = "taskId:int task taskParam category vtag:int amount:int";

}  // namespace host
