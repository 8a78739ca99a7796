// Missions for teams: a marathon each hour, and a jamboree on every other day.
#include <algorithm>
#include <span>

#include "host/features/accounts.h"
#include "host/features/chats.h"
#include "host/features/contacts.h"
#include "host/features/features.h"
#include "host/features/late_prizes.h"
#include "host/features/missions.h"
#include "host/features/vip.h"
#include "host/regulars.h"
#include "platform/data/json.h"

namespace host {

namespace {

Value::List chatUsers(Desk& desk, const std::vector<int>& people) {
  Value::List users;
  for (int one : people) users.push_back(desk.words.make("z2", {{"uinfo", desk.user(one)}}));
  return users;
}

/// What marathons and jamborees have in common: a ranking, and prizes for everybody who has scored for the
/// team.
class TeamContest {
 public:
  virtual ~TeamContest() = default;

 protected:
  static constexpr int TASKS = 3;
  struct Line {
    int team;
    std::int64_t score;
  };

  TeamContest(Desk& desk, const char* kind, std::span<const int> prizes)
      : desk_(desk), counts_(desk.the<MissionCounts>()), kind_(kind), prizes_(prizes) {
    desk.database.table(
        "contestants(kind TEXT, player INTEGER, mission INTEGER, team INTEGER NOT NULL, teamName TEXT NOT "
        "NULL,"
        " PRIMARY KEY(kind, player, mission))");
    desk.database.run("CREATE INDEX IF NOT EXISTS contestantsOfTeam ON contestants(kind, mission, team)");
    desk.onSettle([this](int player) { settle(player); });
  }

  /// The most teams of players in the ranking that the app gets. The player's own team is always in it.
  static constexpr int MOST_TOLD = 50;
  /// The most teams of players whose places are told apart at the end. All others come right after them.
  static constexpr int MOST_RANKED = 1000;

  virtual MissionTime timeOf(int mission) const = 0;
  /// The contest that is running, or the next one. All before it have ended.
  virtual int current() const = 0;
  /// The teams of the ranking with their points, not sorted yet: the best `most` teams of players, the
  /// player's own team, and the made-up ones. After the contest's end they never change.
  virtual std::vector<Line> lines(int mission, int ownTeam, int most) = 0;

  int count(int mission, int team, int task) { return counts_.of({kind_, mission, team}, task); }
  /// The current points of a made-up rival. They are a share of `steady`, the final score of a player who
  /// plays all the time.
  std::int64_t scoreOf(const Regular& regular, int mission, std::int64_t steady) const {
    auto [opens, closes] = timeOf(mission);
    double elapsed = static_cast<double>(desk_.now() - opens) / static_cast<double>(closes - opens);
    return elapsed <= 0 ? 0 : regular.score(kind_ + std::to_string(mission), std::min(elapsed, 1.0), steady);
  }
  /// The player will get the team's prize. Returns the team whose prize he would have got before, or 0.
  int takePart(int player, int mission, int team, const std::string& teamName) {
    auto former =
        desk_.database.number("SELECT team FROM contestants WHERE kind = ? AND player = ? AND mission = ?",
                              {kind_, player, mission});
    desk_.database.run(
        "REPLACE INTO contestants(kind, player, mission, team, teamName) VALUES(?, ?, ?, ?, ?)",
        {kind_, player, mission, team, teamName});
    return static_cast<int>(former);
  }

  Value::List prizeList() const {
    Value::List prizes;
    for (int coins : prizes_) prizes.push_back(desk_.money(0, coins));
    return prizes;
  }
  Value::List pointsList(const char* alias, int mission, int ownTeam) {
    Value::List points;
    for (auto [team, score] : ranking(mission, ownTeam, MOST_TOLD)) {
      Value::List tasks;
      for (int task = 0; team == ownTeam && task < TASKS; ++task) {
        tasks.push_back(Value::List{mission * TASKS + task,
                                    desk_.words.make("wttp", {{"count", count(mission, team, task)}})});
      }
      points.push_back(desk_.words.make(alias, {{"score", score}, {"tasks", tasks}, {"teamId", team}}));
    }
    return points;
  }

