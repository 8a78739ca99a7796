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

/// Money that waits to be collected, and what it is for.
struct Credit {
  enum Type { TYPE_COMMON, TYPE_TOURNEY, TYPE_MARATHON, TYPE_JAMBOREE, TYPE_MISSION_PROMO };

  Ref<CollectableMoney> money;
  std::string message;  ///< of a tournament: the place
  Type type = TYPE_COMMON;
  std::string title = {};  ///< of a tournament: the key of its name
  bool late = false;       ///< the server offers it again in each session, until it is collected

  static Credit fromGeneric(Ref<CollectableMoney> money, const std::string& key);
  /// Throws for a result of a kind that nobody knows.
  static Credit fromReverseStats(const ReverseStats& prize);
  /// Cash and coins are collected one after the other.
  std::vector<Credit> split() const;
  std::string toString() const;

 private:
  static Credit fromTourneyJson(const ReverseStats& prize);
  static Credit fromMission(const ReverseStats& prize);
};

/// Shows one credit or one message at a time.
class CreditPopup : public BoxPopup {
 public:
  void configMessage(const Credit& credit);
  void configMessage2(const std::string& text);
  bool offersMoney() const { return creditMoney_ && !creditMoney_->collected(); }

  Callback<> collected;  ///< the money has landed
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
  Ref<CollectableMoney> creditMoney_;  ///< null while a message shows
};

/// Hands out what the player gets outside of a round: credits first, then messages, each in their order. A credit
/// waits here until it is collected, however often its popup is closed.
class CreditPopupController : public CentredPopupController<CreditPopup> {
 public:
  /// It outlives the HUD's views.
  static const Ref<CreditPopupController>& ME();
  CreditPopupController();

  /// An entry that makes no sense is reported and passed over.
  void notifyReverseStats(const ReverseStatsList& list);
  void pushCredit(const Credit& credit);
  /// Opens the popup when something waits.
  void offer();

  void start(const Value::List& carry) override;

 private:
  void queue(const Credit& credit);
  /// Shows the next entry, or closes the popup.
  void check();
  void forgetLatePrizes();
  void onRead();
  void closeIfDone();

  std::deque<Credit> statList_;  ///< its head is the one on show
  std::deque<std::string> textOnlyList_;
};

}  // namespace varlo
