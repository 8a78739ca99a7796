#pragma once

#include <deque>
#include <string>
#include <vector>

#include "domain/money/stats_money.h"
#include "varlo/hud/popups/popup.h"

namespace domain {
class ReverseStats;
class ReverseStatsList;
}  // namespace domain

namespace varlo {

class MotionMoney3d;
class PlateButton;

/// Money that can be collected, and the reason for it.
struct Credit {
  enum Type { TYPE_COMMON, TYPE_TOURNEY, TYPE_MARATHON, TYPE_JAMBOREE, TYPE_MISSION_PROMO };

  Ref<CollectableMoney> money;
  std::string message;  ///< reason for the credit, or the player's place in a tournament
  Type type = TYPE_COMMON;
  std::string title = {};  ///< heading of the popup; for a tournament, the key of its name
  bool late = false;       ///< true when the server repeats the offer in each session until it is collected

  static Credit fromGeneric(Ref<CollectableMoney> money, const std::string& key);
  /// Makes a credit from a server message. Throws for an unknown kind.
  static Credit fromReverseStats(const ReverseStats& prize);
  /// Splits the credit into cash and coins, which are collected one after the other.
  std::vector<Credit> split() const;
  std::string toString() const;

 private:
  static Credit fromTourneyJson(const ReverseStats& prize);
  static Credit fromMission(const ReverseStats& prize);
};

/// A popup that shows a credit or a message.
class CreditPopup : public BoxPopup {
 public:
  void configMessage(const Credit& credit);
  void configMessage2(const std::string& text);
  bool offersMoney() const { return creditMoney_ && !creditMoney_->collected(); }

  Callback<> collected;  ///< called when the money has reached the counter
  Callback<> read;

 protected:
  void draww() override;

 private:
  void onConfirm();

  Ref<MorveskTextField> title_, body_, text_;
  Ref<MorveskImage> letter_;
  Ref<Component> amount_;
  Ref<PlateButton> button_;
  Ref<MotionMoney3d> motion_;
  Ref<CollectableMoney> creditMoney_;  ///< null for a message
};

/// Shows everything that the player gets outside of rounds: first credits, then messages. A credit is kept
/// until it is collected, even if the popup is closed.
class CreditPopupController : public CentredPopupController<CreditPopup> {
 public:
  /// The one controller. It outlives a reload of the HUD, so that no credit gets lost.
  static const Ref<CreditPopupController>& ME();
  CreditPopupController();

  /// Adds credits and messages from the server. Invalid ones are reported and left out.
  void notifyReverseStats(const ReverseStatsList& list);
  void pushCredit(const Credit& credit);
  /// Opens the popup if there is a credit or a message to show.
  void offer();

  void start(const Value::List& carry) override;

 private:
  void queue(const Credit& credit);
  /// Shows the next credit or message. Closes the popup when there is none.
  void check();
  void forgetLatePrizes();
  void onRead();
  void closeIfDone();

  std::deque<Credit> statList_;  ///< credits to collect; the popup shows the first one
  std::deque<std::string> textOnlyList_;
};

}  // namespace varlo
