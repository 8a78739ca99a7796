/*
 * Rolls two dice, animates the throw and tells the rest of the game the result. `roll` gets the
 * numbers from `Board` and keeps them in `rolled_`; `startDices` takes them out and plays both
 * dice and the counting sum on one timeline. At 2.2 seconds the sum is reported as a game event,
 * and then `rollCallBack` is called. If the table goes away earlier, the sum is still reported,
 * but the callback is not called.
 */
#include "varlo/zavi/board/dice.h"

#include "mob/accounts.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/games/game_events.h"
#include "varlo/zavi/common/sounds.h"
#include "varlo/zavi/session/board.h"
#include "view/animation/frame_clip.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {

/// A die. It is thrown in from the left, bounces between the edges of the table and stops.
class Dice::Die : public Component {
 public:
  // Times count from the start of the whole throw, not from the previous bounce.
  struct Bounce {
    double time;
    Point place;
  };

  /// Plays the throw. The die starts at the first place of `way`, and shows `value` when it has reached the
  /// last one.
  void tumble(const std::vector<Bounce>& way, int value) {
    // Ends an earlier throw first, whose remaining steps would otherwise go on moving the die.
    clear();
    xy(way.front().place);
    face_->texture(Picture("dice_" + std::to_string(value)).texture());
    auto self = std::static_pointer_cast<Die>(shared_from_this());
    std::vector<Step> steps{{way.front().time, {this, [this] { play(rolling_); }}}};
    // Each step moves the die from one bounce to the next. The right die, for example, goes from
    // (-60, 110) to (190, 52) between 0.0 and 0.2 seconds.
    for (std::size_t i = 1; i < way.size(); ++i)
      steps.push_back({way[i - 1].time, way[i].time, self, {{X, way[i].place.x}, {Y, way[i].place.y}}});
    steps.push_back({way.back().time, {this, &Die::rest}});
    playSteps(std::move(steps));
  }

  void clear() {
    stopSteps();
    stop(rolling_);
    hide(face_);
  }

 protected:
  void draww() override {
    const Props LOOK{{SMOOTHING, "bilinear"}, {CENTER_PIVOTS, true}, {SCALE, 1.15}};
    rolling_ = addMovie("dice_roll_", LOOK);
    face_ = addImage("dice_1", LOOK, {{VISIBLE, false}});
  }

 private:
  void rest() {
    stop(rolling_);
    show(face_);
  }

  Ref<MorveskFrameClip> rolling_;
  Ref<MorveskImage> face_;
};

void Dice::draww() {
  addImage("board", {{SMOOTHING, "bilinear"}, {X, -40}});
  left_ = addComp<Die>();
  right_ = addComp<Die>();
  sumText = addText(180, 144, "", Fonts::OPENSANS_BOLD, Lettering::line(100, {0xFFFFFF, 0x0A2F3B}),
                    {{X, 450}, {VISIBLE, false}});
  // When the player leaves for good, the sum is reported at once instead of waiting for the end of
  // the animation.
  mob::AccountServices::ME->LEAVING.listen({this, [this](bool forGood) {
                                              if (forGood) reportSum();
                                            }});
}

bool Dice::roll() {
  auto dice = Board::ME->rollDice();
  // If the roll is refused, `rolled_` stays as it was.
  if (dice) rolled_ = {dice->dice1, dice->dice2, dice->sum()};
  return dice.has_value();
}

void Dice::startDices() {
  if (!rolled_ && !roll()) return;
  // Takes the roll out, so that it is shown once and the next call has to roll again.
  DiceResult result = *std::exchange(rolled_, std::nullopt);
  diceResult = unreported_ = result.sum;

  Sounds::ME->playFx(SoundID::ROLL_DICE);
  right_->tumble({{0.0, {-60, 110}},
                  {0.2, {190, 52}},
                  {0.4, {440, 116}},
                  {0.6, {660, 54}},
                  {0.7, {716, 82}},
                  {0.8, {640, 112}},
                  {1.0, {505, 64}},
                  {1.3, {384, 86}}},
                 result.dice2);
  // The left die starts 0.2 seconds after the right one and rests last, at 1.6 seconds, which is
  // when the sum field is made visible.
  left_->tumble({{0.2, {-60, 56}},
                 {0.4, {110, 116}},
                 {0.6, {270, 54}},
                 {0.8, {385, 112}},
                 {1.0, {310, 60}},
                 {1.3, {216, 100}},
                 {1.6, {256, 82}}},
                result.dice1);
  showNumber(0);
  setDynamics(sumText, {{VISIBLE, false}, {ALPHA, 0}, {Y, 34}});
  // Animating VALUE runs through `set`, so a sum of 7 is counted up from 0 within 0.4 seconds.
  playSteps({
      {1.6, sumText, {{VISIBLE, true}}},
      {1.8, {this, [] { Sounds::ME->playFx(SoundID::DICE_COUNT); }}},
      {1.8, 2.2, shared_from_this(), {{VALUE, result.sum}}},
      {1.8, 2.2, sumText, {{ALPHA, 1}, {Y, 14}}},
      {2.2, {this, &Dice::reportSum}},
      {2.2, {this, [this, result] { rollCallBack(result); }}},
  });
}

void Dice::reportSum() {
  // Sets the sum to zero as it reads it, so the final step, leaving and `dispose` together report
  // a throw only once.
  if (int sum = std::exchange(unreported_, 0)) VarloGameEvents::ZAVI_DICE_RESULT.dispatch(sum);
}

void Dice::dispose() {
  reportSum();
  Component::dispose();
}

void Dice::decreaseDiceDisplayNumber() {
  if (sumText->visible()) showNumber(number_ - 1);
}

void Dice::clearResult() {
  // Also ends the timeline of `startDices`: if this is called before 2.2 seconds, `rollCallBack`
  // is not called for that throw.
  stopSteps();
  left_->clear();
  right_->clear();
  hide(sumText);
}

void Dice::showNumber(int number) {
  number_ = number;
  sumText->text(std::to_string(number));
}

void Dice::set(Key key, const Value& value) {
  if (key == VALUE) {
    showNumber(value.toInt());
  } else {
    Component::set(key, value);
  }
}

Value Dice::get(Key key) const { return key == VALUE ? Value(number_) : Component::get(key); }

}  // namespace varlo::zavi
