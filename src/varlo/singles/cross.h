#pragma once

#include <optional>
#include <vector>

#include "domain/games/gamee.h"
#include "engine/data/dto.h"
#include "varlo/base.h"

namespace varlo {

/// One of our games, with its IDs in the app stores and the time when the player last played it.
class SinglesScreenSession : public ReplyDto {
 public:
  Ref<Gamee> game;                  ///< null for an unknown game
  std::optional<Date> lastSession;  ///< when the player last played the game; no value for never
  std::string deepLink;             ///< the link as received
  std::string iosAppId;
  std::string androidAppId;
  std::string androidLicenseKey;  ///< key with which the game starts Google Play's billing service

  const std::string& amazonAppId() const { return androidAppId; }
  /// The game's id in the app store of this build.
  std::string appId() const;
  /// Returns the link for installing this game. The link also names the game in which the player has tapped
  /// it.
  std::string onelink() const;

  void fields(Fields& f) override;
};

/// The server's list of all our games with one room. From it, the program advertises games that the player
/// has never played.
class SinglesScreenSessions : public ReplyDto {
 public:
  /// The latest list of games from the server, or null. It always contains this game.
  static inline Current<SinglesScreenSessions> ME;
  /// Handles a list of games from the server: keeps it, and takes this game's store data from it. A list
  /// without this game is ignored.
  static void execute(const Ref<SinglesScreenSessions>& list);

  std::vector<Ref<SinglesScreenSession>> screens;
  const Ref<SinglesScreenSession>& gameScreen() const { return own_; }
  /// Returns a random game that the player has never played, or null if there is none. No game is repeated
  /// before all of them have been returned.
  Ref<SinglesScreenSession> pollRandomUninstalledScreen();

  void fields(Fields& f) override { f.objects("screens", screens); }

 private:
  /// Other games that the player has never played. A game is removed when it is chosen for an advertisement.
  std::vector<Ref<SinglesScreenSession>> pool_;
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
