/*
 * Decides which events count for a task, how much time a mission has left and which prize a
 * position gets, and reads missions from messages. The `fields` methods call those of their base
 * class, down to `Mission::fields`, which starts the clock that the countdowns use. Checks that
 * concern all tasks work on the list from `allTasks`, whatever the kind of mission.
 */
#include "varlo/features/missions/missions.h"

#include <algorithm>
#include <limits>
#include <ranges>

#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "platform/data/unicode.h"
#include "qorbin/log/errors.h"
#include "qorbin/statics.h"

namespace varlo {

namespace {

// Gives the different task types one common form. The pointers own nothing and are valid only
// while the mission keeps its tasks.
template <class Task>
std::vector<const MissionTask*> plainTasks(const std::vector<Ref<Task>>& tasks) {
  std::vector<const MissionTask*> all;
  for (const auto& task : tasks) all.push_back(task.get());
  return all;
}

}  // namespace

// --- tasks

bool MissionTask::checkVersionTag() const { return VersionTag::ME->version() >= vtag; }

bool MissionTask::checkTask(const Value::List& args) const {
  // Only the first argument is compared. With the parameter "LINE", the arguments {"LINE", 3}
  // count, but an empty list does not.
  if (taskParam.empty()) return true;
  if (args.empty()) return false;
  if (args[0].isNumber()) return args[0].toNumber() == Value(taskParam).toNumber();
  return args[0].text() && *args[0].text() == taskParam;
}

std::string MissionTask::description() const {
  // The task "WIN" with the parameter "LINE" has the text key "WIN_LINE".
  return Dictio::get(taskParam.empty() ? task : task + "_" + taskParam);
}

void MissionTask::fields(Fields& f) {
  f.int32("taskId", taskId);
  f.text("task", task);
  f.text("taskParam", taskParam);
  f.text("category", category);
  f.int32("vtag", vtag);
}

void CountedTask::fields(Fields& f) {
  MissionTask::fields(f);
  f.int32("taskCount", taskCount);
}

void MarathonTask::fields(Fields& f) {
  MissionTask::fields(f);
  f.int32("points", points);
}

// --- every mission

int Mission::left(double seconds, double unit) const {
  using Limits = std::numeric_limits<int>;
  // With 90 seconds at arrival and 30 elapsed, a unit of 60 gives (90 - 30) / 60 = 1.
  double exact =
      (seconds * Statics::SECOND - static_cast<double>(timestamp.elapsed())) / (unit * Statics::SECOND);
  // The cast cuts towards 0, so -0.5 minutes becomes 0. It is undefined for values outside the
  // range of int, hence the clamp. The lower bound is `-max`, not `min`, so that callers can
  // negate the result.
  return static_cast<int>(std::clamp<double>(exact, -Limits::max(), Limits::max()));
}

bool Mission::checkVersionTag() const {
  return std::ranges::all_of(allTasks(), &MissionTask::checkVersionTag);
}

bool Mission::hasCategory(std::string_view category) const {
  // Only the task's side is converted: a category "ZAVI" is found by "zavi", but not by "ZAVI".
  return std::ranges::any_of(allTasks(),
                             [&](const auto* task) { return lowerCase(task->category) == category; });
}

void Mission::fields(Fields& f) {
  f.int32("closingSeconds", closingSeconds);
  f.int32("id", id);
  f.date("startDate", startDate);
  f.date("closureDate", closureDate);
  // Writing a mission must not restart its countdown.
  if (f.reading()) timestamp.reset();
}

// --- the day's

void DailyMission::fields(Fields& f) {
  Mission::fields(f);
  f.int32("index", index);
  f.object("task", task);
  f.boolean("vip", vip);
  f.object("money", money);
  // `allTasks` passes the task on without a check, and its users dereference it, so a null must
  // not get past this point.
  if (f.reading() && (!task || !money)) throw MorveskError("a daily mission without its task or its money");
}

Ref<DailyMission> DailyMissions::retrieve(int id) const {
  // Searches from the end, so the last of several missions with the same id wins.
  for (const auto& mission : missions | std::views::reverse) {
    if (mission->id == id) return mission;
  }
  return nullptr;
}

void DailyMissions::fields(Fields& f) { presentObjects(f, "missions", missions); }

// --- those with a schedule

void ScheduledMission::fields(Fields& f) {
  f.boolean("started", started);
  f.int32("openingMinutes", openingMinutes);
  f.int32("closingMinutes", closingMinutes);
  Mission::fields(f);
  f.text("nameKey", nameKey);
}

// Separate from `fields`, because derived classes place these dates after their own tasks and
// prizes.
void ScheduledMission::scheduleFields(Fields& f) {
  f.date("scheduleStartDate", scheduleStartDate);
  f.date("scheduleEndDate", scheduleEndDate);
}

std::vector<const MissionTask*> Promo::allTasks() const { return plainTasks(tasks); }

void Promo::fields(Fields& f) {
  ScheduledMission::fields(f);
  presentObjects(f, "tasks", tasks);
  f.object("prize", prize);
  scheduleFields(f);
  // Spares users of a promo the check for null.
  if (f.reading() && !prize) prize = make<StatsMoney>();
}

Ref<StatsMoney> TeamMission::getPrize(int pos) const {
  // Both checks must come before the next line: for an empty list `size() - 1` would wrap around,
  // and -1 would become a huge position and get the last prize. With three prizes, position 5
  // gives index 2.
  if (prizes.empty() || pos < 0) return nullptr;
  return prizes[std::min(static_cast<std::size_t>(pos), prizes.size() - 1)];
}

// Counts each listed prize once, even if several positions receive the last one.
StatsMoney TeamMission::pot() const {
  StatsMoney sum;
  for (const auto& prize : prizes) {
    if (prize) sum.add(*prize);
  }
  return sum;
}

Ref<Team> TeamMission::resolveTeam(int team) const {
  // As in `DailyMissions::retrieve`, the last match wins.
  for (const auto& one : teams | std::views::reverse) {
    if (one->team == team) return one;
  }
  return nullptr;
}

std::vector<const MissionTask*> TeamMission::allTasks() const { return plainTasks(tasks); }

void TeamMission::fields(Fields& f) {
  ScheduledMission::fields(f);
  presentObjects(f, "tasks", tasks);
  f.objects("prizes", prizes);
  presentObjects(f, "teams", teams);
  scheduleFields(f);
  f.boolean("vipOnly", vipOnly);
}

void Jamboree::fields(Fields& f) {
  TeamMission::fields(f);
  f.boolean("registrationOpen", registrationOpen);
}

}  // namespace varlo
