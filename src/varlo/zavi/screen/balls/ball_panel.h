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

/// The rack for the balls. It has two trays for default balls, a tube for extra balls, and a ring around the
/// large ball for extra balls that cost cash. The origin is the top of the tube.
///
/// `BallController` moves the balls.
class BallPanel : public Component {
 public:
  static inline Weak<BallPanel> ME;
  BallPanel() { singleton(ME, this); }

  /// The balls' pictures, one for each colour. The last one is for a ball whose number the player has chosen.
  static constexpr std::array COLORS{"greenball",  "orangeball", "blueball",   "yellowball",
                                     "purpleball", "blackball",  "specialball"};
  static constexpr int SPECIAL = 6;
  /// colour of the digits on a ball that the player has picked with the power-up `HandpickBonus`
  static constexpr std::uint32_t PICK_COLOR = 0xE6A031;

  static constexpr int CENTER_Y = 393;  ///< centre of the large ball
  static constexpr int TUBE_PLACES = 6;
  static constexpr int TUBE_STEP = 49;
  static constexpr int RING_PLACES = 4;
  /// The position of a place in the ring, seen from the middle of the large ball. Place 0 is to the right of
  /// it, 1 below, 2 to the left, and 3 above.
  static Point ringPlace(int place);

  /// Shows a drawn number on the large ball. Also prepares the small ball with this number, which later flies
  /// to its place in the rack.
  void setLargeBall(int number, bool extra, bool sExtra);
  /// Shows on the large ball the number that the player has picked with the power-up `HandpickBonus`.
  void setRadovBall(int number);

  /// Shows that extra balls are offered: their places light up, and the sun smiles.
  void enableExtra(const Round& round);
  void enableSuperExtra(const Round& round);
  /// Dispatches the price of the next extra ball, for the play button. Then calls `callback`, which lets the
  /// player buy this ball.
  void setExtraPrice(bool superJustEnabled, bool isSuper, StatsMoney extraStake, const Callback<>& callback);
  /// Dispatched when the player can buy another ball: with its price, and whether it is a super extra ball,
  /// which costs cash instead of coins.
  Event<const StatsMoney&, bool> PRICE_OFFERED{"PRICE_OFFERED"};

  /// Shows two marks in the trays, for the two additional balls of `AdditionalDefaultBallsBonus`.
  void showPlusBall() { lightPlusMarks(true); }
  void hidePlusBall() { lightPlusMarks(false); }

  /// Removes the offers for extra balls.
  void reset();

  /// Removes the last round's balls from the rack. A picture of a sun takes the place of the large ball.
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