  Desk& desk_;
  MissionCounts& counts_;
  const char* kind_;

 private:
  std::vector<Line> ranking(int mission, int ownTeam, int most) {
    auto all = lines(mission, ownTeam, most);
    std::ranges::sort(all, {}, [](const Line& line) { return std::pair(-line.score, line.team); });
    return all;
  }

  /// Gives the player his prizes of contests that have ended. His team mates may have scored for him in many
  /// of them while he was away. The next requests settle the rest.
  void settle(int player) {
    constexpr int AT_ONCE = 10;
    for (const auto& row :
         desk_.database.run("SELECT mission, team, teamName FROM contestants"
                            " WHERE kind = ? AND player = ? AND mission < ? ORDER BY mission DESC LIMIT ?",
                            {kind_, player, current(), AT_ONCE})) {
      int mission = row.integer(0);
      pay(player, mission, row.integer(1), row.text(2));
      desk_.database.run("DELETE FROM contestants WHERE kind = ? AND player = ? AND mission = ?",
                         {kind_, player, mission});
    }
  }

  void pay(int player, int mission, int team, const std::string& teamName) {
    auto all = ranking(mission, team, MOST_RANKED);
    auto place = static_cast<std::size_t>(std::ranges::find(all, team, &Line::team) - all.begin());
    auto result = Value::Record{{"type", kind_}, {"position", place + 1}, {"teamname", teamName}};
    desk_.the<LatePrizes>().owe(player, {.reason = kind_ + (" " + std::to_string(mission)),
                                         .message = platform::writeJson(result),
                                         .coins = prizes_[std::min(place, prizes_.size() - 1)]});
  }

  std::span<const int> prizes_;  ///< coins for each place
};

// --- the marathon's teams

/// The teams of players. A team stays together from one marathon to the next. The player who has been in it
/// longest is its admin.
class MarathonTeams {
 public:
  enum Action { GET, CREATE, INVITE, UNINVITE, ACCEPT, REFUSE, REMOVE, EDIT, QUIT };

  explicit MarathonTeams(Desk& desk) : desk_(desk), database_(desk.database) {
    database_.table(
        "teams(id INTEGER PRIMARY KEY, name TEXT NOT NULL, icon INTEGER NOT NULL, chat INTEGER NOT NULL)");
    database_.table(
        "teamPeople(id INTEGER PRIMARY KEY AUTOINCREMENT, team INTEGER NOT NULL, player INTEGER NOT NULL,"
        " invited INTEGER NOT NULL, UNIQUE(team, player))");
    database_.run("CREATE INDEX IF NOT EXISTS teamPeopleOfPlayer ON teamPeople(player, invited)");
  }

  /// The player's team, or 0.
  int of(int player) {
    return static_cast<int>(
        database_.number("SELECT team FROM teamPeople WHERE player = ? AND invited = 0", {player}));
  }
  std::string name(int team) {
    auto rows = database_.run("SELECT name FROM teams WHERE id = ?", {team});
    return rows.empty() ? "" : rows[0].text(0);
  }
  std::vector<int> members(int team) { return people(team, false); }

  /// Describes a team to a player. Only its members see its chat, and whom it has invited.
  Ref<Message> message(int team, int reader) {
    bool own = of(reader) == team;
    return desk_.words.make("wmm",
                            {{"team", team},
                             {"name", name(team)},
                             {"icon", database_.number("SELECT icon FROM teams WHERE id = ?", {team})},
                             {"chatId", own ? chatOf(team) : 0},
                             {"members", chatUsers(desk_, members(team))},
                             {"invitees", own ? chatUsers(desk_, people(team, true)) : Value::List()}});
  }

  /// Tells the app which marathon team the player is in, and which teams have invited him.
  void tell(int player, int action, bool success, Reply& reply) {
    Value::List invitations;
    for (int team : inviting(player)) invitations.push_back(message(team, player));
    reply.add("wmtar", {{"action", action},
                        {"success", success},
                        {"team", of(player) ? Value(message(of(player), player)) : Value()},
                        {"invites", desk_.words.make("wmti", {{"teams", invitations}})}});
  }

