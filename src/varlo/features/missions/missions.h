#pragma once

#include <optional>
#include <string>
#include <vector>

#include "domain/money/stats_money.h"
#include "qorbin/statics.h"
#include "qorbin/time/timestamp.h"
#include "varlo/features/missions/teams.h"

namespace varlo {

// The four kinds of missions, as the server sends them. These objects never change; the server sends new
// ones. For the player's progress ask the mission's controller.

/// A task: a game event that the server counts.
class MissionTask : public ReplyDto {
 public:
  int taskId = 0;
  std::string task;       ///< id of the event
  std::string taskParam;  ///< what the event must be about, such as the pattern "LINE"; "" for anything
  std::string category;   ///< the game it belongs to
  int vtag = 0;           ///< the oldest protocol version that knows the task

  bool checkVersionTag() const;
  /// Whether an event with these arguments counts. The number 5 and the text "5" are equal.
  bool checkTask(const Value::List& args) const;
  std::string description() const;

  void fields(Fields& f) override;
};

/// A task that must be done `taskCount` times.
class CountedTask : public MissionTask {
 public:
  int taskCount = 0;
  void fields(Fields& f) override;
};
class DailyTask : public CountedTask {};
class PromoTask : public CountedTask {};
class JamboreeTask : public CountedTask {
 public:
  std::string toString() override { return "JamboreeTask[" + task + ":" + std::to_string(taskCount) + "]"; }
};
class MarathonTask : public MissionTask {
 public:
  int points = 0;  ///< points that the team gets each time the task is done
  void fields(Fields& f) override;
};

/// The base of missions. Countdowns begin with the server's value when the mission arrives from the server,
/// and continue below 0. Dates are only for display.
class Mission : public ReplyDto {
 public:
  int closingSeconds = 0;
  int id = 0;
  std::optional<Date> startDate;
  std::optional<Date> closureDate;
  Timestamp timestamp;

  int secondsToGo() const { return left(closingSeconds, 1); }
  int minutesToGo() const { return left(closingSeconds, 60); }
  bool expired() const { return secondsToGo() <= 0; }
  virtual bool running() const = 0;
  /// Whether the mission has begun or ended since it arrived, so that it must be requested again. Do not use
  /// `secondsToGo() <= 0` for this, because it is already true in the last second.
  virtual bool outdated() const { return passed(closingSeconds); }

  /// All tasks.
  virtual std::vector<const MissionTask*> allTasks() const = 0;
  bool checkVersionTag() const;
  /// Whether the mission has a task for the game with the name `category`, such as "zavi". The name must be
  /// in lower case.
  bool hasCategory(std::string_view category) const;

  void fields(Fields& f) override;

 protected:
  /// How much of `seconds` is left, counted from the moment when this object arrived from the server. The
  /// result is in units of `unit` seconds (60 for minutes), without the fraction.
  int left(double seconds, double unit) const;
  bool passed(double seconds) const {
    return static_cast<double>(timestamp.elapsed()) > seconds * Statics::SECOND;
  }
};

class DailyMission : public Mission {
 public:
  int index = 0;  ///< index in the daily set
  Ref<DailyTask> task;
  bool vip = false;  ///< for VIP players only
  Ref<StatsMoney> money;

  bool running() const override { return !expired(); }
  std::vector<const MissionTask*> allTasks() const override { return {task.get()}; }
  void fields(Fields& f) override;
};

/// The daily set of missions. The first mission's times apply to all. An empty set counts as expired.
class DailyMissions : public ReplyDto {
 public:
  std::vector<Ref<DailyMission>> missions;

  Ref<DailyMission> retrieve(int id) const;
  bool expired() const { return missions.empty() || missions.front()->expired(); }
  bool running() const { return !expired(); }
  bool outdated() const { return missions.empty() || missions.front()->outdated(); }
  void fields(Fields& f) override;
};

/// A mission that is announced before it starts. When it starts, it must be requested again, because
/// `started` does not change by itself.
class ScheduledMission : public Mission {
 public:
  static constexpr int IMMINENCE_THRESHOLD_IN_MINUTES = 180;
  static constexpr int PROGRAM_THRESHOLD_IN_MINUTES = 1440;

  bool started = false;
  int openingMinutes = 0;
  int closingMinutes = 0;
  std::string nameKey;
  std::optional<Date> scheduleStartDate;
  std::optional<Date> scheduleEndDate;

  int secondsToStart() const { return left(openingSeconds(), 1); }
  int minutesToStart() const { return left(openingSeconds(), 60); }
  int secondsToClose() const { return left(closingMinutes * 60.0, 1); }
  int minutesToClose() const { return left(closingMinutes * 60.0, 60); }
  bool running() const override { return started && !expired(); }
  /// Whether the mission has begun or ended since it arrived, so that it must be requested again. False for a
  /// mission that was over already when it arrived: the server may have no newer one for a long time, and
  /// would be asked again and again.
  bool outdated() const override {
    return closingSeconds > 0 && passed(started ? closingSeconds : openingSeconds());
  }
  bool imminent() const { return !started && minutesToStart() < IMMINENCE_THRESHOLD_IN_MINUTES; }
  bool programmed() const { return !started && minutesToStart() < PROGRAM_THRESHOLD_IN_MINUTES; }

  /// Reads the fields that all announced missions begin with, up to the name.
  void fields(Fields& f) override;

 protected:
  void scheduleFields(Fields& f);

 private:
  /// Seconds from the arrival of this object to the mission's start. The server sends the start only in
  /// minutes, but the end in seconds. So this subtracts the mission's length from the end.
  double openingSeconds() const { return closingSeconds - 60.0 * closingMinutes + 60.0 * openingMinutes; }
};

/// A mission that each player plays alone, not in a team. There is one prize for doing all of its tasks.
class Promo : public ScheduledMission {
 public:
  std::vector<Ref<PromoTask>> tasks;
  Ref<StatsMoney> prize;

  std::vector<const MissionTask*> allTasks() const override;
  void fields(Fields& f) override;
};

/// A mission where teams compete.
class TeamMission : public ScheduledMission {
 public:
  static constexpr int EXPIRED_THRESHOLD_IN_MINUTES = 60;

  std::vector<Ref<MissionTask>> tasks;  ///< the tasks: `MarathonTask`s or `JamboreeTask`s
  std::vector<Ref<StatsMoney>> prizes;  ///< the prize for the first place, for the second, and so on
  std::vector<Ref<Team>> teams;
  bool vipOnly = false;

  bool recentlyExpired() const { return expired() && -minutesToClose() < EXPIRED_THRESHOLD_IN_MINUTES; }
  /// The prize for a position, counted from 0. Positions after the end of the list get the last prize. Null
  /// when there are no prizes.
  Ref<StatsMoney> getPrize(int pos) const;
  StatsMoney pot() const;
  /// The team whose number in this mission is `team`, or null.
  Ref<Team> resolveTeam(int team) const;

  std::vector<const MissionTask*> allTasks() const override;
  void fields(Fields& f) override;
};

/// A team mission. The players create the teams and invite each other.
class Marathon : public TeamMission {
 public:
  std::string toString() override { return "Marathon[]"; }
  std::string dump() { return TeamMission::toString(); }
};

/// A team mission where the server forms the teams.
class Jamboree : public TeamMission {
 public:
  bool registrationOpen = false;

  bool canSpin() const { return registrationOpen; }
  void fields(Fields& f) override;
};

}  // namespace varlo
