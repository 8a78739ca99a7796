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

  /// The game is being played now.
  void hit();
  /// Played once, but not for more than a week; after three months it is forgotten.
  bool stale() const;
  std::string toString() const;
};

/// The server's list of them.
class ScreenSessions : public ReplyDto {
 public:
  /// Null for a game that was never played.
  const GameActivity* retrieve(const Gamee& game) const { return activities_.find(game.normalize()); }
  /// The game is being played now. One that is not in the list stays out.
  void hit(const Gamee& game);
  std::vector<GameActivity> activities() const;

  void fields(Fields& f) override;
  std::string toString() override { return "ScreenSessions[" + std::to_string(activities_.size()) + "]"; }
  std::string dump() const;

 private:
  Hashtable<Ref<Gamee>, GameActivity> activities_;
};

/// The four games on the player's first page: the last played ones, and in the fourth place one to discover or
/// to come back to.
struct HomeGames {
  std::vector<Ref<Gamee>> games;  ///< fewer, when there are no more
  Ref<Gamee> discoverable;        ///< at most one of these two is there
  Ref<Gamee> replayable;

  std::string toString() const;
};

class ScreenSessionsController : public Object {
 public:
  static inline One<ScreenSessionsController> ME;

  void execute(const Ref<ScreenSessions>& sessions);
  /// Kept until the next `hit`. Without the server's list no game counts as played.
  const HomeGames& retrieveHomeGames();
  /// A game was opened; null for a page that is none.
  void hit(const Gamee* game);
  /// One game that the player may play and never has, another one at each login; empty when there is none.
  std::vector<Ref<Gamee>> discoverables() const;

 private:
  HomeGames build() const;

  Ref<ScreenSessions> sessions_;
  std::optional<HomeGames> homeGames_;
};

}  // namespace varlo
