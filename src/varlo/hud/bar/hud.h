#pragma once

#include <set>
#include <string>

#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

class WaterLoading;

/// What the bars of both programs have: their one place in front of the room and of every page, and the
/// overlay that says that something loads. Each program draws a bar of its own.
class Hud : public Component {
 public:
  static inline Weak<Hud> ME;
  Hud();

  /// The counters show the balance less what is locked.
  virtual void updateMoney() = 0;
  virtual void updateXP(bool tryToLevelUp = true) {}
  virtual void setCurrentLevel() {}
  virtual void hideTourneyFooter(bool resetBar = true) {}

  /// Shows the overlay and takes no touch anywhere until somebody hides it, for 15 seconds at most. Asking
  /// twice under one id changes nothing.
  void playLoadingHud(const std::string& id = "ASSETS");
  /// Whoever else has asked for it: it goes.
  void hideLoadingHud(const std::string& id = "ASSETS");
  bool isLoadingHudPlaying() const;

  /// Whether the whole screen takes touches. Whether the bar does is `HudServices::enableTouch`.
  static void enableTouch();
  static void disableTouch();

  /// Opens the list of chats, for a player who may.
  void gotoZuv();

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
};

}  // namespace varlo
