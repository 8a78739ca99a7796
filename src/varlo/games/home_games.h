#pragma once

#include <optional>
#include <string>
#include <vector>

#include "domain/games/gamee.h"
#include "qorbin/collections/hashtable.h"
#include "varlo/base.h"

namespace varlo {

/// When the player last played a game.
struct GameActivity {
  Ref<Gamee> game;
  std::optional<Date> date;

  /// Sets the time to now.
  void hit();
  /// Whether the game was last played 8 to 90 days ago. Such a game may be offered again on the first page.
  bool stale() const;
  std::string toString() const;
};

/// The server's list of when each game was last played.
class ScreenSessions : public ReplyDto {
 public:
  /// The entry of a game, or null when it was never played.
  const GameActivity* retrieve(const Gamee& game) const { return activities_.find(game.normalize()); }
  /// Sets the time when the game was last played to now. Does nothing for a game that is not in the list.
  void hit(const Gamee& game);
  std::vector<GameActivity> activities() const;

  void fields(Fields& f) override;
  std::string toString() override { return "ScreenSessions[" + std::to_string(activities_.size()) + "]"; }
  std::string dump() const;

 private:
  Hashtable<Ref<Gamee>, GameActivity> activities_;
};

/// The four games on the player's first page: the ones played last, and as the fourth a new one or one not
/// played for long.
struct HomeGames {
  std::vector<Ref<Gamee>> games;  ///< may be fewer than four
  Ref<Gamee> discoverable;        ///< the new game among `games`, or null
  Ref<Gamee> replayable;

  std::string toString() const;
};

class ScreenSessionsController : public Object {
 public:
  static inline One<ScreenSessionsController> ME;

  void execute(const Ref<ScreenSessions>& sessions);
  /// The games for the player's first page. They stay the same until another screen is opened (`hit`). Until
  /// the server has sent the list of played games, none counts as played.
  const HomeGames& retrieveHomeGames();
  /// Call this when a screen is opened. `game` is null when the screen is no game.
  void hit(const Gamee* game);
  /// A game that the player has never played, or none. It changes with each login.
  std::vector<Ref<Gamee>> discoverables() const;

 private:
  HomeGames build() const;

  Ref<ScreenSessions> sessions_;
  std::optional<HomeGames> homeGames_;
};

}  // namespace varlo
