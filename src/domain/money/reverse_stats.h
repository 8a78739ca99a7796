#pragma once

#include <string>

#include "domain/money/stats_money.h"
#include "qorbin/collections/linked_list.h"

namespace domain {

/// Money that the player has won outside this session, with a message. Some have only a message and no money.
class ReverseStats : public ReplyDto {
 public:
  static constexpr std::string_view TOURNEY = "tourney";
  static constexpr std::string_view MISSION = "mission";
  static constexpr std::string_view TYPE_MARATHON = "marathon";
  static constexpr std::string_view TYPE_JAMBOREE = "jamboree";
  static constexpr std::string_view TYPE_PROMO = "promo";

  Ref<CollectableMoney> money;  ///< null for a message alone

  bool isTextOnly() const { return !money; }
  /// The text to show, with all references to the dictionary replaced.
  std::string message() const;

  // For a result of a tournament or a mission, the server sends JSON in place of a text to show.
  bool isJson() const { return message_.starts_with("{"); }
  Value json() const;
  /// Where the money was won: `TOURNEY` or `MISSION`. Throws for anything else.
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

/// A HUD that shows money which the player gets outside a game, with a button to collect it.
class CreditServices {
 public:
  /// Shows money from the server. False while that is impossible: then call this again later.
  virtual bool notifyReverseStats(const ReverseStatsList& list) = 0;
  /// Shows a reward that the player can collect, with the text that the dictionary has for `key`.
  virtual void notifyCollectableCredit(const Ref<CollectableMoney>& money, const std::string& key) = 0;

 protected:
  ~CreditServices() = default;
};

/// Keeps what the player has won outside this session (`ReverseStats`) until the HUD can show it.
class ReverseStatsListCommand : public Object {
 public:
  static inline One<ReverseStatsListCommand> ME;

  void execute(const Ref<ReverseStatsList>& reply);
  void tryConsume();

 private:
  Ref<ReverseStatsList> holdingStats_;
};

}  // namespace domain
