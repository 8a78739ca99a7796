#pragma once

#include <optional>
#include <string>
#include <vector>

#include "domain/money/stats_money.h"
#include "qorbin/time/timestamp.h"
#include "varlo/features/missions/teams.h"

namespace varlo {

// What the server says of its four kinds of missions. A record never changes: a newer one takes its place. How
// far the player has come is asked of the mission's controller.

/// Something to do: a game event, of which the server keeps the count.
class MissionTask : public ReplyDto {
 public:
  int taskId = 0;
  std::string task;       ///< the id of the event
  std::string taskParam;  ///< what its first argument must be; "" for anything
  std::string category;   ///< the game in which it is played
  int vtag = 0;           ///< the oldest program that can do it

  bool checkVersionTag() const;
  /// Whether an event with these arguments counts. A number equals its text.
  bool checkTask(const Value::List& args) const;
  std::string description() const;

  void fields(Fields& f) override;
};

/// A task that is done at a count.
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
  int points = 0;  ///< for the team, each time
  void fields(Fields& f) override;
};

/// Its countdowns are the server's, less the time since it was read; they go on below 0. Dates are for display.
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
  /// It has begun or ended since it was read, so the server has news. Never early, unlike the whole seconds above.
  virtual bool outdated() const { return passed(closingSeconds); }

  /// Its tasks, of whichever kind.
  virtual std::vector<const MissionTask*> allTasks() const = 0;
  bool checkVersionTag() const;
  /// The category in lower case.
  bool hasCategory(std::string_view category) const;

  void fields(Fields& f) override;

 protected:
  /// What is left of so many seconds, in units of so many; cut toward zero.
  int left(double seconds, double unit) const;
  bool passed(double seconds) const { return static_cast<double>(timestamp.elapsed()) > seconds * 1000; }
};

class DailyMission : public Mission {
 public:
  int index = 0;  ///< its place in the day's set
  Ref<DailyTask> task;
  bool vip = false;  ///< counts for VIP players only
  Ref<StatsMoney> money;

  bool running() const override { return !expired(); }
  std::vector<const MissionTask*> allTasks() const override { return {task.get()}; }
  void fields(Fields& f) override;
};

/// The day's set. Its first mission stands for all; an empty one has expired.
class DailyMissions : public ReplyDto {
 public:
  std::vector<Ref<DailyMission>> missions;

  Ref<DailyMission> retrieve(int id) const;
  bool expired() const { return missions.empty() || missions.front()->expired(); }
  bool running() const { return !expired(); }
  bool outdated() const { return missions.empty() || missions.front()->outdated(); }
  void fields(Fields& f) override;
};

/// A mission that is announced before it opens. A copy from before its start never runs: a newer one must come.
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
  /// One that was over already when it was read may be the server's latest for long.
  bool outdated() const override {
    return closingSeconds > 0 && passed(started ? closingSeconds : openingSeconds());
  }
  bool imminent() const { return !started && minutesToStart() < IMMINENCE_THRESHOLD_IN_MINUTES; }
  bool programmed() const { return !started && minutesToStart() < PROGRAM_THRESHOLD_IN_MINUTES; }

  /// Up to its name.
  void fields(Fields& f) override;

 protected:
  void scheduleFields(Fields& f);

 private:
  /// Only the end is sent in seconds, but both are rounded up to minutes alike.
  double openingSeconds() const { return closingSeconds - 60.0 * closingMinutes + 60.0 * openingMinutes; }
};

/// A few steps for one player, and one prize for all of them.
class Promo : public ScheduledMission {
 public:
  std::vector<Ref<PromoTask>> tasks;
  Ref<StatsMoney> prize;

  std::vector<const MissionTask*> allTasks() const override;
  void fields(Fields& f) override;
};

/// Teams play for places.
class TeamMission : public ScheduledMission {
 public:
  static constexpr int EXPIRED_THRESHOLD_IN_MINUTES = 60;

  std::vector<Ref<MissionTask>> tasks;  ///< `MarathonTask`s or `JamboreeTask`s
  std::vector<Ref<StatsMoney>> prizes;  ///< first place first
  std::vector<Ref<Team>> teams;
  bool vipOnly = false;

  bool recentlyExpired() const { return expired() && -minutesToClose() < EXPIRED_THRESHOLD_IN_MINUTES; }
  /// From 0. Places beyond the list get the last prize; null without any.
  Ref<StatsMoney> getPrize(int pos) const;
  StatsMoney pot() const;
  /// Null for an unknown number.
  Ref<Team> resolveTeam(int team) const;

  std::vector<const MissionTask*> allTasks() const override;
  void fields(Fields& f) override;
};

/// The players form the teams.
class Marathon : public TeamMission {
 public:
  std::string toString() override { return "Marathon[]"; }
  std::string dump() { return TeamMission::toString(); }
};

/// The server forms the teams.
class Jamboree : public TeamMission {
 public:
  bool registrationOpen = false;

  bool canSpin() const { return registrationOpen; }
  void fields(Fields& f) override;
};

}  // namespace varlo
