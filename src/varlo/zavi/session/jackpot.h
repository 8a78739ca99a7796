#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "platform/core/singleton.h"
#include "qorbin/statics.h"
#include "varlo/games/game_session.h"
#include "varlo/zavi/session/zavi_engine.h"

namespace domain {
class UserInfo;
}

namespace varlo::zavi {

/// The room's session with the server. All requests of the room contain the session's id.
struct Context {
  /// the session that the server has opened for the room; null before that
  static inline Current<GameWelcome> gameWelcome;
};

/// The base of the requests that this room sends. The program with one room does not send them, because its
/// server does not know them.
class ZaviRequest : public GameRequest, public SinglesInterceptable {
 public:
  ZaviRequest();
};

/// Asks for the jackpot. Also sends the player's new contribution ("juice").
class ZaviJackpotRequest : public ZaviRequest {
 public:
  void fields(Fields& f) override;

 private:
  std::optional<std::int32_t> juice_;
};

/// Tells the server that the player has won the jackpot.
class ZaviJackpotNotification : public ZaviRequest, public Lasting {
 public:
  explicit ZaviJackpotNotification(int value = 0) : value(value) {}
  void fields(Fields& f) override;

  /// the value of the jackpot that was won, without the percentage that the player gets in addition for VIP
  /// stars
  std::int32_t value;
};

class ZaviJackpotWinner : public ReplyDto {
 public:
  int hours() const { return millisAgo_ / Statics::HOUR; }
  int minutes() const { return millisAgo_ % Statics::HOUR / Statics::MINUTE; }
  void fields(Fields& f) override;

  std::int32_t value = 0;
  Ref<UserInfo> uinfo;

 private:
  std::int32_t millisAgo_ = 0;
};

/// The jackpot: cash that VIP players win with a full card, in addition to its prize.
class ZaviJackpot : public ReplyDto, public IgnoreCommandFailure {
 public:
  static constexpr int DEFAULT_VALUE = 30;

  /// Whether the server has sent the jackpot's value within the last hour.
  bool validUpdate() const;
  /// The percentage of the jackpot that can be won at the next round's stake.
  int percentage() const;
  int cashValue() const;
  int cashValueForNotification() const;
  void fields(Fields& f) override;

  std::vector<Ref<ZaviJackpotWinner>> winners;  ///< the last three winners

 private:
  int cashValuee_ = DEFAULT_VALUE;
  std::optional<std::int64_t> lastUpdate_;
};

/// The jackpot for this player: contributions, current value, and winning it.
class ZaviJackpotSession : public PatternLinkage {
 public:
  static inline Singleton<ZaviJackpotSession> ME;
  /// Begins to listen to the room's engine: spent coins raise the jackpot, and a full card can win it.
  ZaviJackpotSession();

  /// Called with the coins that the player has spent. If this is a VIP player, a part of them raises the
  /// jackpot.
  void addJuice(int coins);
  /// Returns how much cash the player has contributed to the jackpot since the last call, in whole units. A
  /// remaining fraction is lost.
  int consumeJuice();

  const ZaviJackpot& jackpot() const { return *current_; }
  /// Takes the jackpot that the server has sent. Only the first one changes it during a round. Others wait for
  /// `walkJackpot` then.
  void jackpot(const Ref<ZaviJackpot>& reply);
  void walkJackpot();
  void request();

  void activate(int drawIndex) override;
  StatsMoney unlock(int drawIndex) override;
  void reset() override { lockDrawIndex_ = -1; }

 private:
  double juice_ = 0;
  Ref<ZaviJackpot> current_ = make<ZaviJackpot>();
  Ref<ZaviJackpot> next_;
  int lockDrawIndex_ = -1;
};

}  // namespace varlo::zavi