  /// Does what a request asks for, such as founding a team. False when that is not allowed. All actions apply
  /// to the player's own team, except for answering an invitation.
  bool act(int player, Message& request) {
    int own = of(player);
    switch (request["action"].toInt()) {
      case GET:
        return true;
      case CREATE:
        return !own && mayPlay(player) && create(player, request);
      case INVITE:
        return own && invite(player, own, otherOf(request));
      case UNINVITE:
      case REMOVE:
        return own && sendAway(player, own, otherOf(request));
      case ACCEPT:
        return !own && mayPlay(player) && accept(player, request["team"].toInt());
      case REFUSE:
        return drop(request["team"].toInt(), player, true);
      case EDIT:
        return own && edit(own, request);
      case QUIT:
        return own && leave(own, player);
      default:
        return false;
    }
  }

 private:
  /// the most invitations that a player is told of
  static constexpr std::size_t MOST_INVITATIONS = 20;

  std::vector<int> people(int team, bool invited) {
    std::vector<int> all;
    for (const auto& row : database_.run(
             "SELECT player FROM teamPeople WHERE team = ? AND invited = ? ORDER BY id", {team, invited})) {
      all.push_back(row.integer(0));
    }
    return all;
  }
  /// Whether the player is or was a VIP player.
  bool mayPlay(int player) {
    auto& vips = desk_.the<Vips>();
    return (vips.level(player) > 0 || vips.lapsed(player)) && !desk_.the<Accounts>().profile(player).guest();
  }
  /// Whether nobody in the team has blocked the player, or is blocked by him.
  bool mayMeet(int player, int team) { return !chats().apart({player}, members(team)); }

  /// The newest teams that have invited the player. An invitation from before a block is left out, because the
  /// team could change its name to whatever it wants to tell him.
  std::vector<int> inviting(int player) {
    const auto apart = chats().apartFrom(player);
    auto isApart = [&apart](int member) { return apart.contains(member); };
    std::vector<int> teams;
    for (const auto& row : database_.run(
             "SELECT team FROM teamPeople WHERE player = ? AND invited = 1 ORDER BY id DESC", {player})) {
      if (teams.size() == MOST_INVITATIONS) break;
      if (std::ranges::none_of(members(row.integer(0)), isApart)) teams.push_back(row.integer(0));
    }
    return teams;
  }
  static int otherOf(Message& request) { return Chats::idOf(request["member"]); }
  static bool wellNamed(Message& request) {
    int icon = request["icon"].toInt();
    return Chats::fitsAsName(request["name"], shared::LONGEST_TEAM_NAME) &&
           icon >= shared::FIRST_MARATHON_ICON && icon <= shared::LAST_MARATHON_ICON;
  }
  /// The team's group in the chat. It has the same name, icon and members.
  int chatOf(int team) {
    return static_cast<int>(database_.number("SELECT chat FROM teams WHERE id = ?", {team}));
  }
  Chats& chats() { return desk_.the<Chats>(); }

  void removeChat(int team) {
    chats().remove(chatOf(team));
    database_.run("UPDATE teams SET chat = 0 WHERE id = ?", {team});
  }

  bool create(int player, Message& request) {
    if (!wellNamed(request)) return false;
    auto name = request["name"].toText();
    int icon = request["icon"].toInt();
    auto team = database_.number("INSERT INTO teams(name, icon, chat) VALUES(?, ?, ?) RETURNING id",
                                 {name, icon, chats().openGroup(name, icon, {})});
    enter(static_cast<int>(team), player);
    return true;
  }
  bool edit(int team, Message& request) {
    if (!wellNamed(request)) return false;
    Chats::Chat chat{.id = chatOf(team), .icon = request["icon"].toInt(), .name = request["name"].toText()};
    database_.run("UPDATE teams SET name = ?, icon = ? WHERE id = ?", {chat.name, chat.icon, team});
    chats().save(chat);
    return true;
  }
  bool invite(int player, int team, int other) {
    if (!desk_.the<Contacts>().are(player, other) || of(other) || !mayMeet(other, team)) return false;
    if (desk_.the<Vips>().level(other) == 0) return false;
    if (members(team).size() + people(team, true).size() >= shared::MOST_IN_TEAM) return false;
    return database_.change("INSERT OR IGNORE INTO teamPeople(team, player, invited) VALUES(?, ?, 1)",
                            {team, other});
  }
  bool accept(int player, int team) {
    if (!mayMeet(player, team) || !drop(team, player, true)) return false;
    enter(team, player);
    return true;
  }
  /// Cancels an invitation to the team, or removes a member. Only the admin can remove members.
  bool sendAway(int player, int team, int other) {
    auto all = members(team);
    return drop(team, other, true) || (!all.empty() && all.front() == player && leave(team, other));
  }

