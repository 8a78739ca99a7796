#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "platform/core/one.h"
#include "varlo/games/game_session.h"
#include "varlo/zavi/session/zavi_engine.h"

namespace domain {
class UserInfo;
}

namespace varlo::zavi {

/// What the room keeps of its session with the engine.
struct Context {
  static inline Current<GameWelcome> gameWelcome;  ///< null until the engine has answered the hello
};

/// The base of what the room asks of the engine. The program with one room sends none of it.
class ZaviRequest : public GameRequest, public SinglesInterceptable {
 public:
  ZaviRequest();
};

/// Asks for the jackpot, and takes the juice along when it is written.
class ZaviJackpotRequest : public ZaviRequest {
 public:
  void fields(Fields& f) override;

 private:
  std::optional<std::int32_t> juice_;
};

/// The player has won the jackpot.
class ZaviJackpotNotification : public ZaviRequest {
 public:
  explicit ZaviJackpotNotification(int value = 0) : value(value) {}
  void fields(Fields& f) override;

  std::int32_t value;  ///< without the player's markup
};

class ZaviJackpotWinner : public ReplyDto {
 public:
  int hours() const { return millisAgo_ / 3'600'000; }
  int minutes() const { return millisAgo_ % 3'600'000 / 60'000; }
  void fields(Fields& f) override;

  std::int32_t value = 0;
  Ref<UserInfo> uinfo;

 private:
  std::int32_t millisAgo_ = 0;
};

/// The cash that a full card pays a VIP player on top of its prize.
class ZaviJackpot : public ReplyDto, public IgnoreCommandFailure {
 public:
  static constexpr int DEFAULT_VALUE = 30;

  /// The engine has told it, less than an hour ago.
  bool validUpdate() const;
  /// How much of the value the stake of the coming round plays for.
  int percentage() const;
  int cashValue() const;
  int cashValueForNotification() const;
  void fields(Fields& f) override;

  std::vector<Ref<ZaviJackpotWinner>> winners;  ///< the last three

 private:
  int cashValuee_ = DEFAULT_VALUE;
  std::optional<std::int64_t> lastUpdate_;
};

/// The jackpot as this player sees it: what feeds it, what it is worth, and the ball that wins it.
class ZaviJackpotSession : public PatternLinkage {
 public:
  static inline One<ZaviJackpotSession> ME;
  /// Links itself to the engine.
  ZaviJackpotSession();

  /// Coins that the player has spent. Those of a VIP player feed the jackpot.
  void addJuice(int coins);
  /// Whole units since the last time; the fraction is lost.
  int consumeJuice();

  const ZaviJackpot& jackpot() const { return *current_; }
  /// The first reply counts at once. Later ones wait for `walkJackpot`, so that no round sees two values.
  void jackpot(const Ref<ZaviJackpot>& reply);
  void walkJackpot();
  void request();

  void activate(Round& round, int drawIndex) override;
  /// If that is the draw which wins the jackpot, it is booked, locked, and noted in the round.
  void unlock(Round& round, int drawIndex) override;
  void reset() override { lockDrawIndex_ = -1; }
  /// The room ends.
  void dispose() { reset(); }

 private:
  double juice_ = 0;
  Ref<ZaviJackpot> current_ = make<ZaviJackpot>();
  Ref<ZaviJackpot> next_;
  int lockDrawIndex_ = -1;
};

}  // namespace varlo::zavi
