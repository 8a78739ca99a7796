#pragma once

#include <array>
#include <string>
#include <vector>

#include "domain/player/user_info.h"
#include "varlo/features/bingo/feeds.h"
#include "varlo/games/game_session.h"

namespace varlo::bingo {

// Messages about live bingo rounds and the history of the rooms.

/// The base of requests to a room instance.
class BingoRequest : public GameRequest {
 public:
  BingoRequest(const Ref<Gamee>& bingoo, const std::string& gameSessionId, const std::string& roomId)
      : GameRequest(bingoo, gameSessionId) {
    setArgs(roomId.empty() ? Value() : Value(roomId));
  }
};

class BingoWelcome : public GameWelcome {
 public:
  std::string roomId;

  void fields(Fields& f) override {
    GameWelcome::fields(f);
    f.text("roomId", roomId);
  }
};

class PreRound : public ReplyDto {};
class EndOfRound : public ReplyDto {};
class ContextChange : public ReplyDto {};

class Draw : public ReplyDto {
 public:
  std::int32_t ball = 0;
  bool single = false;  ///< not sent

  /// Throws when this ball was drawn in another round than `roundId`.
  void validate(int roundId) const;
  void fields(Fields& f) override {
    f.int32("ball", ball);
    f.int32("roundId", roundId_);
  }
  std::string toString() override { return "Draw[" + std::to_string(ball) + "]"; }

 private:
  std::int32_t roundId_ = 0;
};

class Draws : public ReplyDto {
 public:
  static constexpr int HIGHEST_BALL = 90;

  std::string roundId;

  /// Adds a drawn ball. Throws when its number is below 0 or above `HIGHEST_BALL`.
  void addDraw(const Ref<Draw>& draw);
  bool containsNumber(int ball) const { return ball >= 0 && ball <= HIGHEST_BALL && drawn_[ball]; }
  const std::vector<Ref<Draw>>& draws() const { return draws_; }
  bool empty() const { return draws_.empty(); }
  int count() const { return static_cast<int>(draws_.size()); }
  Ref<Draw> last() const { return draws_.empty() ? nullptr : draws_.back(); }

  void fields(Fields& f) override;
  std::string toString() override { return "Draws[" + std::to_string(draws_.size()) + "]"; }

 private:
  std::vector<Ref<Draw>> draws_;
  std::array<bool, HIGHEST_BALL + 1> drawn_{};
};

class Prize : public ReplyDto {
 public:
  static constexpr const char *LINE = "LINE", *LINES = "LINES", *DOUBLE = "DOUBLE", *TRINE = "TRINE",
                              *QUATRINE = "QUATRINE", *FULL = "FULL", *FIRST = "FIRST", *JACKPOT = "JACKPOT",
                              *LAST_CALL = "LAST_CALL", *BINGO = "BINGO", *POT = "POT", *TRIPLE = "TRIPLE",
                              *TURBO = "TURBO";
  static constexpr const char *FRIEND = "FRIEND",
                              *DOUBLE_BINGO = "DOUBLE_BINGO";  ///< ids of prizes the game does not support

  explicit Prize(std::string groupId = "", std::string id = "")
      : id(std::move(id)), groupId(std::move(groupId)) {}

  std::string id;
  Ref<StatsMoney> money;
  std::int32_t nofprizes = 0;
  std::string groupId;  ///< prizes with the same group id are shown together

  bool equals(const Prize& other) const;
  bool isJackpot() const { return id == JACKPOT; }
  /// Reads or writes the prize. Throws when the server has sent an unknown prize id.
  void fields(Fields& f) override;
};

class Winners : public ReplyDto {
 public:
  std::string roundId;
  std::vector<Value> winners;
  std::string prizeId;
  bool roundOver = false;

  void fields(Fields& f) override;
  std::string toString() override;
};

class PreviousWinners : public ReplyDto {
 public:
  std::vector<Value> winners;
  std::string prizeId;

  void fields(Fields& f) override;
  std::string toString() override;
};

/// A recent prize of a room.
class BingoWinnerLastPrize : public ReplyDto {
 public:
  std::string prize;
  Ref<StatsMoney> money;

  Date timestamp() const { return inPlayersTime(time_); }
  void fields(Fields& f) override;
  std::string toString() override;

 private:
  std::optional<Date> time_;
};

class BingoWinnerLastPrizes : public ReplyDto {
 public:
  /// Lets the HUD show the room's last prizes.
  static void execute(const Ref<BingoWinnerLastPrizes>& received);

  std::string roomId;
  std::vector<Ref<BingoWinnerLastPrize>> prizes;

  void fields(Fields& f) override;
  std::string toString() override;
};

class BingoWinnerLastPrizesRequest : public BingoRequest {
 public:
  /// Requests the latest prizes that were won in the player's current room.
  explicit BingoWinnerLastPrizesRequest(const Ref<Gamee>& bingoo = nullptr,
                                        const Ref<GameWelcome>& welcome = nullptr);
};

/// The last jackpot in a room of the bingo game "Velto", with its winners.
class VeltoLastJackpot : public ReplyDto {
 public:
  std::string roomType;
  bool available = false;
  Ref<StatsMoney> jackpot;
  Ref<UserInfo> jackpotWinner;  ///< null when nobody has won
  Ref<StatsMoney> ride;
  std::vector<Ref<UserInfo>> rideWinners;

  Date date() const { return inPlayersTime(date_); }
  void fields(Fields& f) override;
  std::string toString() override;

 private:
  std::optional<Date> date_;
};

class VeltoLastJackpotRequest : public DirectRequestDto {
 public:
  explicit VeltoLastJackpotRequest(const std::string& roomId = "")
      : DirectRequestDto(roomId.empty() ? Value() : Value(roomId)) {}
};

}  // namespace varlo::bingo
