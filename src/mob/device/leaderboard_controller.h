#pragma once

#include <map>
#include <string>

#include "mob/base.h"
#include "platform/core/one.h"

namespace mob {

/// A service that keeps the players' scores.
class MobLeaderboard : public Object {
 public:
  virtual void initialize() = 0;
  virtual void submit(const std::string& leaderboardId, double score) = 0;
  virtual void showLeaderboard(const std::string& leaderboardId) = 0;
  virtual void signIn(Callback<> done) = 0;
  virtual void signOut(Callback<> done) = 0;
  virtual bool canSignIn() const = 0;
  virtual bool canSignOut() const = 0;
  virtual bool active() const = 0;
  virtual bool isSignedIn() const = 0;

  // What the service reports.
  virtual void onSignedIn(const Value&) {}
  virtual void onSignInFailed(const Value&) {}
  virtual void onSignedOut(const Value&) {}
  virtual void onScoreFailed(const Value&) {}
  virtual void onSubmitted(const Value&) {}
};

/// The game's way to the leaderboards, which it knows by names of its own. Nothing happens while no service
/// is installed.
class LeaderboardController : public Object {
 public:
  static inline One<LeaderboardController> ME;

  // Both once.
  void setEngine(Ref<MobLeaderboard> engine);
  void setDictionary(std::map<std::string, std::string> idsByCategory);
  /// Starts the service, now or when it comes.
  void initiate();

  bool canSignIn() const;
  bool canSignOut() const;
  bool isSignedIn() const;
  void signIn(Callback<> done = {});
  void signOut(Callback<> done = {});
  void submit(const std::string& category, double score);
  void showLeaderboard(const std::string& category);

 private:
  bool ask(bool (MobLeaderboard::*question)() const) const;
  std::string idOf(const std::string& category) const;

  Ref<MobLeaderboard> engine_;
  std::map<std::string, std::string> ids_;
  bool initiated_ = false;
};

}  // namespace mob
