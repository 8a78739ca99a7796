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

/// The rack for the balls. The large ball is between the two trays for default balls. Above it is the tube
/// for extra balls, and behind it the ring for super extra balls. The origin is the top of the tube.
///
/// It owns all balls and layers. `BallController` moves the balls.
class BallPanel : public Component {
 public:
  static inline Weak<BallPanel> ME;
  BallPanel() { singleton(ME, this); }

  /// Pictures of the balls by colour group, and the one for the picked ball.
  static constexpr std::array COLORS{"greenball",  "orangeball", "blueball",   "yellowball",
                                     "purpleball", "blackball",  "specialball"};
  static constexpr int SPECIAL = 6;
  /// colour of the digits on the ball that the player has picked
  static constexpr std::uint32_t PICK_COLOR = 0xE6A031;

  static constexpr int CENTER_Y = 393;  ///< centre of the large ball
  static constexpr int TUBE_PLACES = 6;
  static constexpr int TUBE_STEP = 49;
  static constexpr int RING_PLACES = 4;
  /// The position of a place in the ring, seen from the middle of the large ball. Place 0 is to the right of
  /// it, 1 below, 2 to the left, and 3 above.
  static Point ringPlace(int place);

  /// Shows the number on the large ball, and prepares the hidden small ball for its flight. `BigBall::BLANK`
  /// has no small ball.
  void setLargeBall(int number, bool extra, bool sExtra);
  /// The large ball shows the number that the player has picked.
  void setRadovBall(int number);

  /// Shows that extra balls are offered: their places light up, and the sun smiles.
  void enableExtra(const Round& round);
  void enableSuperExtra(const Round& round);
  /// Offers the next extra ball for the price `extraStake`, and then calls `callback`.
  void setExtraPrice(bool superJustEnabled, bool isSuper, StatsMoney extraStake, const Callback<>& callback);
  /// Dispatched when the next ball is offered: with its price, and whether it is a super extra ball. The
  /// bottom panel then shows the price.
  Event<const StatsMoney&, bool> PRICE_OFFERED{"PRICE_OFFERED"};

  /// Shows two marks in the trays, for the two additional balls of `AdditionalDefaultBallsBonus`.
  void showPlusBall() { lightPlusMarks(true); }
  void hidePlusBall() { lightPlusMarks(false); }

  /// Removes the offers for extra balls. The balls that were shot are faded out by `BallPath`.
  void reset();

  /// Clears the rack and shows the sun instead of the large ball.
  void enableSunAnimation();
  void enableSunExtraAnim();
  void enableSunSuperAnim();
  void disableSunAnimation();

  const Ref<Ball>& ball(int number) const { return availableBalls.at(static_cast<std::size_t>(number - 1)); }
  void dispose() override;

  /// all ninety small balls; a ball is added to the screen when its number is shown
  std::vector<Ref<Ball>> availableBalls;
  std::vector<Ref<Ball>> balls;  ///< the small balls whose numbers have been shown in this round
  std::array<Ref<BallSilhouette>, TUBE_PLACES> extraBallSilhouettes;  ///< from bottom to top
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
  Ref<Component> tempBallsContainer_;  ///< layer for the default balls that are flying
  Ref<Component> extrasContainer_;
  Ref<Component> superExtrasContainer_;
  bool plusLit_ = false;
  bool tubeShown_ = false;
  bool ringShown_ = false;
  bool extraAnnounced_ = false;  ///< the offer of extra balls has been shown in this round
  bool superAnnounced_ = false;
};

}  // namespace varlo::zavi
