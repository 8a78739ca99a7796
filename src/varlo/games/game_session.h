#pragma once

#include <string>

#include "domain/games/gamee.h"
#include "engine/remoting/data_handler.h"
#include "varlo/base.h"

namespace varlo {

/// The server's answer when a room is opened. All later requests of the room contain the session id from this
/// answer.
class GameWelcome : public ReplyDto {
 public:
  /// A negative `gameSessionId` means that the session has no id.
  explicit GameWelcome(int gameSessionId = -1)
      : gameSessionId(gameSessionId < 0 ? "" : std::to_string(gameSessionId)) {}

  std::string gameSessionId;  ///< "" when there is none

  void fields(Fields& f) override { f.secret().text("gameSessionId", gameSessionId); }
};

/// Asks the server to open a session for a game.
class GameHello : public DirectRequestDto, public SinglesInterceptable {
 public:
  explicit GameHello(const Ref<Gamee>& game = nullptr) : DirectRequestDto(game) {}

  /// The function that handles the server's answer, a `GameWelcome`. Each room must override this.
  virtual RemoteCommand getGameWelcomeCommand() { throw MorveskError("a hello without a command"); }
};

/// The base of a room's requests. They begin with the game and the session.
class GameRequest : public DirectRequestDto {
 public:
  GameRequest(const Ref<Gamee>& game, const std::string& gameSessionId)
      : DirectRequestDto(game, gameSessionId.empty() ? Value() : Value(gameSessionId)) {}

 protected:
  bool isSecret(std::size_t place) const override { return place == 1; }
};

}  // namespace varlo
