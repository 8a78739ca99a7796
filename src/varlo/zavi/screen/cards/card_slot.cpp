/*
 * Keeps the state of one square and draws it. `state()` decides whether a new state is accepted,
 * and `showLook()` ends running steps and draws the normal look for the current state. Animations
 * only change pictures and colours on top of that look, and most of them return to it through
 * `showLook()`. The pulse runs in the steps of `container`, the other step animations in those of
 * the square itself. The change of a bonus square and the blinking for a pick are delayed calls,
 * which `showLook()` leaves running.
 */
#include "varlo/zavi/screen/cards/card_slot.h"

#include "qorbin/log/errors.h"
#include "varlo/assets/fonts.h"
#include "varlo/zavi/screen/cards/card_prize_anima.h"
#include "varlo/zavi/session/bonus_session.h"
#include "view/gpu_view_utils.h"

namespace varlo::zavi {

namespace {

constexpr std::uint32_t MISSING_COLORS[] = {0x54BA38, 0xEB7040, 0x3294BE, 0xC5A013, 0xB84CD2, 0x7D859E};
constexpr double LABEL_Y = -1;  ///< moves the number up a little, because markers have a rim at the bottom

}  // namespace

const CardSlotZavi::Look& CardSlotZavi::lookOf(State state) {
  static constexpr Look looks[] = {
      {STATE_REGULAR, "squarebase", 0x412D1E},
      {STATE_MARKED, "squareregular", 0x8194C9},
      {STATE_MISSING, "squaremissing", 0xFFFFFF},
      {STATE_FULL, "squarefull", 0xFFEEAC},
      {STATE_MARKED_EXTRA, "squareregular", 0x8194C9},
      {STATE_SPECIAL, "squarespecial", 0x412D1E},
      {STATE_PUNCH, "cartelafurada", 0},
      {STATE_BONUS, "squarebonus", 0xE0907A},
      {STATE_BOMB, "squarespecial", 0x7A3F12},
  };
  for (const auto& look : looks) {
    if (look.state == state) return look;
  }
  throw MorveskError(std::to_string(state) + " is an invalid state");
}

void CardSlotZavi::draww() {
  container = addComp();
  // Puts the middle of the square at the container's origin, so that the pulse scales it around
  // its middle.
  Props square{{X, -AREA.x / 2}, {Y, -AREA.y / 2}};
  marker_ = container->addImage("squarebase", square);
  overlay_ = container->addImage("squareanimation", square);
  auto addNumber = [this] {
    return container->addText(70, 50, "00", Fonts::SOURCE_SANS_PRO_BLACK_40,
                              {{FONT_SIZE, -1}, {CENTER_PIVOTS, true}, {Y, LABEL_Y}});
  };
  // Added before the label and therefore behind it. It shows when the label moves away or fades.
  shadow_ = addNumber();
  label_ = addNumber();
  showLook();
}

void CardSlotZavi::number(int value) {
  // Zero doesn't clear the square: it keeps its earlier number.
  if (value == 0 || value == number_) return;
  number_ = value;
  GpuViewUtils::setText(*label_, value, -1);
  shadow_->text(label_->text());
}

std::uint32_t CardSlotZavi::getMissingColor() const {
  return MISSING_COLORS[ZaviStatics::getColorIndex(number_)];
}

// --- states

void CardSlotZavi::state(State value) {
  // The result is not needed. The call throws for an unknown state before anything has changed.
  lookOf(value);
  // A punched square keeps its state until `reset(true)`.
  if (isPunch()) return;
  // `previous_` is the state before the current one. When a regular square gets BONUS, MARKED,
  // MARKED, the first MARKED is accepted, and the second finds BONUS here and changes nothing. An
  // extra ball only makes the square blink.
  if (previous_ == STATE_BONUS && (value == STATE_MARKED || value == STATE_MARKED_EXTRA)) {
    if (value == STATE_MARKED_EXTRA) blink("squarebonus");
    return;
  }
  // Ends the pulse and the delayed calls of a missing square. It also sets the state to regular,
  // so `previous_` becomes regular on the next line and not missing.
  if (state_ == STATE_MISSING && value != STATE_MISSING) reset(false);
  previous_ = std::exchange(state_, value);
  // Each ball sets the states of all squares again. Do not restart an animation that is playing.
  if (value == previous_ && (value == STATE_MISSING || value == STATE_FULL)) return;

  showLook();
  if (value == STATE_MARKED_EXTRA) blink("squarebase");
  if (value == STATE_MISSING) pulse();
  // First stage of three: after `markedBonusTime`, `turnBonus()` starts a fade, and 0.4 seconds
  // later `endBonus()` makes the square a marked one.
  if (value == STATE_BONUS)
    delayCall("bonus", juggler->delayCall({this, &CardSlotZavi::turnBonus}, markedBonusTime));
}

void CardSlotZavi::setBonusState(Callback<> turned) {
  state(STATE_BONUS);
  // Must come after `state()`, which clears this function through `reset()` when the square was
  // missing.
  bonusTurned_ = std::move(turned);
}

void CardSlotZavi::reset(bool clean) {
  // `reset(false)` leaves a punched square punched, but still ends its delayed calls.
  if (clean || !isPunch()) state_ = STATE_REGULAR;
  previous_ = STATE_REGULAR;
  bonusTurned_ = {};
  destroyDelayedCalls();
  showLook();
}

/// Ends animations and shows the normal look for the square's state.
void CardSlotZavi::showLook() {
  const Look& look = lookOf(state_);
  stopSteps();
  container->stopSteps();
  // A stopped pulse can leave the container at a scale between 0.97 and 1.04.
  container->scale(1);
  marker_->texture(Picture(look.marker).texture());
  marker_->y(-AREA.y / 2 - (isPunch() ? 6 : 0));
  marker_->color(state_ != STATE_MISSING                      ? 0xFFFFFF
                 : BonusSession::ME->is(ExtraSilhouetteBonus) ? getMissingColor()
                                                              : MISSING_COLORS[0]);
  hide(overlay_, shadow_);
  // Sets every property of the label that an animation may have left half changed: the fade its
  // alpha, the won movie its scale and height.
  setDynamics(label_,
              {{VISIBLE, !isPunch()}, {COLOR, look.numberColor}, {ALPHA, 1}, {SCALE, 1}, {Y, LABEL_Y}});
}

void CardSlotZavi::cover(const char* marker, double alpha, std::uint32_t color) {
  overlay_->texture(Picture(marker).texture());
  setDynamics(overlay_, {{VISIBLE, true}, {ALPHA, alpha}, {COLOR, color}});
}

void CardSlotZavi::showAsExample() {
  if (isPunch()) return;
  // Sets the state first, because `state()` draws the normal look and would wipe out the changes
  // below. The next `showLook()` removes them too.
  state(STATE_MARKED);
  marker_->texture(Picture("squarebase").texture());
  cover("squareregular", 0.7);
  label_->color(0xFFFFFF);
}

/// Lets the square blink three times, because an extra ball has just marked it. Each time, the picture
/// `marker` covers the square for a moment.
void CardSlotZavi::blink(const char* marker) {
  showLook();
  // The picture covers the square at 0.3, 0.9 and 1.5 seconds, and is removed at 0.6, 1.2 and 1.8.
  playSteps({
      {0.3, {this, [this, marker] { cover(marker); }}, 3, 0.6},
      {0.6, {this, [this] { hide(overlay_); }}, 3, 0.6},
  });
}

void CardSlotZavi::pulse() {
  constexpr double half = 0.3666;
  // Shrinks once to 0.97, then swings between 0.97 and 1.04 until the container's steps are
  // stopped.
  container->playSteps({
      {0.0, half, container, {{SCALE, 0.97}}},
      {half, 2 * half, container, {{SCALE, 1.04}, {REPEAT_COUNT, 0}, {REVERSE, true}}},
  });
  CardPrizeAnima::ME->cutWith({container.get(), &Component::stopSteps});
}

/// Fades from the marker of a power-up to that of a marked square.
void CardSlotZavi::turnBonus() {
  // Planned before the check, so the function given to `setBonusState()` is called even if the
  // square has changed its state in the meantime.
  delayCall("bonus", juggler->delayCall({this, &CardSlotZavi::endBonus}, 0.4));
  if (state_ != STATE_BONUS) return;
  const Look& marked = lookOf(STATE_MARKED);
  marker_->texture(Picture(marked.marker).texture());
  // The marked picture already lies below, and the bonus picture fades out above it. In the same
  // way, the label fades out over the shadow, which has the new number colour.
  cover("squarebonus");
  setDynamics(shadow_, {{VISIBLE, true}, {COLOR, marked.numberColor}, {ALPHA, 1}});
  playSteps({
      {0.0, 0.4, overlay_, {{ALPHA, 0}}, "easeInOutExpo"},
      {0.0, 0.4, label_, {{ALPHA, 0}}, "easeInOutExpo"},
  });
}

void CardSlotZavi::endBonus() {
  // A square that has another state by now keeps it. The state is set directly, without the rules
  // in `state()`.
  if (state_ == STATE_BONUS) {
    state_ = STATE_MARKED;
    showLook();
  }
  // Calls a copy, because the function may reset this square and so replace `bonusTurned_` while
  // it runs.
  if (auto turned = bonusTurned_) turned();
}

// --- the ball that the player picks

void CardSlotZavi::blinkRadovBall() {
  if (!pickable()) return;
  constexpr std::uint32_t offered = 0xEA9A31;
  label_->color(offered);
  // Looks up the normal colour at each change, so it stays right when the state changes during the
  // blinking.
  auto flip = [this] { label_->color(label_->color() == offered ? lookOf(state_).numberColor : offered); };
  delayCall("pick", juggler->repeatCall({this, flip}, 0.5));
  CardPrizeAnima::ME->cutWith({this, &CardSlotZavi::stopBlinkRadov});
}

void CardSlotZavi::stopBlinkRadov() {
  // Restores the colour only if the blinking was still on, so a late call doesn't disturb another
  // animation.
  if (destroyCall("pick")) label_->color(lookOf(state_).numberColor);
}

// --- a won pattern

void CardSlotZavi::startMovie() {
  // The number jumps up by 15 and grows to 1.3 while its faint shadow stays behind. The shadow
  // goes at 0.5 seconds, when the number starts to come back.
  playMovie(0.65, {
                      flash(0, 0xFFCC00, 0xCC0000),
                      {0.0, shadow_, {{VISIBLE, true}, {COLOR, 0x660000}, {ALPHA, 0.25}}},
                      {0.2, 0.5, label_, {{SCALE, 1.3}, {Y, LABEL_Y - 15}}, "easeOutExpo"},
                      {0.5, shadow_, {{VISIBLE, false}}},
                      {0.5, 0.6, label_, {{SCALE, 1}, {Y, LABEL_Y}}},
                      flash(0.5, 0xFF6600, 0xFFEEAC),
                  });
}

void CardSlotZavi::fullSequenceMovie() {
  playMovie(0.5,
            {flash(0, 0x203672, 0x8194C9), flash(0.2, 0xFFCD00, 0xCC0000), flash(0.35, 0xFF6600, 0xFFEEAC)});
}

void CardSlotZavi::blinkFullMovie(int blinks) {
  constexpr double each = 0.35;
  std::vector<Step> steps{flash(0, 0xB90900, 0xFFEEAC), flash(0.1, 0xFFCD00, 0xCC0000),
                          flash(0.25, 0xFF6600, 0xFFEEAC)};
  // With three blinks, the rounds begin at 0, 0.35 and 0.7 seconds. The movie ends at 0.95, the
  // time of the last flash.
  for (auto& step : steps) step.times = blinks, step.every = each;
  playMovie(blinks * each - 0.1, std::move(steps));
}

// A flash has no end of its own: its colours stay until the next flash or `showLook()`.
Step CardSlotZavi::flash(double at, std::uint32_t markerColor, std::uint32_t numberColor) {
  return {at, {this, [this, markerColor, numberColor] {
                 cover("squareanimation", 1, markerColor);
                 label_->color(numberColor);
               }}};
}

void CardSlotZavi::playMovie(double seconds, std::vector<Step> steps) {
  if (isPunch()) return;
  state(STATE_FULL);
  // Needed although `state()` draws the look too: it returns early when the square is already
  // full, and the steps of an earlier movie would go on.
  showLook();
  steps.push_back({seconds, {this, &CardSlotZavi::showLook}});
  playSteps(std::move(steps));
  // A cut movie leaves the square in its normal look, not in the colours of a flash.
  CardPrizeAnima::ME->cutWith({this, &CardSlotZavi::showLook});
}

}  // namespace varlo::zavi
