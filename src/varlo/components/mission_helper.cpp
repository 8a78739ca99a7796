/*
 * Turns the categories of mission tasks into names and games, and takes the player to a game.
 * `goToGamee` first drops requests that cannot go ahead, then keeps the game and feed in fields,
 * because `enter` may run later as the callback of a message. In the lobby it enters at once if
 * `allowed` agrees; elsewhere a message comes first.
 */
#include "varlo/components/mission_helper.h"

#include "domain/context/context.h"
#include "domain/context/game_services.h"
#include "domain/context/hud_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/texts/dictio.h"
#include "platform/data/unicode.h"
#include "qorbin/log/utils.h"
#include "varlo/games/levels.h"
#include "varlo/navigation/screens.h"

namespace varlo {

// The names are collected once, so the catalogue and the texts must be ready before this object is
// made.
MissionHelper::MissionHelper() {
  for (const auto& game : GameCatalog::ME->games()) {
    taskNames_[lowerCase(game->id)] = upperCase(game->longName());
  }
  // `insert` does not replace existing entries, so a game with one of these ids keeps its own
  // name. The assignments below do replace.
  taskNames_.insert({{"zuv", "ZUV"}, {"km", "KM"}, {"vip", "VIP"}});
  taskNames_["general"] = Dictio::upper("general");
  taskNames_["chat"] = Dictio::upper("SalaDeBingo");
}

Ref<Gamee> MissionHelper::getGame(std::string_view category) const { return GameCatalog::ME->map(category); }

std::string MissionHelper::getTaskName(std::string_view category) const {
  auto found = taskNames_.find(lowerCase(category));
  return found == taskNames_.end() ? "" : found->second;
}

void MissionHelper::goToGamee(const Ref<Gamee>& game, Ref<RoomFeed> feed) {
  // The null check must come first, as `playable` gets the dereferenced game.
  if (!game || !GameLevelsController::playable(*game))
    return Utils::log("NO ROOM FOR " + (game ? game->id : "nothing"));
  auto* navigator = VarloContext::ME->navigator();
  if (!navigator || !navigator->checkWelcomeReceived() || navigator->triggeringGame()) return;
  if (game->isBingoo() && PlayerInfo::ME->blocked) return;
  auto* primary = navigator->primary();
  // the game is open already, so only close the pages that cover it
  if (primary && primary->gamee == game.get()) return navigator->releaseAll();

  game_ = game;
  feed_ = std::move(feed);
  // `allowed` reads the feed of such a game without a null check, so one must be chosen here if
  // the caller passed none.
  if (game->isBingoo() && !feed_) {
    auto rooms = BingoFeeds::ME->getFeed(*game);
    if (!rooms || rooms->roomFeeds.empty()) return;  // no instance of the room is open, so nobody can enter
    feed_ = rooms->roomFeeds.front();
  }
  if (primary == &Screens::ME->LOBBY) {
    if (allowed()) enter();
    return;
  }
  if (auto* notices = hud<NoticeServices>()) {
    notices->addHudMessage(Dictio::upper("leavinggame"),
                           Dictio::get("changegame") + " " + getTaskName(game->id),
                           {this, &MissionHelper::enter}, true);
  }
}

/// Whether the player may enter the room. Some rooms are for VIP players only: other players get a message
/// that leads to the VIP screen.
bool MissionHelper::allowed() const {
  // The order matters: the feed is read only for bingoo games, since it may be null for others.
  if (!game_->isBingoo() || feed_->roomType != RoomFeed::VELTO_CORAL || GameServices::ME->vipStars() > 0)
    return true;
  if (auto* notices = hud<NoticeServices>()) {
    notices->addHudMessage("titleVipOnly", "getVip", {this, [] { Screens::ME->VIP_STARS.trigger(); }});
  }
  return false;
}

void MissionHelper::enter() {
  auto* navigator = VarloContext::ME->navigator();
  // Checked again, because time may have passed between the request and the player's answer.
  if (!navigator || !game_) return;
  if (game_->isBingoo()) {
    navigator->goToRoom(*game_, feed_);
  } else {
    navigator->triggerGame(*game_);
  }
}

}  // namespace varlo
