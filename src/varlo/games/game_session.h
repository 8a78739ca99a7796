#pragma once

#include <string>

#include "domain/games/gamee.h"
#include "engine/remoting/data_handler.h"
#include "varlo/base.h"

namespace varlo {

/// The engine's answer to a hello. Every later request of the room carries its id, and so does the player's
/// record.
class GameWelcome : public ReplyDto {
 public:
  /// A number below 0 leaves the id unset.
  explicit GameWelcome(int gameSessionId = -1)
      : gameSessionId(gameSessionId < 0 ? "" : std::to_string(gameSessionId)) {}

  std::string gameSessionId;  ///< "" for none

  void fields(Fields& f) override { f.secret().text("gameSessionId", gameSessionId); }
};

/// Opens the session of one game. The program with one room never sends one.
class GameHello : public DirectRequestDto, public SinglesInterceptable {
 public:
  explicit GameHello(const Ref<Gamee>& game = nullptr) : DirectRequestDto(game) {}

  /// Who handles the welcome.
  virtual RemoteCommand getGameWelcomeCommand() { throw MorveskError("a hello without a command"); }
};

/// The base of what a room asks: the game and its session go ahead of the rest.
class GameRequest : public DirectRequestDto {
 public:
  GameRequest(const Ref<Gamee>& game, const std::string& gameSessionId)
      : DirectRequestDto(game, gameSessionId.empty() ? Value() : Value(gameSessionId)) {}

 protected:
  bool isSecret(std::size_t place) const override { return place == 1; }
};

}  // namespace varlo
