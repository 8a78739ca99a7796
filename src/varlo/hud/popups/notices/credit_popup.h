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
  std::string message;  ///< tells the player why he gets the money; for a tournament, his place, such as "3"
  Type type = TYPE_COMMON;
  std::string title = {};  ///< heading of the popup; for a tournament, the heading's key in the dictionary
  bool late = false;       ///< the server offers this money again in each session until it is collected

  static Credit fromGeneric(Ref<CollectableMoney> money, const std::string& key);
  /// Returns the money that the server offers the player, with the reason for it. Throws for an unknown kind
  /// of prize.
  static Credit fromReverseStats(const ReverseStats& prize);
  /// If the money consists of both coins and cash, returns a credit for each. The player collects them one
  /// after the other.
  std::vector<Credit> split() const;
  std::string toString() const;

 private:
  static Credit fromTourneyJson(const ReverseStats& prize);
  static Credit fromMission(const ReverseStats& prize);
};

/// A popup that shows money to collect, or a text.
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

/// Shows money that the player can collect, and then text messages from the server. Money that is not
/// collected yet is kept, even if the popup closes.
class CreditPopupController : public CentredPopupController<CreditPopup> {
 public:
  /// Returns the only controller. It outlives a reload of the HUD, so that the player does not lose money
  /// that he can still collect.
  static const Ref<CreditPopupController>& ME();
  CreditPopupController();

  /// Shows the money and the text messages that the server has sent to the player, one after the other.
  void notifyReverseStats(const ReverseStatsList& list);
  void pushCredit(const Credit& credit);
  /// Opens the popup if there is money for the player to collect, or a text message for him.
  void offer();

  void start(const Value::List& carry) override;

 private:
  void queue(const Credit& credit);
  /// Shows the next money that the player can collect, or else the next text message. Closes the popup when
  /// nothing is left.
  void check();
  void forgetLatePrizes();
  void onRead();
  void closeIfDone();

  std::deque<Credit> statList_;  ///< money that is not collected yet; the popup shows one amount at a time
  std::deque<std::string> textOnlyList_;
};

}  // namespace varlo