  void enter(int team, int player) {
    // a player can only be in one team, so this removes him from his old one, and deletes his invitations to
    // other teams
    database_.run("DELETE FROM teamPeople WHERE player = ?", {player});
    database_.run("INSERT INTO teamPeople(team, player, invited) VALUES(?, ?, 0)", {team, player});
    chats().join(chatOf(team), player, player);
    chats().report(chatOf(team), Chats::ENTERED, player);
  }
  bool leave(int team, int player) {
    if (!drop(team, player, false)) return false;
    if (auto talker = chats().member(chatOf(team), player)) {
      if (talker->present()) {
        chats().report(chatOf(team), Chats::LEFT, player);
        talker->left = chats().stamp();
      }
      // The player has left the team, so block him in its chat group. Otherwise he could join that group
      // again.
      talker->blocked = true;
      chats().save(*talker);
    }
    if (members(team).empty()) {
      database_.run("DELETE FROM teamPeople WHERE team = ?", {team});
      removeChat(team);
    } else {
      dropFriendless(team);
    }
    return true;
  }
  /// Cancels the team's invitations to players who have no friend in it any more. So nobody has more
  /// invitations than friends. Otherwise a single one could invite him to team after team.
  void dropFriendless(int team) {
    for (int invited : people(team, true)) {
      auto isFriend = [&](int member) { return desk_.the<Contacts>().are(member, invited); };
      if (std::ranges::none_of(members(team), isFriend)) drop(team, invited, true);
    }
  }
  bool drop(int team, int player, bool invited) {
    return database_.change("DELETE FROM teamPeople WHERE team = ? AND player = ? AND invited = ?",
                            {team, player, invited});
  }

  Desk& desk_;
  Database& database_;
};

// --- the marathon

/// A marathon takes the first fifty minutes of each hour. Its id is the number of the hour. In the other ten
/// minutes the next one is announced.
class Marathons : TeamContest {
 public:
  explicit Marathons(Desk& desk) : TeamContest(desk, "marathon", PRIZES), teams_(desk.the<MarathonTeams>()) {
    desk.database.run(
        "CREATE INDEX IF NOT EXISTS marathonScores ON missionCounts(mission, count DESC, owner) WHERE " +
        SCORES);
    desk.database.run("CREATE INDEX IF NOT EXISTS scoresOfTeam ON missionCounts(owner) WHERE " + SCORES);
    desk.onFirstPoll([this](const Visit& visit, Reply& reply) {
      teams_.tell(visit.player, MarathonTeams::GET, true, reply);
      tellAll(visit.player, reply);
    });
    desk.onRooms("wmr", [this](const Visit& visit, Reply& reply) {
      if (visit.message["scoresOnly"].toBoolean()) {
        tellScores(visit.player, reply);
      } else {
        tellAll(visit.player, reply);
      }
    });
    desk.onRooms("wmta", [this](const Visit& visit, Reply& reply) {
      int former = teams_.of(visit.player);
      bool success = teams_.act(visit.player, visit.message);
      strikeDeserted(current(), former);
      teams_.tell(visit.player, visit.message["action"].toInt(), success, reply);
      tellAll(visit.player, reply);
    });
    desk.onRooms("wmk", [this](const Visit& visit, Reply& reply) { kick(visit, reply); });
    desk.onRooms("wbfr", [this](const Visit& visit, Reply& reply) { tellBusy(visit.player, reply); });
  }

