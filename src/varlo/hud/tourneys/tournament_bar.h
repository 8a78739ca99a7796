#pragma once

#include <array>
#include <string>

#include "varlo/features/tourneys/tourney_controller.h"
#include "view/touchable_component.h"

namespace varlo {

class PlateButton;
class TimeBar;
class TournamentBarPlayer;
class TournamentPrize;
class TourneyAmount;

/// The tournament's bar at the bottom of the room. It is a panel with ranking and pot. A tap reduces it to a
/// strip with the player's place. The origin is at the bottom.
///
/// `present` decides from the last status alone what is shown. Sounds depend on the change between two
/// statuses.
class TournamentBar : public Component {
 public:
  static inline Weak<TournamentBar> ME;
  TournamentBar() { singleton(ME, this); }

  static constexpr int WIDTH = 768;
  /// Height of the open panel. Together with the level bar, it just fits below the room's buttons.
  static constexpr int OPENED_HEIGHT = 228;
  static constexpr int COMPACT_HEIGHT = 50;

  void update(const Ref<TourneyStatus>& status);
  void updateTimeBarToStart(double milliseconds = 0);
  void updateTimeBarToFinish(double milliseconds, double fraction = 0);
  void updatePot(int amount, bool cash);

  /// Between `showME` and `hideME`, the bar is visible whenever the room has a tournament. With `resetBar`,
  /// `hideME` also forgets that tournament.
  void showME();
  void hideME(bool resetBar = true);
  /// Reduces the bar while a popup is open, because it would cover the popup.
  void checkPopup();
  /// Keeps the bar small while `on`, so that it does not cover a button of the room.
  void crowd(bool on);
  /// Whether the player sees the panel.
  bool opened() const;

  /// The player has tapped the panel's header. The callback must show the text that it gets, which explains
  /// how the tournament counts points.
  Callback<const std::string&> showInfo;

  void dispose() override;

 protected:
  void draww() override;

 private:
  enum class Look { AWAY, OPENED, COMPACT };

  void drawStrip();
  void drawPanel();
  void drawConnectPanel();

  /// Shows the bar if there is a tournament in the open room, and hides it otherwise.
  void checkLocalStatus();
  Look fittingLook() const;
  void turn(Look look, bool heard = true);
  void present();
  void presentRanking();
  void presentStrip();
  void celebrate();
  void markMove();
  void announce(const char* sound, const char* line);
  void reset();
  std::string criteria() const;

  void toggle();
  void onNetwork(bool available);
  void onSocialLogin() { present(); }
  static void onConnect();

  Ref<TourneyStatus> currentTourney_;
  bool allowed_ = false;  ///< whether the bar may be visible; set by `showME`, cleared by `hideME`
  Look look_ = Look::AWAY;
  bool compacted_ = false;  ///< whether the player has reduced the tournament's panel to a narrow strip
  bool offline_ = false;
  bool crowded_ = false;
  /// phase of the tournament whose sound was played last, so that no sound is repeated
  int greetedPhase_ = 0;
  int myPlace_ = 0;  ///< the player's place as last shown, to notice a change; 0 before that

  Ref<TouchableComponent> strip_, panel_;
  Ref<Component> offlineStrip_, connectPanel_;
  Ref<MorveskTextField> stripPlace_, typeLabel_, nameLabel_, mainMessage_, criteriaMessage_;
  Ref<TourneyAmount> stripPrize_, pot_;
  std::array<Ref<TournamentBarPlayer>, 4> rows_;
  std::array<Ref<TournamentPrize>, 3> places_;
  Ref<MorveskImage> cup_;  ///< picture of a cup, until there are players in the first three places
  Ref<TimeBar> timeBar_;
};

/// Passes news of the tournament to the `TournamentBar`, if there is one.
class TourneyViewController : public TourneyServices {
 public:
  static inline Singleton<TourneyViewController> ME;

  void notifyTourneyStatus(const Ref<TourneyStatus>& status) override;
  void notifyTourneyTimeToStart(double milliseconds) override;
  void notifyTourneyTimeToFinish(double milliseconds, double fraction) override;
  void updatePot(int amount, bool cash) override;
  void hideTourneys() override;
  void showTourneys() override;
  void compactTourneys(bool on) override;
};

}  // namespace varlo
