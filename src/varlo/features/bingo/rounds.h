#pragma once

#include <array>
#include <string>
#include <vector>

#include "domain/player/user_info.h"
#include "varlo/features/bingo/feeds.h"
#include "varlo/games/game_session.h"

namespace varlo::bingo {

// A live bingo round as the engine tells it, and the history of its rooms.

/// What is asked of a room instance.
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
  bool single = false;  ///< does not travel

  /// Throws when it belongs to another round.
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

  /// Throws for a ball that does not exist.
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
                              *DOUBLE_BINGO = "DOUBLE_BINGO";  ///< no server may send these

  explicit Prize(std::string groupId = "", std::string id = "")
      : id(std::move(id)), groupId(std::move(groupId)) {}

  std::string id;
  Ref<StatsMoney> money;
  std::int32_t nofprizes = 0;
  std::string groupId;  ///< prizes of one group are shown as one

  bool equals(const Prize& other) const;
  bool isJackpot() const { return id == JACKPOT; }
  /// Throws for an id that no prize has.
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

/// A prize that a room has paid lately.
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
  /// The bar shows them to who has asked.
  static void execute(const Ref<BingoWinnerLastPrizes>& received);

  std::string roomId;
  std::vector<Ref<BingoWinnerLastPrize>> prizes;

  void fields(Fields& f) override;
  std::string toString() override;
};

class BingoWinnerLastPrizesRequest : public BingoRequest {
 public:
  /// Of the room in which the player is.
  explicit BingoWinnerLastPrizesRequest(const Ref<Gamee>& bingoo = nullptr,
                                        const Ref<GameWelcome>& welcome = nullptr);
};

/// The last jackpot of a Velto room: who won it, and who rode along.
class VeltoLastJackpot : public ReplyDto {
 public:
  std::string roomType;
  bool available = false;
  Ref<StatsMoney> jackpot;
  Ref<UserInfo> jackpotWinner;  ///< null for none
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
