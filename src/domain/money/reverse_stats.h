#pragma once

#include <string>

#include "domain/money/stats_money.h"
#include "qorbin/collections/linked_list.h"

namespace domain {

/// A message from the server to the player, such as the result of a tournament. It usually brings the money
/// that he has won.
class ReverseStats : public ReplyDto {
 public:
  static constexpr std::string_view TOURNEY = "tourney";
  static constexpr std::string_view MISSION = "mission";
  static constexpr std::string_view TYPE_MARATHON = "marathon";
  static constexpr std::string_view TYPE_JAMBOREE = "jamboree";
  static constexpr std::string_view TYPE_PROMO = "promo";

  Ref<CollectableMoney> money;  ///< null for a message alone

  bool isTextOnly() const { return !money; }
  /// Returns the server's message to the player. A key in it, such as "%luckOffer%", is replaced by the
  /// game's text in his language.
  std::string message() const;

  // The server's message to the player is either a text, or JSON with the result of a tournament or a
  // mission.
  bool isJson() const { return message_.starts_with("{"); }
  Value json() const;
  /// Returns where the player has won the money: `TOURNEY` or `MISSION`. Throws when the message tells
  /// neither.
  std::string_view getJsonType() const;

  void fields(Fields& f) override;

 private:
  std::string message_;
};

class ReverseStatsList : public ReplyDto {
 public:
  LinkedList<Ref<ReverseStats>> list;
  void fields(Fields& f) override { f.objects("list", list); }
};

/// The part of the HUD that shows rewards and late prizes, with a button to collect them.
class CreditServices {
 public:
  /// Shows money that the player has won while he was away. False while the game is still starting; then call
  /// this again later.
  virtual bool notifyReverseStats(const ReverseStatsList& list) = 0;
  /// Shows a reward that the player can collect, with the text that the dictionary has for `key`.
  virtual void notifyCollectableCredit(const Ref<CollectableMoney>& money, const std::string& key) = 0;

 protected:
  ~CreditServices() = default;
};

/// Keeps what the player has won outside this session (`ReverseStats`) until the HUD can show it.
class ReverseStatsListCommand : public Object {
 public:
  static inline Singleton<ReverseStatsListCommand> ME;

  void execute(const Ref<ReverseStatsList>& reply);
  void tryConsume();

 private:
  Ref<ReverseStatsList> holdingStats_;
};

}  // namespace domain
