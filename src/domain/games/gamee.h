#pragma once

#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "domain/base.h"
#include "engine/data/dto.h"

namespace domain {

class SecondaryScreen;

/// The kinds of games. `BINGO75` and `BINGO90` are bingo rooms. `VIDEO_BINGO75`, `VIDEO_BINGO90` and
/// `SLOT_ROOM` are video bingo. The others are slot machines and poker games.
enum class GameFamily : std::uint8_t {
  BINGO75,
  BINGO90,
  VIDEO_BINGO75,
  VIDEO_BINGO90,
  SLOT_ROOM,
  REELS,
  VEGAS,
  POKER,
  MACHINE,
};

enum class GameMark : std::uint8_t { NONE, MANUAL_BINGO, AUTO_BINGO, CLASSIC_SLOT, VIDEO_SLOT };

/// The name, type and other fixed data of one game.
struct GameRow {
  const char* className;
  GameFamily family;
  GameMark mark;
  const char* id;
  const char* alias;
  /// the game's short title: the text itself for slot machines and poker games, a key for the dictionary for
  /// others
  const char* shortName;
  const char* longName;
  int vtag;                   ///< the app must have at least this protocol version to offer the game
  int minimalCoinsToIterate;  ///< for machines only
  int gameType;  ///< number of the game's type; only Vegas slot machines and poker games have one
  /// Several games can share one level of the player. The level is stored under the name of one of these
  /// games. This is that game's class name.
  const char* higherClass;
};

/// A game: a room, a slot machine or a poker game. There is exactly one object for each, and reading a
/// message gives that object. A message contains only the game's alias.
class Gamee : public engine::RequestReplyDto {
 public:
  explicit Gamee(const GameRow& row) : id(row.id), row_(row) {}

  /// Reads the next object of a message. Returns null when it is not a game.
  static Ref<Gamee> read(AmfInput& input);

  const std::string id;

  // Who marks the drawn numbers in a bingo room: the program or the player.
  static constexpr const char* AUTOMATIC_MODE = "automaticmode";
  static constexpr const char* MANUAL_MODE = "manualmode";
  /// how numbers are marked in a room that offers both ways: `MANUAL_MODE` or `AUTOMATIC_MODE`
  std::string currentType;
  SecondaryScreen* kioskScreen = nullptr;  ///< the screen where a bingo room sells its cards
  std::string tourneyBoxTxtName;           ///< this name is not used

  bool isBingoo() const { return row_.family <= GameFamily::BINGO90; }
  bool isVideoBingoo() const {
    return row_.family >= GameFamily::VIDEO_BINGO75 && row_.family <= GameFamily::SLOT_ROOM;
  }
  bool isRoomBingoo() const {
    return row_.mark == GameMark::MANUAL_BINGO || row_.mark == GameMark::AUTO_BINGO;
  }
  bool classicSlot() const { return row_.mark == GameMark::CLASSIC_SLOT; }
  bool videoSlot() const { return row_.mark == GameMark::VIDEO_SLOT; }
  bool chatMode() const { return isBingoo(); }
  const GameRow& row() const { return row_; }

  std::string shortName() const;
  std::string longName() const;
  /// The game's long name. A poker game has the name of its kind instead, such as "Jacks or Better".
  std::string presentationName() const;
  /// The prefix of the game's picture names, for slot machines and poker games that share a pack. Otherwise
  /// "".
  std::string assetPrefix() const { return row_.gameType == 0 ? "" : row_.alias; }
  int vtag() const { return row_.vtag; }
  /// Whether this program's protocol version is new enough for the game.
  bool supported() const;
  Ref<Gamee> higherSibling() const;
  /// The catalogue's object for this game. Every game has only one there, so objects from it can be compared
  /// by address.
  Ref<Gamee> normalize() const;
  bool equals(const Gamee& other) const { return id == other.id; }
  std::string toString() override { return std::string(row_.className) + "[]"; }

  std::string_view alias() const override { return row_.alias; }
  void writeExternal(AmfOutput&) override {}
  /// Skips the id in the message. The message's alias has told already which game this is.
  void readExternal(AmfInput& input) override { input.readObject(); }

 private:
  const GameRow& row_;
};

/// All games, by id and by class name.
class GameCatalog : public Object {
 public:
  static inline Singleton<GameCatalog> ME;

  /// Adds games to the catalogue. Skips those that it already contains.
  void add(std::span<const GameRow> rows);

  /// The game with that id, in upper or lower case. Null for an unknown id.
  Ref<Gamee> map(std::string_view id) const;
  Ref<Gamee> ofClass(std::string_view className) const;
  const std::vector<Ref<Gamee>>& games() const { return games_; }
  std::string toString() const { return "GameCatalog[" + logText(games_) + "]"; }

 private:
  std::vector<Ref<Gamee>> games_;
  std::unordered_map<std::string, Ref<Gamee>> byId_;
  std::unordered_map<std::string_view, Ref<Gamee>> byClass_;
};

}  // namespace domain
