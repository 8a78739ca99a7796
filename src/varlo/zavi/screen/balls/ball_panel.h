#pragma once

#include <array>

#include "domain/money/stats_money.h"
#include "qorbin/events/event.h"
#include "varlo/zavi/screen/balls/ball.h"

namespace varlo::zavi {

class BigBall;
class CurtainBallBingo;
class Round;
class SunPanel;

/// The rack: the large ball between the two trays of the default balls, the tube of the extra balls above it,
/// and the ring of the super extra balls behind it. Its origin is the top of the tube.
///
/// It owns every ball and every layer; `BallController` shoots them.
class BallPanel : public Component {
 public:
  static inline Weak<BallPanel> ME;
  BallPanel() { singleton(ME, this); }

  /// The faces of balls by their colour group, and that of the hand-picked ball.
  static constexpr std::array COLORS{"greenball",  "orangeball", "blueball",   "yellowball",
                                     "purpleball", "blackball",  "specialball"};
  static constexpr int SPECIAL = 6;
  static constexpr std::uint32_t PICK_COLOR = 0xE6A031;  ///< of the hand-picked number

  static constexpr int CENTER_Y = 393;  ///< of the large ball
  static constexpr int TUBE_PLACES = 6;
  static constexpr int TUBE_STEP = 49;
  static constexpr int RING_PLACES = 4;
  /// From the middle of the large ball: right, below, left, above.
  static Point ringPlace(int place);

  /// Shows the number large, and has its small ball wait, hidden, for the flight. `BigBall::BLANK` has none.
  void setLargeBall(int number, bool extra, bool sExtra);
  /// The player has picked this number.
  void setRadovBall(int number);

  /// Extra balls are on offer: their places light up, and the sun beams.
  void enableExtra(const Round& round);
  void enableSuperExtra(const Round& round);
  /// Offers the next ball at that price, then calls back.
  void setExtraPrice(bool superJustEnabled, bool isSuper, StatsMoney extraStake, const Callback<>& callback);
  /// The price as the player is to see it, and whether it is that of a super extra ball. The bottom panel
  /// listens.
  Event<const StatsMoney&, bool> PRICE_OFFERED{"PRICE_OFFERED"};

  /// The two marks in the trays that promise two more default balls.
  void showPlusBall() { lightPlusMarks(true); }
  void hidePlusBall() { lightPlusMarks(false); }

  /// Takes back the offers. The balls are faded out by their flights.
  void reset();

  /// Clears the rack and puts the sun in the place of the large ball.
  void enableSunAnimation();
  void enableSunExtraAnim();
  void enableSunSuperAnim();
  void disableSunAnimation();

  const Ref<Ball>& ball(int number) const { return availableBalls.at(static_cast<std::size_t>(number - 1)); }
  void dispose() override;

  std::vector<Ref<Ball>> availableBalls;  ///< all ninety; one enters the picture when it is queued
  std::vector<Ref<Ball>> balls;           ///< those queued in this round
  std::array<Ref<BallSilhouette>, TUBE_PLACES> extraBallSilhouettes;  ///< from the bottom up
  std::array<Ref<BallSilhouette>, RING_PLACES> superBallSilhouettes;
  Ref<BigBall> bigBall;
  Ref<CurtainBallBingo> curtain;
  Ref<SunPanel> sun;

 protected:
  void draww() override;

 private:
  void drawTrays(double top);
  void drawPlaces(double lowest);
  void lightPlusMarks(bool on);

  std::vector<Ref<MorveskImage>> plusOn_;
  std::vector<Ref<MorveskImage>> plusOff_;
  Ref<MorveskImage> bgExtra_;
  Ref<MorveskImage> bgExtraBorder_;
  Ref<Component> ballsLeftContainer_;
  Ref<Component> ballsRightContainer_;
  Ref<Component> tempBallsContainer_;  ///< default balls in flight
  Ref<Component> extrasContainer_;
  Ref<Component> superExtrasContainer_;
  bool plusLit_ = false;
  bool tubeShown_ = false;
  bool ringShown_ = false;
  bool extraAnnounced_ = false;  ///< in this round
  bool superAnnounced_ = false;
};

}  // namespace varlo::zavi