 private:
  static constexpr std::int64_t LENGTH = 50 * Clock::MINUTE;
  /// points of a player who plays for the whole marathon; made-up rivals reach 10 to 80 percent of this
  static constexpr std::int64_t STEADY = 6000;
  static constexpr int PRIZES[] = {2000, 1200, 800, 500, 400, 300, 250, 200, 150, 100, 50};
  static constexpr const char* NAMES[] = {"zavi6Marathon",  "zavi10Marathon", "zavi11Marathon",
                                          "zavi13Marathon", "zavi17Marathon", "zavi21Marathon"};
  static constexpr MissionTask WORTH[TASKS] = {
      {"ZAVI_PATTERN", "LINE", 10}, {"ZAVI_PATTERN", "DOUBLE_LINE", 60}, {"ZAVI_PATTERN", "FULL", 500}};
  struct Rival {
    const char* name;
    int icon;
  };
  /// The names and icons of made-up teams. Each has one member, a made-up rival, whose id is also the team's
  /// number.
  static constexpr Rival RIVALS[] = {{"Maré Alta", 126},  {"Old Salts", 124}, {"Coconuts", 135},
                                     {"Sunny Side", 132}, {"Vikings", 125},   {"Fanfarra", 136},
                                     {"Starfish", 131},   {"Surf Club", 129}, {"Lucky Hearts", 120},
                                     {"Tartarugas", 137}, {"Sombrinhas", 128}};

  MissionTime timeOf(int marathon) const override {
    return {marathon * Clock::HOUR, marathon * Clock::HOUR + LENGTH};
  }
  int current() const override {
    return static_cast<int>((desk_.now() + Clock::HOUR - LENGTH) / Clock::HOUR);
  }

  /// A team's points are kept beside its counts, as if they were a task, so that the index `marathonScores`
  /// leads to the best teams.
  static constexpr int SCORE = TASKS, MOST_POINTS = 1'000'000'000;
  static inline const std::string SCORES = "kind = 'marathon' AND task = " + std::to_string(SCORE);

  /// Removes a team from the ranking when nobody is in it, and everybody who has scored for it has scored for
  /// another team since. Otherwise a player could found team after team and fill the ranking alone.
  void strikeDeserted(int marathon, int team) {
    desk_.database.run(
        "DELETE FROM missionCounts WHERE kind = ?1 AND mission = ?2 AND owner = ?3"
        " AND NOT EXISTS (SELECT 1 FROM teamPeople WHERE team = ?3 AND NOT invited)"
        " AND NOT EXISTS (SELECT 1 FROM contestants WHERE kind = ?1 AND mission = ?2 AND team = ?3)",
        {kind_, marathon, team});
    // Forget the team, too, unless it has scores left. A new team may get its number, and would have them.
    desk_.database.run(
        "DELETE FROM teams WHERE id = ?1"
        " AND NOT EXISTS (SELECT 1 FROM teamPeople WHERE team = ?1)"
        " AND NOT EXISTS (SELECT 1 FROM missionCounts WHERE owner = ?1 AND " +
            SCORES + ")",
        {team});
  }

  /// Returns the best teams of players that have points, and the team of the player who asks.
  std::vector<Line> playing(int marathon, int ownTeam, int most) {
    std::vector<Line> teams;
    for (const auto& row : desk_.database.run("SELECT owner, count FROM missionCounts WHERE " + SCORES +
                                                  " AND mission = ? ORDER BY count DESC, owner LIMIT ?",
                                              {marathon, most})) {
      teams.push_back({row.integer(0), row.number(1)});
    }
    if (ownTeam && !std::ranges::count(teams, ownTeam, &Line::team))
      teams.push_back({ownTeam, count(marathon, ownTeam, SCORE)});
    return teams;
  }

  std::vector<Line> lines(int marathon, int ownTeam, int most) override {
    auto all = playing(marathon, ownTeam, most);
    for (const auto& regular : std::span(Regulars::ALL).first(std::size(RIVALS)))
      all.push_back({regular.id, scoreOf(regular, marathon, STEADY / 10) * 10});
    return all;
  }

