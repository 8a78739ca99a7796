#pragma once

#include <set>
#include <string>

#include "domain/money/stats_money.h"
#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

class AutoBuyButton;
class WaterLoading;

/// The base of both programs' bars (see hud/bar/). It also has the overlay for loading. Features must use
/// this class and not the bars, because the bars depend on the features. A function does nothing when the bar
/// does not have the part that it is for.
class Hud : public Component {
 public:
  static inline Weak<Hud> ME;
  Hud();

  virtual void updateMoney() = 0;
  virtual void updateXP(bool tryToLevelUp = true) {}
  virtual void setCurrentLevel() {}
  /// Celebrates a new level with a tune. The music is silenced for it.
  virtual void levelUp(int newLevel) {}

  /// Returns the button with which the player stops the program from buying bingo cards for him. It is hidden
  /// at first.
  virtual AutoBuyButton& autoBuyButton() = 0;

  /// Called when a room opens. Builds all parts that are still missing.
  virtual void hudInGame() {}
  /// Leaves the room and returns to the lobby.
  virtual void exitGame() {}

  virtual void showTourneyFooter() {}
  virtual void hideTourneyFooter(bool resetBar = true) {}
  /// Shows the effects for the start of a tournament.
  virtual void triggerTourneyParticles() {}
  /// Closes the banner's current message. The next one follows.
  virtual void closeMessage() {}
  /// Closes any popup that hides the offers from a player who has never bought anything. Called after 45
  /// seconds in the store.
  virtual void firstPurchaseTimeout() {}

  /// Shows the overlay for loading, and blocks all touches until `hideLoadingHud`, or for 15 seconds at most.
  /// A second call with the same id has no effect.
  void playLoadingHud(const std::string& id = "ASSETS");
  /// Hides the overlay for loading, even if other callers have shown it too.
  void hideLoadingHud(const std::string& id = "ASSETS");
  bool isLoadingHudPlaying() const;

  /// The text of a counter: the balance without locked money, which has been booked but must not be seen yet.
  static std::string shownMoney(MoneyInventory kind);

  /// Enable and disable touches for the whole screen. For the bar alone use `HudServices::enableTouch`.
  static void enableTouch();
  static void disableTouch();

  /// Opens the list of chats, if the player may use the chat.
  void gotoZuv();
  // Show and hide the mark for new messages on the menu button.
  virtual void notifyZuv() {}
  virtual void resetNotificationZuv() {}

  void dispose() override;
  std::string toString() const override { return "Hud[" + std::to_string(id_) + "]"; }

 protected:
  virtual void openZuvList() {}

 private:
  static constexpr double LONGEST_LOADING = 15;  ///< seconds

  void logLoading(const char* what, const std::string& id) const;
  void removeLoading();

  int id_;
  std::set<std::string> loaders_;  ///< ids of the callers who need the overlay for loading
  Ref<WaterLoading> loading_;
};

/// Updates the bar after the player's money or experience has changed.
class HudContainer : public Object {
 public:
  static inline Singleton<HudContainer> ME;
  virtual void update(bool cash = true, bool coins = true, bool xp = true);
  /// Lets a banknote or chip from `StatObjectsController` rise a little and disappear.
  void addThruPath2(MoneyInventory inv, const Ref<Object>& sprite);
};

}  // namespace varlo
