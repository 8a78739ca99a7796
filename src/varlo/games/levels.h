#pragma once

#include <map>
#include <string>
#include <vector>

#include "domain/games/gamee.h"
#include "domain/money/stats_money.h"
#include "qorbin/collections/hashtable.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"

namespace varlo {

/// How much the player has played each game: one more with every paid round, up to 100. Machines of a family
/// share theirs.
class GameLevels : public RequestReplyDto {
 public:
  int getLevel(const Gamee& game) const { return levels_.get(game.higherSibling()); }
  void setLevel(const Gamee& game, int level) { levels_.put(game.higherSibling(), level); }
  /// Nothing was ever played.
  bool firstAccess() const;

  void fields(Fields& f) override;
  std::string toString() override { return "GameLevels[" + std::to_string(levels_.size()) + "]"; }
  std::string dump() const;

 private:
  Hashtable<Ref<Gamee>, std::int32_t> levels_;
};

/// Which games the player gets, and how well the player knows them.
class GameLevelsController : public Object {
 public:
  static inline One<GameLevelsController> ME;
  static constexpr int NOOB_MAX_LEVEL = 5;
  static constexpr int MAX_LEVEL = 100;
  static constexpr int LEVEL_WITHOUT_LEVELS = 10;
  GameLevelsController();

  /// The server's levels replace all that are here.
  void execute(const Ref<GameLevels>& levels);

  /// The program has a room for it: its screen has a controller. No other game is offered, fetched or opened.
  static bool playable(const Gamee& game);
  /// Only VIP players may play it, until the server opens it to all.
  bool testVipOnly(const Gamee& game) const;
  bool checkFreeForAll(const Gamee& game) const;
  bool testAccess(const Gamee& game) const;
  /// The game that every player is shown as the new one.
  bool forceNewGamee(const Gamee& game) const;

  /// Of the playable games on offer (`Echo::startupGames`) the bingo rooms, and the video-bingo rooms with the slot room.
  std::vector<Ref<Gamee>> getGamesList(bool room, bool machine) const;
  /// Those that a new player sees first, at most two: the start fetches them.
  static std::vector<Ref<Gamee>> firstGames();

  int getLevel(const Gamee& game) const;
  bool isNoob(const Gamee& game) const { return levels_ && levels_->getLevel(game) < NOOB_MAX_LEVEL; }
  /// A paid round has been played. The server hears of it with the next keep-alive.
  void notifyGameLevelUp(const Gamee& game);

  /// The list of games on offer is complete.
  Event<> GAMELEVELSCONTROLLER_EVENT{"GAMELEVELSCONTROLLER_EVENT"};

 private:
  /// The server has named some games; all others follow them, once.
  void tryExecute();
  void onPing();

  Ref<GameLevels> levels_;  ///< null until the server has sent them
  std::vector<Ref<Gamee>> registered_;
  bool executed_ = false;
  bool queued_ = false;  ///< levels have changed since they were last sent
};

/// One step of the player's ladder.
class Level : public ReplyDto {
 public:
  std::int32_t level = 0;
  std::int32_t xp = 0;                ///< completes it
  std::vector<Ref<StatsMoney>> list;  ///< six rewards in random order

  /// What the player reads on reaching it.
  std::string message() const;
  void fields(Fields& f) override;

 private:
  void addDerivedRewards();
};

/// The whole ladder.
class LevelTable : public ReplyDto {
 public:
  /// The latest that has come.
  static inline Current<LevelTable> ME;
  static void execute(const Ref<LevelTable>& table);

  std::int32_t maxLevel = 0;

  Ref<Level> getLevel(int level) const;
  /// The player's; null when the ladder does not hold it.
  Ref<Level> getCurrentLevel() const;
  /// Whether the player has what the current level takes.
  bool tryLevelUp() const;

  void fields(Fields& f) override;
  std::string toString() override;

 private:
  std::vector<Ref<Level>> list_;
  std::map<int, Ref<Level>> byLevel_;
};

/// Asks for the ladder from the player's level on.
class LevelTableRequest : public DirectRequestDto {
 public:
  LevelTableRequest();
};

}  // namespace varlo
