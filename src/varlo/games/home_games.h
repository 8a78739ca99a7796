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
  /// Whether the game was last played 8 to 90 days ago. Such a game may be recommended to the player again.
  bool stale() const;
  std::string toString() const;
};

/// The server's list of when each game was last played.
class ScreenSessions : public ReplyDto {
 public:
  /// Tells when the player last played a game. Null when the server has not listed the game.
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
  Ref<Gamee> discoverable;        ///< the one of `games` that is recommended as new, or null
  Ref<Gamee> replayable;

  std::string toString() const;
};

class ScreenSessionsController : public Object {
 public:
  static inline Singleton<ScreenSessionsController> ME;

  void execute(const Ref<ScreenSessions>& sessions);
  /// Returns up to four games to recommend to the player.
  const HomeGames& retrieveHomeGames();
  /// Records that the player has opened `game`, because the games played last are recommended first. Pass
  /// null for a screen without a game, such as the lobby.
  void hit(const Gamee* game);
  /// Returns a list with one game that the player has never played, or an empty list.
  std::vector<Ref<Gamee>> discoverables() const;

 private:
  HomeGames build() const;

  Ref<ScreenSessions> sessions_;
  std::optional<HomeGames> homeGames_;
};

}  // namespace varlo
