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

/// The tournament of the room, along its foot: a panel with the ranking and the pot or, after a tap on that, a
/// strip with the player's own place. It is laid out in the units of the stage, and rises above its origin.
///
/// What shows follows from the last status alone, in `present`; what sounds, from the change between two.
class TournamentBar : public Component {
 public:
  static inline Weak<TournamentBar> ME;
  TournamentBar() { singleton(ME, this); }

  static constexpr int WIDTH = 768;
  /// Together with the level bar it ends below the room's buttons.
  static constexpr int OPENED_HEIGHT = 228;
  static constexpr int COMPACT_HEIGHT = 50;

  void update(const Ref<TourneyStatus>& status);
  void updateTimeBarToStart(double milliseconds = 0);
  void updateTimeBarToFinish(double milliseconds, double fraction = 0);
  void updatePot(int amount, bool cash);

  /// The navigator says whether the foot of the room is free for the bar. It then shows the tournament that is
  /// followed, if there is one. With a reset, the next tournament begins afresh.
  void showME();
  void hideME(bool resetBar = true);
  /// It lies above the popups, so it makes itself small while one shows.
  void checkPopup();
  /// The same while the room needs the place.
  void crowd(bool on);
  bool opened() const { return visible() && look_ == Look::OPENED; }

  /// The player asks how points are earned; this gets the answer.
  Callback<const std::string&> showInfo;

  void dispose() override;

 protected:
  void draww() override;

 private:
  enum class Look { AWAY, OPENED, COMPACT };

  void drawStrip();
  void drawPanel();
  void drawConnectPanel();

  /// Shows, hides, opens or closes the bar, as things are.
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
  bool allowed_ = false;  ///< by the navigator
  Look look_ = Look::AWAY;
  bool compacted_ = false;  ///< the player's choice
  bool offline_ = false;
  bool crowded_ = false;
  int greetedPhase_ = 0;  ///< the last one of this tournament that has had its sound
  int myPlace_ = 0;       ///< as last shown; 0 before

  Ref<TouchableComponent> strip_, panel_;
  Ref<Component> offlineStrip_, connectPanel_;
  Ref<MorveskTextField> stripPlace_, typeLabel_, nameLabel_, mainMessage_, criteriaMessage_;
  Ref<TourneyAmount> stripPrize_, pot_;
  std::array<Ref<TournamentBarPlayer>, 4> rows_;
  std::array<Ref<TournamentPrize>, 3> places_;
  Ref<MorveskImage> cup_;  ///< where the first three will be
  Ref<TimeBar> timeBar_;
};

/// Leads what the tournament has to show to the bar, while there is one.
class TourneyViewController : public TourneyServices {
 public:
  static inline One<TourneyViewController> ME;

  void notifyTourneyStatus(const Ref<TourneyStatus>& status) override;
  void notifyTourneyTimeToStart(double milliseconds) override;
  void notifyTourneyTimeToFinish(double milliseconds, double fraction) override;
  void updatePot(int amount, bool cash) override;
  void hideTourneys() override;
  void showTourneys() override;
  void compactTourneys(bool on) override;
};

}  // namespace varlo