  void tellAll(int player, Reply& reply) {
    int id = current();
    Value::List tasks, teams;
    for (int task = 0; task < TASKS; ++task)
      tasks.push_back(WORTH[task].message(desk_.words, "wmt", id * TASKS + task));
    for (std::size_t i = 0; i < std::size(RIVALS); ++i) {
      int regular = Regulars::ALL[i].id;
      teams.push_back(desk_.words.make("wmm", {{"team", regular},
                                               {"name", RIVALS[i].name},
                                               {"icon", RIVALS[i].icon},
                                               {"members", chatUsers(desk_, {regular})},
                                               {"invitees", Value::List{}}}));
    }
    for (auto [team, score] : playing(id, teams_.of(player), MOST_TOLD))
      teams.push_back(teams_.message(team, player));
    auto& marathon = reply.add("wm", {{"nameKey", NAMES[id % std::ssize(NAMES)]},
                                      {"tasks", tasks},
                                      {"prizes", prizeList()},
                                      {"teams", teams},
                                      {"vipOnly", true}});
    timeOf(id).tellSchedule(marathon, id, desk_.now());
    tellScores(player, reply);
  }

  void tellScores(int player, Reply& reply) {
    reply.add("wms")["points"] = pointsList("wmp", current(), teams_.of(player));
  }

  void kick(const Visit& visit, Reply& reply) {
    int id = current(), taskId = visit.message["id"].toInt(), team = teams_.of(visit.player);
    if (!team || taskId / TASKS != id || !timeOf(id).runs(desk_.now()))
      return reply.acknowledge("MarathonKick");
    int task = taskId % TASKS;
    counts_.add({kind_, id, team}, task, 1);
    counts_.add({kind_, id, team}, SCORE, WORTH[task].amount, MOST_POINTS);
    for (int member : teams_.members(team)) {
      int former = takePart(member, id, team, teams_.name(team));
      if (former != team) strikeDeserted(id, former);
    }
    tellScores(visit.player, reply);
  }

  void tellBusy(int player, Reply& reply) {
    Value::List busy;
    for (int contact : desk_.the<Contacts>().of(player)) {
      if (int team = teams_.of(contact))
        busy.push_back(Value::List{std::to_string(contact), teams_.name(team)});
    }
    reply.add("wbf")["friendsByTeam"] = busy;
  }

  MarathonTeams& teams_;
};

// --- the jamboree

/// There is a jamboree on every other day. Every player with a profile automatically belongs to one of the
/// four teams.
class Jamborees : TeamContest {
 public:
  explicit Jamborees(Desk& desk) : TeamContest(desk, "jamboree", PRIZES) {
    desk.onFirstPoll([this](const Visit& visit, Reply& reply) { tell(visit.player, false, reply); });
    desk.onRooms("wjr", [this](const Visit& visit, Reply& reply) {
      tell(visit.player, visit.message["scoresOnly"].toBoolean(), reply);
    });
    desk.onRooms("wjk", [this](const Visit& visit, Reply& reply) { kick(visit, reply); });
    desk.onRooms("wjjr", [this](const Visit& visit, Reply& reply) {
      if (!teamOf(visit.player)) return reply.acknowledge("JamboreeJoin");
      reply.add("wjj")["team"] = teamOf(visit.player);
    });
  }

 private:
  static constexpr int TEAMS = 4;
  static constexpr const char* NAMES[TEAMS] = {"jamboreeBlueTeam", "jamboreeGreenTeam", "jamboreeMagentaTeam",
                                               "jamboreeRedTeam"};
  static constexpr int FIRST_ICON = 101;
  static constexpr int PRIZES[] = {600, 300, 200, 100};
  /// The tasks. Each time a team has accomplished one, it gets a point.
  static constexpr MissionTask GOALS[TASKS] = {
      {"ZAVI_PATTERN", "LINE", 10}, {"ZAVI_EXTRA", nullptr, 25}, {"ZAVI_KART_WIN", nullptr, 1}};
  static constexpr std::int64_t STEADY = 20;

