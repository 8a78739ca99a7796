#pragma once

#include <optional>
#include <vector>

#include "domain/games/gamee.h"
#include "engine/data/dto.h"
#include "varlo/base.h"

namespace varlo {

/// Another game of ours, with its store data and when the player last played it.
class SinglesScreenSession : public ReplyDto {
 public:
  Ref<Gamee> game;                  ///< null for an unknown game
  std::optional<Date> lastSession;  ///< when the player last played the game; no value for never
  std::string deepLink;             ///< the link as received
  std::string iosAppId;
  std::string androidAppId;
  std::string androidLicenseKey;  ///< public key for the store's purchases

  const std::string& amazonAppId() const { return androidAppId; }
  /// The game's id in this program's store.
  std::string appId() const;
  /// The link for installing the game. It also contains the id of the game that the player comes from.
  std::string onelink() const;

  void fields(Fields& f) override;
};

/// All our games with one room, including this one.
class SinglesScreenSessions : public ReplyDto {
 public:
  /// The latest list of games from the server, or null. It always contains this game.
  static inline Current<SinglesScreenSessions> ME;
  /// Handles a list of games from the server: keeps it, and takes this game's store data from it. A list
  /// without this game is ignored.
  static void execute(const Ref<SinglesScreenSessions>& list);

  std::vector<Ref<SinglesScreenSession>> screens;
  const Ref<SinglesScreenSession>& gameScreen() const { return own_; }
  /// A random game that the player has never played, or null. All games are offered once before one is
  /// repeated.
  Ref<SinglesScreenSession> pollRandomUninstalledScreen();

  void fields(Fields& f) override { f.objects("screens", screens); }

 private:
  std::vector<Ref<SinglesScreenSession>> pool_;  ///< games that the footer has not offered yet
  Ref<SinglesScreenSession> own_;
};

/// Whether the player has the app with many rooms, and where to get it.
class SinglesCrossInstall : public ReplyDto {
 public:
  static inline Current<SinglesCrossInstall> ME;
  static void execute(const Ref<SinglesCrossInstall>& reply) { ME = reply; }

  bool installed() const { return pid_ > 0; }
  std::string onelink() const;

  void fields(Fields& f) override;

 private:
  std::int32_t pid_ = 0;
  std::string deepLink_;
};

}  // namespace varlo
