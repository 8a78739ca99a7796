#pragma once

#include <set>
#include <string>

#include "domain/money/stats_money.h"
#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

class AutoBuyButton;
class WaterLoading;

/// What the bars of both programs have: their one place in front of the room and of every page, and the
/// overlay that says that something loads. Each program draws a bar of its own (hud/bar/). The bars show all
/// features, so a feature knows them by this face only; its answers are those of a bar without the thing.
class Hud : public Component {
 public:
  static inline Weak<Hud> ME;
  Hud();

  virtual void updateMoney() = 0;
  virtual void updateXP(bool tryToLevelUp = true) {}
  virtual void setCurrentLevel() {}
  /// Shows the new level with its tune, for which the music falls silent.
  virtual void levelUp(int newLevel) {}

  /// Made at its first use; hidden until a bingo room shows it.
  virtual AutoBuyButton& autoBuyButton() = 0;

  /// A room opens: what the bar would only build later is there at once.
  virtual void hudInGame() {}
  /// Back to the lobby.
  virtual void exitGame() {}

  virtual void showTourneyFooter() {}
  virtual void hideTourneyFooter(bool resetBar = true) {}
  /// Confetti and fireworks: a tournament starts.
  virtual void triggerTourneyParticles() {}
  /// Closes what the banner shows; the next message follows.
  virtual void closeMessage() {}
  /// The offer for a first purchase has run out.
  virtual void firstPurchaseTimeout() {}

  /// Shows the overlay and takes no touch anywhere until somebody hides it, for 15 seconds at most. Asking
  /// twice under one id changes nothing.
  void playLoadingHud(const std::string& id = "ASSETS");
  /// Whoever else has asked for it: it goes.
  void hideLoadingHud(const std::string& id = "ASSETS");
  bool isLoadingHudPlaying() const;

  /// What the counter of that kind reads: the balance less what is locked.
  static std::string shownMoney(MoneyInventory kind);

  /// Whether the whole screen takes touches. Whether the bar does is `HudServices::enableTouch`.
  static void enableTouch();
  static void disableTouch();

  /// Opens the list of chats, for a player who may.
  void gotoZuv();
  // The menu button's mark for a new message.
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
  std::set<std::string> loaders_;  ///< who has asked for the overlay and has not hidden it since
  Ref<WaterLoading> loading_;
};

/// Brings a change of the player's money and experience to the bar.
class HudContainer : public Object {
 public:
  static inline One<HudContainer> ME;
  virtual void update(bool cash = true, bool coins = true, bool xp = true);
  /// A piece of `StatObjectsController` rises and vanishes.
  void addThruPath2(MoneyInventory inv, const Ref<Object>& sprite);
};

}  // namespace varlo
