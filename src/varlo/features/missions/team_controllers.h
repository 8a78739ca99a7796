#pragma once

#include "varlo/features/missions/mission_keeper.h"

namespace varlo {

class FilteredVips;

/// The common part of marathon and jamboree: the ranking, the player's team, and the timing of requests.
class TeamMissionKeeper : public ScheduledMissionKeeper {
 public:
  /// The latest ranking of the teams. Null until the server has sent one.
  const Ref<TeamMissionScores>& scores() const { return scores_; }
  /// Returns the points of the player's team. Null when the player has no team, or the team is not in the
  /// ranking.
  Ref<Points> myPoints() const;
  bool engaged() const { return mission_ && team_; }

  /// Requests the latest ranking of the teams.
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
  Ref<Team> team_;     ///< the player's team
  Standing standing_;  ///< the team's place in the last ranking

 private:
  /// Whether the player has a team and the mission starts soon. Then the mission is requested more often, to
  /// notice the start.
  bool aboutToPlay() const { return engaged() && mission_->minutesToStart() <= 30; }

  int turn_;  ///< which of the `CYCLE` ticks in a cycle is this mission's turn to ask for news, from 0
};

/// The controller of the marathon and of the player's team. If the server answers before the HUD exists, the
/// answer is handled as soon as there is a HUD.
class MarathonController : public TeamMissionKeeper {
 public:
  static inline Singleton<MarathonController> ME;
  MarathonController() : TeamMissionKeeper(2) {}

  /// Dispatched when a new ranking has arrived, or with null when there is no marathon.
  Event<const Ref<Marathon>&, const Standing&> MARATHON_UPDATE_EVENT{"MARATHON_UPDATE_EVENT"};

  // These may be null.
  Ref<Marathon> marathon() const { return std::static_pointer_cast<Marathon>(mission_); }
  Ref<MarathonTeam> myTeam() const { return std::static_pointer_cast<MarathonTeam>(team_); }
  const Ref<MarathonTeamInvites>& myInvites() const { return myInvites_; }

  bool hasInvites() const { return myInvites_ && !myInvites_->teams.empty(); }
  bool recentlyExpired() const { return mission_ && mission_->recentlyExpired(); }

  /// Requests the whole marathon, the player's team, and its invitations.
  void request() override;
  void requestScores() override { send(make<MarathonRequest>(true)); }
  void kick(MissionTask& task, int count) override;

  // Actions for the team. The server answers each with the team's current state.
  void createTeam(const std::string& name, int icon);
  void edit(const std::string& name, int icon);
  /// Invites a friend to the player's team. Throws when there is no team, or it cannot invite this friend.
  void invite(const Ref<ZuvUser>& zuser);
  void uninvite(const Ref<ZuvUser>& member);
  /// Removes a member. Throws unless the player is the team's admin.
  void remove(const Ref<ZuvUser>& member);
  void accept(const MarathonTeam& team);
  void refuse(const MarathonTeam& team);
  void quit();
  /// Requests friends who can be invited. The answer is passed to
  /// `MissionServices::notifyMyMarathonTeamInvitables`.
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
  // The friends who have a team already, and the friends who are VIP players. Only VIP players without a team
  // can be invited.
  Ref<MarathonBusyFriends> busyFriends_;
  std::vector<Ref<ZuvUser>> invitables_;
};

/// The controller of the jamboree and of the player's team.
class JamboreeController : public TeamMissionKeeper {
 public:
  static inline Singleton<JamboreeController> ME;
  JamboreeController() : TeamMissionKeeper(1) {}

  // These may be null.
  Ref<Jamboree> jamboree() const { return std::static_pointer_cast<Jamboree>(mission_); }
  Ref<JamboreeTeam> myTeam() const { return std::dynamic_pointer_cast<JamboreeTeam>(team_); }

  void request() override { send(make<JamboreeRequest>(false)); }
  void requestScores() override { send(make<JamboreeRequest>(true)); }
  void kick(MissionTask& task, int count) override;
  /// Joins the jamboree. Throws when the player has a team already.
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
