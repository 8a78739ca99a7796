/*
 * Runs the marathon and the jamboree, two missions in which teams compete. The shared base polls
 * for the mission or only its ranking, and turns each ranking into a standing that compares the
 * team's place with the one before. The mission has to arrive before a ranking or a jamboree join,
 * whose handlers throw without it. The marathon gets the player's team in a reply of its own and
 * handles replies only under the HUD semaphore, while the jamboree finds the team in the mission
 * itself or in the join reply.
 */
#include "varlo/features/missions/team_controllers.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/player/player_info.h"
#include "domain/varlo_statics.h"
#include "qorbin/log/errors.h"
#include "qorbin/log/utils.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/features/missions/mission_kick_processor.h"
#include "varlo/features/vip/vip_status.h"

namespace varlo {

// --- what both do

Ref<Points> TeamMissionKeeper::myPoints() const {
  // The team's number is looked up in the mission held now, so a team that this mission does not
  // know gets no points, even if the ranking has an entry with that number.
  return engaged() && scores_ && mission_->resolveTeam(team_->team) ? scores_->ofTeam(team_->team) : nullptr;
}

void TeamMissionKeeper::poll(int tick) {
  // The marathon has turn 2 and the jamboree turn 1, so they ask in different ticks. If CYCLE were
  // 10, the marathon would ask at ticks 2, 12 and 22, which are cycles 0, 1 and 2. A turn must be
  // less than CYCLE, or the remainder would never equal it.
  if (tick % CYCLE != turn_) return;
  if (tick / CYCLE % (mission_ ? CYCLES_HELD : CYCLES_WITHOUT) == 0 || aboutToPlay()) {
    request();
  } else if (running()) {
    requestScores();
  }
}

void TeamMissionKeeper::checkRequest() {
  if (aboutToPlay()) request();
  if (running()) requestScores();
}

void TeamMissionKeeper::startOver() {
  scores_ = nullptr;
  team_ = nullptr;
  standing_ = {};
  request();
}

void TeamMissionKeeper::addKickers(MissionKickProcessor& processor) {
  for (const auto& task : mission_->tasks) {
    processor.add(*task, {this, [this, task](int count) {
                            // Checked at the moment of the kick and not when the kicker is added,
                            // because the mission may start or end in between.
                            if (running()) kick(*task, count);
                          }});
  }
}

Standing TeamMissionKeeper::rank(const Ref<TeamMissionScores>& scores) {
  // The standing is emptied first, so a team that is missing from the new ranking ends with
  // position -1 and score 0. Example: place 4 with 120 points, then place 2 with 150, gives
  // previous 4 and 120, current 2 and 150. scores_ must be replaced before myPoints is called,
  // which reads it.
  auto before = std::exchange(standing_, {});
  scores_ = scores;
  standing_.previousPosition = before.currentPosition;
  standing_.previousScore = before.currentScore;
  if (auto mine = myPoints()) {
    standing_.currentPosition = mine->position;
    standing_.currentScore = mine->score;
  }
  return standing_;
}

// --- the marathon: what is sent

void MarathonController::request() {
  // The marathon and the player's team come in separate replies, so both are asked for.
  send(make<MarathonRequest>(false));
  act(MarathonTeamAction::GET);
}

void MarathonController::startOver() {
  myInvites_ = nullptr;
  busyFriends_ = nullptr;
  TeamMissionKeeper::startOver();
}

void MarathonController::kick(MissionTask& task, int count) {
  if (team_) sendKick(make<MarathonKick>(task.taskId, count));
}

// A failed GET is not followed by another GET, or a lasting failure would make the requests repeat
// without end. The method is static, so the failure callback is bound to the singleton.
void MarathonController::act(MarathonTeamAction::Action action, const MarathonTeamAction::Details& details) {
  auto request = make<MarathonTeamAction>(action, details);
  // Without an answer, the game does not know whether the player's team has changed. So request the team
  // again.
  if (action != MarathonTeamAction::GET)
    request->whenFailed = {ME.get(), [] { act(MarathonTeamAction::GET); }};
  send(request);
}

void MarathonController::createTeam(const std::string& name, int icon) {
  act(MarathonTeamAction::CREATE, {.name = name, .icon = icon});
}

void MarathonController::edit(const std::string& name, int icon) {
  act(MarathonTeamAction::EDIT, {.team = team_.get(), .name = name, .icon = icon});
}

void MarathonController::invite(const Ref<ZuvUser>& zuser) {
  // canInvite refuses the player himself and anyone for whom the team has no place left. The test
  // of team_ comes first, because myTeam() is null without a team.
  if (!team_ || !myTeam()->canInvite(*zuser)) throw MorveskError("cannot invite");
  act(MarathonTeamAction::INVITE, {.team = team_.get(), .member = zuser});
}

void MarathonController::uninvite(const Ref<ZuvUser>& member) {
  act(MarathonTeamAction::UNINVITE, {.team = team_.get(), .member = member});
}

void MarathonController::remove(const Ref<ZuvUser>& member) {
  if (!team_ || !myTeam()->admin()) throw MorveskError("not admin");
  act(MarathonTeamAction::REMOVE, {.team = team_.get(), .member = member});
}

void MarathonController::accept(const MarathonTeam& team) {
  act(MarathonTeamAction::ACCEPT, {.team = &team});
}
void MarathonController::refuse(const MarathonTeam& team) {
  act(MarathonTeamAction::REFUSE, {.team = &team});
}
void MarathonController::quit() { act(MarathonTeamAction::QUIT); }

void MarathonController::requestInvitables() {
  const auto& chats = ZuvController::ME->chats();
  if (!chats) return Utils::logError(MorveskError("null ZuvController.ME"), false);
  Value::List ids;
  for (const auto& contact : chats->getInvitableContactsForGroup())
    ids.push_back(contact->friendMember()->zuser->id());
  // Two replies follow, in either order, and the list must be empty before they come. If the busy
  // friends arrive first, onBusyFriends sees the empty list and only stores them, and onVips then
  // passes on both. If the VIPs arrive first, onVips passes on what is held, and onBusyFriends
  // notifies again.
  invitables_.clear();
  send(make<MarathonBusyFriendsRequest>(ids));
  VarloContext::ME->loginDataSource->send(make<FilteredVipsRequest>(ids));
}

// --- the marathon: what comes

template <class Reply>
void MarathonController::handleUnderHud(DataHandler& channel,
                                        void (MarathonController::*handle)(const Ref<Reply>&)) {
  channel.registerCommand<Reply>(this, [this, handle](const Ref<Reply>& reply) {
    // The inner lambda holds its own Ref to the reply, which keeps the message alive until the
    // semaphore lets the handler run.
    VarloContext::ME->HUD_SEMAPHORE.acquire({this, [this, handle, reply] { (this->*handle)(reply); }});
  });
}

void MarathonController::registerReplies(DataHandler& engine) {
  handleUnderHud(engine, &MarathonController::onMarathon);
  handleUnderHud(engine, &MarathonController::onScores);
  handleUnderHud(engine, &MarathonController::onTeam);
  handleUnderHud(engine, &MarathonController::onBusyFriends);
  // The VIPs are requested through the login data source, so their reply is registered with the
  // login handler and not with the engine.
  handleUnderHud(VarloContext::ME->loginDataHandler, &MarathonController::onVips);
}

void MarathonController::onMarathon(const Ref<Marathon>& marathon) {
  mission_ = marathon;  // `scores_` stays as it is, because this message contains no ranking
  MissionKickProcessor::ME->update();
  VarloEvents::ME->MARATHON_UPDATED.dispatch();
}

void MarathonController::onScores(const Ref<MarathonScores>& scores) {
  if (!mission_) throw MorveskError("marathon is null");
  auto standing = rank(scores);
  // An exception from the services is logged here and goes no further, so that the listeners of
  // MARATHON_UPDATE_EVENT still get the new standing.
  try {
    services().notifyMarathon(marathon(), standing);
  } catch (const std::exception& error) {
    Utils::log(scores->toString());
    Utils::log(marathon()->dump());
    Utils::logError(error, false);
  }
  MARATHON_UPDATE_EVENT.dispatch(marathon(), standing);
}

void MarathonController::onTeam(const Ref<MarathonTeamActionReply>& reply) {
  // Both fields are set before anyone is notified, so a listener that asks this controller sees
  // the new team and invitations.
  team_ = reply->team;
  myInvites_ = reply->invites;
  services().notifyMyMarathonTeam(reply->team);
  services().notifyMyMarathonTeamInvites(reply->invites);
  VarloEvents::ME->MARATHON_TEAM_CREATED.dispatch();
}

void MarathonController::onVips(const Ref<FilteredVips>& vips) {
  invitables_.clear();
  const auto& chats = ZuvController::ME->chats();
  for (const auto& id : vips->friends) {
    // Without chats no contact is found. The list then stays empty, and the services are still
    // notified, so whoever waits for the answer gets one.
    auto contact = chats ? chats->retrieveContact(id.toText()) : nullptr;
    if (contact && contact->friendMember()) invitables_.push_back(contact->friendMember()->zuser);
  }
  services().notifyMyMarathonTeamInvitables(invitables_, busyFriends_);
}

void MarathonController::onBusyFriends(const Ref<MarathonBusyFriends>& busy) {
  busyFriends_ = busy;
  if (!invitables_.empty()) services().notifyMyMarathonTeamInvitables(invitables_, busy);
}

void MarathonController::onNone(std::string_view className) {
  if (className != "Marathon" && className != "MarathonScores") return;
  MARATHON_UPDATE_EVENT.dispatch(nullptr, {});
  services().notifyMarathon(nullptr, {});
}

// --- the jamboree

void JamboreeController::kick(MissionTask& task, int count) {
  if (PlayerInfo::ME->blocked) return;
  Utils::log("KICK " + task.toString() + " myTeam:" + logText(team_ != nullptr));
  if (team_) sendKick(make<JamboreeKick>(task.taskId, count, mission_->id));
}

void JamboreeController::join() {
  if (team_) throw MorveskError("the player has a team");
  send(make<JamboreeJoinRequest>());
}

void JamboreeController::registerReplies(DataHandler& engine) {
  engine.registerCommand<Jamboree>(this, &JamboreeController::onJamboree)
      .registerCommand<JamboreeScores>(this, &JamboreeController::onScores)
      .registerCommand<JamboreeJoin>(this, &JamboreeController::onJoin);
}

void JamboreeController::onJamboree(const Ref<Jamboree>& jamboree) {
  // For the same jamboree the team is kept, even if the player is not yet in the list of teams
  // that came with this message. A different id makes the old team meaningless.
  if (mission_ && mission_->id != jamboree->id) team_ = nullptr;
  mission_ = jamboree;
  // The comparison starts anew with each jamboree message: the next ranking will report a previous
  // position of -1 and a previous score of 0.
  scores_ = nullptr;
  standing_ = {};
  auto his = std::ranges::find_if(jamboree->teams, &Team::hasPlayer);
  if (his != jamboree->teams.end()) team_ = *his;
  MissionKickProcessor::ME->update();
}

void JamboreeController::onScores(const Ref<JamboreeScores>& scores) {
  if (!mission_) throw MorveskError("jamboree is null");
  services().notifyJamboree(jamboree(), rank(scores));
}

void JamboreeController::onJoin(const Ref<JamboreeJoin>& join) {
  if (!mission_) throw MorveskError("jamboree is null");
  // The reply only carries the team's number, and the mission is needed to turn it into the team.
  team_ = mission_->resolveTeam(join->team);
  services().notifyJamboreeJoin(join);
}

void JamboreeController::onNone(std::string_view className) {
  if (className == "Jamboree" || className == "JamboreeScores") services().notifyJamboree(nullptr, {});
}

}  // namespace varlo
