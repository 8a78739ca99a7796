#pragma once

#include "varlo/features/missions/mission_keeper.h"

namespace varlo {

class FilteredVips;

/// What marathon and jamboree share: a ranking, the player's team in it, and their rhythm of asking.
class TeamMissionKeeper : public ScheduledMissionKeeper {
 public:
  /// Null until one has come.
  const Ref<TeamMissionScores>& scores() const { return scores_; }
  /// The line of the player's team; null without one.
  Ref<Points> myPoints() const;
  bool engaged() const { return mission_ && team_; }

  /// Asks for the ranking alone.
  virtual void requestScores() = 0;
  void checkRequest() override;

 protected:
  explicit TeamMissionKeeper(int turn) : turn_(turn) {}

  const ScheduledMission* held() const override { return mission_.get(); }
  void poll(int tick) override;
  void startOver() override;
  void addKickers(MissionKickProcessor& processor) override;
  virtual void kick(MissionTask& task, int count) = 0;
  /// Stores a ranking.
  Standing rank(const Ref<TeamMissionScores>& scores);

  Ref<TeamMission> mission_;
  Ref<TeamMissionScores> scores_;
  Ref<Team> team_;     ///< the player's
  Standing standing_;  ///< at the last ranking

 private:
  /// Only a newer record tells that it has begun.
  bool aboutToPlay() const { return engaged() && mission_->minutesToStart() <= 30; }

  int turn_;  ///< its tick in each cycle
};

/// The marathon, and the team that the player forms for it. What the server answers waits until the HUD is up.
class MarathonController : public TeamMissionKeeper {
 public:
  static inline One<MarathonController> ME;
  MarathonController() : TeamMissionKeeper(2) {}

  /// At every ranking; with null when the server says that there is none.
  Event<const Ref<Marathon>&, const Standing&> MARATHON_UPDATE_EVENT{"MARATHON_UPDATE_EVENT"};

  // Each may be null.
  Ref<Marathon> marathon() const { return std::static_pointer_cast<Marathon>(mission_); }
  Ref<MarathonTeam> myTeam() const { return std::static_pointer_cast<MarathonTeam>(team_); }
  const Ref<MarathonTeamInvites>& myInvites() const { return myInvites_; }

  bool hasInvites() const { return myInvites_ && !myInvites_->teams.empty(); }
  bool recentlyExpired() const { return mission_ && mission_->recentlyExpired(); }

  /// Also asks for the player's team and invitations.
  void request() override;
  void requestScores() override { send(make<MarathonRequest>(true)); }
  void kick(MissionTask& task, int count) override;

  // The team. The server has the last word, and answers each with how things stand.
  void createTeam(const std::string& name, int icon);
  void edit(const std::string& name, int icon);
  /// Throws without a team, and when that cannot invite him.
  void invite(const Ref<ZuvUser>& zuser);
  void uninvite(const Ref<ZuvUser>& member);
  /// Throws unless the player is the team's administrator.
  void remove(const Ref<ZuvUser>& member);
  void accept(const MarathonTeam& team);
  void refuse(const MarathonTeam& team);
  void quit();
  /// The answer goes to `MissionServices::notifyMyMarathonTeamInvitables`.
  void requestInvitables();

 protected:
  void registerReplies(DataHandler& engine) override;
  void startOver() override;
  void onNone(std::string_view className) override;

 private:
  template <class Reply>
  void handleUnderHud(DataHandler& channel, void (MarathonController::*handle)(const Ref<Reply>&));
  static void act(MarathonTeamAction::Action action, const MarathonTeamAction::Details& details = {});

  void onMarathon(const Ref<Marathon>& marathon);
  void onScores(const Ref<MarathonScores>& scores);
  void onTeam(const Ref<MarathonTeamActionReply>& reply);
  void onBusyFriends(const Ref<MarathonBusyFriends>& busy);
  void onVips(const Ref<FilteredVips>& vips);

  Ref<MarathonTeamInvites> myInvites_;
  // Two answers on two channels, in either order.
  Ref<MarathonBusyFriends> busyFriends_;
  std::vector<Ref<ZuvUser>> invitables_;
};

/// The jamboree, and the team in which the server has put the player.
class JamboreeController : public TeamMissionKeeper {
 public:
  static inline One<JamboreeController> ME;
  JamboreeController() : TeamMissionKeeper(1) {}

  // Each may be null.
  Ref<Jamboree> jamboree() const { return std::static_pointer_cast<Jamboree>(mission_); }
  Ref<JamboreeTeam> myTeam() const { return std::dynamic_pointer_cast<JamboreeTeam>(team_); }

  void request() override { send(make<JamboreeRequest>(false)); }
  void requestScores() override { send(make<JamboreeRequest>(true)); }
  void kick(MissionTask& task, int count) override;
  /// Throws when the player has a team.
  void join();

 protected:
  void registerReplies(DataHandler& engine) override;
  void onNone(std::string_view className) override;

 private:
  void onJamboree(const Ref<Jamboree>& jamboree);
  void onScores(const Ref<JamboreeScores>& scores);
  void onJoin(const Ref<JamboreeJoin>& join);
};

}  // namespace varlo
