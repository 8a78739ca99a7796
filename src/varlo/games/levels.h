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

/// How much the player has played each game. Each paid round adds one, up to 100. All Vegas machines share
/// one number, and so do all poker games.
class GameLevels : public RequestReplyDto {
 public:
  int getLevel(const Gamee& game) const { return levels_.get(game.higherSibling()); }
  void setLevel(const Gamee& game, int level) { levels_.put(game.higherSibling(), level); }
  /// Whether no game was ever played.
  bool firstAccess() const;

  void fields(Fields& f) override;
  std::string toString() override { return "GameLevels[" + std::to_string(levels_.size()) + "]"; }
  std::string dump() const;

 private:
  Hashtable<Ref<Gamee>, std::int32_t> levels_;
};

/// Knows which games the player can play, and how much each was played.
class GameLevelsController : public Object {
 public:
  static inline Singleton<GameLevelsController> ME;
  static constexpr int NOOB_MAX_LEVEL = 5;
  static constexpr int MAX_LEVEL = 100;
  static constexpr int LEVEL_WITHOUT_LEVELS = 10;
  GameLevelsController();

  /// Called when the server has sent how much the player has played each game. Replaces all numbers that were
  /// known before.
  void execute(const Ref<GameLevels>& levels);

  /// Whether the program can play the game, which means that its screen has a controller. Other games are
  /// never offered, downloaded or opened.
  static bool playable(const Gamee& game);
  /// Whether only VIP players may play the game.
  bool testVipOnly(const Gamee& game) const;
  bool checkFreeForAll(const Gamee& game) const;
  bool testAccess(const Gamee& game) const;
  /// Whether the game is presented as new even to players who know it.
  bool forceNewGamee(const Gamee& game) const;

  /// The games that the server offers and that the program can play: the bingo rooms if `room` is true, and
  /// the video-bingo rooms and the slot room if `machine` is true.
  std::vector<Ref<Gamee>> getGamesList(bool room, bool machine) const;
  /// At most two games, which are downloaded during the start, so that new players can begin at once.
  static std::vector<Ref<Gamee>> firstGames();

  int getLevel(const Gamee& game) const;
  bool isNoob(const Gamee& game) const { return levels_ && levels_->getLevel(game) < NOOB_MAX_LEVEL; }
  /// Counts a paid round of the game. The new count is sent to the server with the next ping.
  void notifyGameLevelUp(const Gamee& game);
  /// Sends the new counts, if there are any. Each ping does this.
  void report();

  /// Dispatched once, when the server's list of games has arrived and the program's own games have been added
  /// to it.
  Event<> GAMELEVELSCONTROLLER_EVENT{"GAMELEVELSCONTROLLER_EVENT"};

 private:
  /// Completes the app's list of games. The server may have left out some that this program has.
  void tryExecute();

  Ref<GameLevels> levels_;  ///< how much the player has played each game; null until the server has sent that
  std::vector<Ref<Gamee>> registered_;
  bool executed_ = false;
  bool queued_ = false;  ///< a count of played rounds has changed and must be sent with the next ping
};

/// A level of the player.
class Level : public ReplyDto {
 public:
  std::int32_t level = 0;
  std::int32_t xp = 0;  ///< experience that the player must earn on this level to reach the next one
  /// the level's six possible rewards, in random order; the player gets only the first few of them
  std::vector<Ref<StatsMoney>> list;

  /// The text for the player who reaches the level.
  std::string message() const;
  void fields(Fields& f) override;

 private:
  void addDerivedRewards();
};

/// All levels.
class LevelTable : public ReplyDto {
 public:
  /// The latest table of levels from the server, or null.
  static inline Current<LevelTable> ME;
  static void execute(const Ref<LevelTable>& table);

  std::int32_t maxLevel = 0;

  Ref<Level> getLevel(int level) const;
  /// The player's current level. Null when the table does not have it.
  Ref<Level> getCurrentLevel() const;
  /// Whether the player has enough experience for the next level.
  bool tryLevelUp() const;

  void fields(Fields& f) override;
  std::string toString() override;

 private:
  std::vector<Ref<Level>> list_;
  std::map<int, Ref<Level>> byLevel_;
};

/// Requests the levels from the player's current one on.
class LevelTableRequest : public DirectRequestDto {
 public:
  LevelTableRequest();
};

}  // namespace varlo
