/*
 * Passes scores and sign-in requests to one leaderboard engine and translates the game's
 * categories into the service's ids. `setEngine` and `initiate` may come in either order; the
 * later one starts the engine. Scores are dropped, not kept, while the engine is missing or
 * inactive.
 */
#include "mob/device/leaderboard_controller.h"

#include "qorbin/log/tried.h"

namespace mob {

void LeaderboardController::setEngine(Ref<MobLeaderboard> engine) {
  Utils::log("setEngine: " + logText(engine));
  if (engine_) throw MorveskError("leaderboard engine already set");
  engine_ = std::move(engine);
  if (initiated_) engine_->initialize();
}

void LeaderboardController::setDictionary(std::map<std::string, std::string> idsByCategory) {
  // The test looks at the content, so an empty map does not count as set.
  if (!ids_.empty()) throw MorveskError("leaderboard categories already set");
  ids_ = std::move(idsByCategory);
}

void LeaderboardController::initiate() {
  // The flag is also set without an engine, so that `setEngine` can catch up. `NetworkController`
  // calls this each time the network returns, and only the first call has an effect.
  if (std::exchange(initiated_, true)) return;
  if (engine_) engine_->initialize();
}

// Takes a pointer to the method to call, so that the three questions share one test for a missing
// engine.
bool LeaderboardController::ask(bool (MobLeaderboard::*question)() const) const {
  if (engine_) return (*engine_.*question)();
  Utils::log("engine is null");
  return false;
}
bool LeaderboardController::canSignIn() const { return ask(&MobLeaderboard::canSignIn); }
bool LeaderboardController::canSignOut() const { return ask(&MobLeaderboard::canSignOut); }
bool LeaderboardController::isSignedIn() const { return ask(&MobLeaderboard::isSignedIn); }

void LeaderboardController::signIn(Callback<> done) {
  // `done` is called here only if the attempt fails; otherwise that is left to the engine. If
  // signing in is not possible, `done` is not called.
  if (canSignIn() && !tried([&] { engine_->signIn(done); })) done();
}
void LeaderboardController::signOut(Callback<> done) {
  if (!engine_ || !engine_->active() || !canSignOut()) return;
  if (!tried([&] { engine_->signOut(done); })) done();
}

std::string LeaderboardController::idOf(const std::string& category) const {
  auto found = ids_.find(category);
  // An unknown category gives an empty id, not an error.
  return found == ids_.end() ? "" : found->second;
}

void LeaderboardController::submit(const std::string& category, double score) {
  if (!engine_ || !engine_->active()) return;
  Utils::log("SUBMITTING " + category + "/" + idOf(category) + " " + numberToText(score));
  tried([&] { engine_->submit(idOf(category), score); });
}

void LeaderboardController::showLeaderboard(const std::string& category) {
  if (!engine_ || !engine_->active()) return;
  Utils::log("SHOW LEADERBOARD: " + category);
  tried([&] { engine_->showLeaderboard(idOf(category)); });
}

}  // namespace mob
