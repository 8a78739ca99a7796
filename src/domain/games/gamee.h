#pragma once

#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "domain/base.h"
#include "engine/data/dto.h"

namespace domain {

class SecondaryScreen;

/// What kind of game it is: two kinds of bingo rooms, three that are played like video bingo, and machines.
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

/// One row of the table of games.
struct GameRow {
  const char* className;
  GameFamily family;
  GameMark mark;
  const char* id;
  const char* alias;
  const char* shortName;  ///< a text key; for machines the text itself
  const char* longName;
  int vtag;                   ///< the protocol version from which the game is offered
  int minimalCoinsToIterate;  ///< machines only
  int gameType;               ///< Vegas machines and poker games only
  const char* higherClass;    ///< the game under which this one's level is stored
};

/// The identity of one game: room, slot machine or poker game. There is exactly one for each; whatever a
/// message decodes becomes that one. On the wire a game is its alias.
class Gamee : public engine::RequestReplyDto {
 public:
  explicit Gamee(const GameRow& row) : id(row.id), row_(row) {}

  /// The game in the stream, or null when none or something else came.
  static Ref<Gamee> read(AmfInput& input);

  const std::string id;

  // What the screens of a game may note of it.
  static constexpr const char* AUTOMATIC_MODE = "automaticmode";
  static constexpr const char* MANUAL_MODE = "manualmode";
  std::string currentType;                 ///< one of these, for a room that has both
  SecondaryScreen* kioskScreen = nullptr;  ///< where a bingo room sells its cards
  std::string tourneyBoxTxtName;           ///< a machine's picture in a tournament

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
  /// The title over a machine.
  std::string presentationName() const;
  /// What the names of its pictures begin with, where the machines of a family share one pack; else "".
  std::string assetPrefix() const { return row_.gameType == 0 ? "" : row_.alias; }
  int vtag() const { return row_.vtag; }
  /// Whether this build speaks the protocol from which the game is offered.
  bool supported() const;
  Ref<Gamee> higherSibling() const;
  /// The one identity of this game.
  Ref<Gamee> normalize() const;
  bool equals(const Gamee& other) const { return id == other.id; }
  std::string toString() override { return std::string(row_.className) + "[]"; }

  std::string_view alias() const override { return row_.alias; }
  void writeExternal(AmfOutput&) override {}
  /// The server adds the id, which the alias has told already.
  void readExternal(AmfInput& input) override { input.readObject(); }

 private:
  const GameRow& row_;
};

/// Every game, by its id and by its class name.
class GameCatalog : public Object {
 public:
  static inline One<GameCatalog> ME;

  /// Makes an identity for every row and registers its alias. Rows that are known already change nothing.
  void add(std::span<const GameRow> rows);

  /// Compared without regard to case; null for an unknown id.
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