  MissionTime timeOf(int day) const override { return MissionTime::wholeDay(day); }
  int current() const override { return desk_.clock.day() | 1; }
  // Team numbers begin with 1, because 0 means that a player has no team.
  static int teamOfAnybody(int person) { return 1 + person % TEAMS; }
  int teamOf(int player) { return desk_.the<Accounts>().profile(player).guest() ? 0 : teamOfAnybody(player); }

  std::vector<Line> lines(int day, int, int) override {
    std::vector<Line> all;
    for (int team = 1; team <= TEAMS; ++team) {
      auto& line = all.emplace_back(team, 0);
      for (int task = 0; task < TASKS; ++task) line.score += count(day, team, task) / GOALS[task].amount;
      for (const auto& regular : Regulars::ALL) {
        if (teamOfAnybody(regular.id) == team) line.score += scoreOf(regular, day, STEADY);
      }
    }
    return all;
  }

  Ref<Message> teamMessage(int team, int player) {
    std::vector<int> members;
    if (teamOf(player) == team) members.push_back(player);
    for (const auto& regular : Regulars::ALL) {
      if (teamOfAnybody(regular.id) == team) members.push_back(regular.id);
    }
    return desk_.words.make("wjm", {{"team", team},
                                    {"name", NAMES[team - 1]},
                                    {"icon", FIRST_ICON + team},
                                    {"members", chatUsers(desk_, members)},
                                    {"index", team - 1}});
  }

  void tell(int player, bool scoresOnly, Reply& reply) {
    int id = current();
    if (!scoresOnly) {
      Value::List tasks, teams;
      for (int task = 0; task < TASKS; ++task)
        tasks.push_back(GOALS[task].message(desk_.words, "wjt", id * TASKS + task));
      for (int team = 1; team <= TEAMS; ++team) teams.push_back(teamMessage(team, player));
      auto& jamboree = reply.add("wj", {{"nameKey", "jamboree"},
                                        {"tasks", tasks},
                                        {"prizes", prizeList()},
                                        {"teams", teams},
                                        {"registrationOpen", true}});
      timeOf(id).tellSchedule(jamboree, id, desk_.now());
    }
    reply.add("wjs")["points"] = pointsList("wjp", id, teamOf(player));
  }

  void kick(const Visit& visit, Reply& reply) {
    int id = current(), taskId = visit.message["id"].toInt(), team = teamOf(visit.player);
    if (!team || taskId / TASKS != id || !timeOf(id).runs(desk_.now()))
      return reply.acknowledge("JamboreeKick");
    counts_.add({kind_, id, team}, taskId % TASKS, 1);
    takePart(visit.player, id, team, NAMES[team - 1]);
    tell(visit.player, true, reply);
  }
};

}  // namespace

void speakTeamMissions(Vocabulary& words) {
  const auto mission =
      SCHEDULED_MISSION + "prizes:value* teams:value* scheduleStartDate scheduleEndDate vipOnly:flag";
  const std::string team = "team:int name icon:int chatId:int members:value*";
  const std::string points = "score:int tasks:int>value teamId:int";
  words.add("wttp", "count:int");

  words.add("wm", mission);
  words.add("wmt", MISSION_TASK);
  words.add("wmm", team + " invitees:value*");
  words.add("wms", "points:value*");
  words.add("wmp", points);
  words.add("wmr", "locale scoresOnly:flag");
  words.add("wmk", "id:int count:int");
  words.add("wmta", "locale action:int team:int name icon:int member");
  words.add("wmtar", "action:int success:flag team invites");
  words.add("wmti", "teams:value*");
  words.add("wbfr", "friends:value*");
  words.add("wbf", "friendsByTeam:value>value");

  words.add("wj", mission + " registrationOpen:flag");
  words.add("wjt", MISSION_TASK);
  words.add("wjm", team + " index:int");
  words.add("wjs", "points:value*");
  words.add("wjp", points);
  words.add("wjr", "locale scoresOnly:flag");
  words.add("wjk", "id:int count:int jamboreeId:int");
  words.add("wjjr", "locale");
  words.add("wjj", "team:int");
}

void serveTeamMissions(Desk& desk) {
  desk.the<Marathons>();
  desk.the<Jamborees>();
}

}  // namespace host
