#pragma once

#include <string>

#include "host/desk.h"

namespace host {

/// What a mission asks for: an event of the room, so often or for so many points.
struct MissionTask {
  const char* event;
  const char* parameter;  ///< null for any
  int amount;

  /// As that alias, which names the last field "amount".
  Ref<Message> message(const Vocabulary& words, const char* alias, int taskId) const;
};

/// When a mission runs, in seconds since 1970.
struct MissionTime {
  static MissionTime wholeDay(int day) { return {day * Clock::DAY, (day + 1) * Clock::DAY}; }

  std::int64_t opens;
  std::int64_t closes;

  bool runs(std::int64_t now) const { return now >= opens && now < closes; }
  /// Fills the fields that every mission has, and those of one that is announced.
  void tell(Message& mission, int id, std::int64_t now) const;
  void tellSchedule(Message& mission, int id, std::int64_t now) const;
};

/// How far everybody has come: a count for each task of a mission and each player or team.
class MissionCounts {
 public:
  struct Key {
    const char* kind;  ///< "daily", "promo", "marathon", "jamboree"
    int mission;
    int owner;
  };

  explicit MissionCounts(Desk& desk);

  int of(const Key& key, int task);
  /// Never takes any away, and stops at `most`.
  void add(const Key& key, int task, int count, int most = 1'000'000);

 private:
  Database& database_;
};

/// The fields of a mission that is announced, up to its tasks.
inline const std::string SCHEDULED_MISSION =
    "started:flag openingMinutes:int closingMinutes:int closingSeconds:int id:int startDate closureDate "
    "nameKey"
    " tasks:value* ";
inline const std::string MISSION_TASK = "taskId:int task taskParam category vtag:int amount:int";

}  // namespace host
