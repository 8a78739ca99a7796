#pragma once

#include <optional>
#include <string>
#include <vector>

#include "domain/games/gamee.h"
#include "domain/money/stats_money.h"
#include "domain/player/user_info.h"
#include "varlo/base.h"

namespace varlo {

/// A jackpot that somebody has won.
class JackpotFeed : public ReplyDto {
 public:
  Ref<UserInfo> uinfo;
  std::optional<Date> timestamp;
  Ref<StatsMoney> money;
  Ref<Gamee> gamee;
  std::string locale;

  void fields(Fields& f) override;
  std::string toString() override;
};

/// The jackpots that players have won most recently, in all games.
class JackpotFeeds : public ReplyDto {
 public:
  /// The list of jackpots that the server has sent last, or null.
  static inline Current<JackpotFeeds> ME;
  static void execute(const Ref<JackpotFeeds>& received) { ME = received; }

  std::int32_t feedstamp = 0;
  std::vector<Ref<JackpotFeed>> feeds;

  /// Returns the jackpot that was won most recently in a game, or null when none is known.
  Ref<JackpotFeed> getJackpotFeed(const Gamee& game) const;
  void fields(Fields& f) override;
  std::string toString() override { return "JackpotFeeds[" + std::to_string(feedstamp) + "]"; }
};

/// The jackpot bonus for VIP players: ten percent for each level.
class JackpotMarkupController : public Object {
 public:
  static inline Singleton<JackpotMarkupController> ME;

  int myPercentageMarkup() const;
  /// The player's jackpot bonus in percent. 0 when `user` is anybody else.
  int resolvePercentageMarkup(const UserInfo* user) const;
};

}  // namespace varlo
