#pragma once

#include <map>
#include <string>

#include "mob/base.h"
#include "platform/core/singleton.h"

namespace mob {

/// A service with lists of the players' scores.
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

  // Called by the service.
  virtual void onSignedIn(const Value&) {}
  virtual void onSignInFailed(const Value&) {}
  virtual void onSignedOut(const Value&) {}
  virtual void onScoreFailed(const Value&) {}
  virtual void onSubmitted(const Value&) {}
};

/// Sends scores to the leaderboards. The game calls each one by a name of its own, and `setDictionary` gives
/// the service's ids for these names. Without a service nothing is sent.
class LeaderboardController : public Object {
 public:
  static inline Singleton<LeaderboardController> ME;

  // Call each of these once.
  void setEngine(Ref<MobLeaderboard> engine);
  void setDictionary(std::map<std::string, std::string> idsByCategory);
  /// Starts the leaderboard service, now or as soon as `setEngine` has set it.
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
