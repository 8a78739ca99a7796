/*
 * Shows the player's cash and coins and animates them when a prize arrives. The texts always come
 * from `Hud::shownMoney`, which leaves out locked money. A prize is therefore counted up by
 * unlocking its amounts one after another and calling `update` after each, while the counter
 * pulses. Pumping needs the bar's services, whereas `update` simply returns without them. Both
 * counters share the code, and each keeps its own steps and its own timer, named after its tab.
 */
#include "varlo/hud/bar/money.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/varlo_statics.h"
#include "qorbin/log/utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/hud/base/hud.h"
#include "varlo/sounds/touch_sounds.h"

namespace varlo {

void Money::draww() {
  build(cash_, "hudtop-greens", 0);
  build(coin_, "hudtop-chips", 212 / VarloStatics::SCALE_MIRSOLEN());
  update();
}

void Money::build(Counter& counter, const char* picture, double x) {
  counter.home = {x, 3};
  counter.plate = addComp<TouchableComponent>({{ENABLED, true}});
  auto& plate = *counter.plate;
  counter.background = plate.addImage(picture);
  int width = static_cast<int>(counter.background->width());
  // The text starts at 64 and ends 12 before the picture's right edge: for a picture 200 wide, it
  // is 124 wide and ends at 188.
  counter.value = plate.addText(width - 76, 54, "", Fonts::BOOGALOO, Lettering::line(32), {{X, 64}, {Y, 2}});
  // an invisible area that makes the counter easier to press
  plate.addQuad(width, counter.background->height() + 14, 0, {{ALPHA, 0}});
  plate.PRESS.listen({this, [&plate] { plate.scale(1.05); }});
  plate.RELEASE.listen({this, [&plate] { plate.scale(1); }});
  // `counter` is captured by reference, which works because both counters are members of this
  // object.
  plate.CLICK.listen({this, [this, &counter] {
                        openStore(counter.tab);
                        TouchSounds::softClick();
                      }});
  grow(counter, false);
}

void Money::update() {
  // The counters may be drawn before the bar's services exist. Without these services, the locked money is
  // unknown, so nothing can be shown yet.
  if (!hud()) return;
  for (auto* counter : {&cash_, &coin_}) counter->value->text(Hud::shownMoney(counter->kind));
}

Point Money::iconOf(MoneyInventory kind) const {
  Point home = (kind == MoneyInventory::CASH ? cash_ : coin_).home;
  // Uses the resting position, so the target doesn't jump while the counter is enlarged.
  return {x() + home.x + 30, y() + home.y + 30};
}

// --- pumping

void Money::grow(Counter& counter, bool large) {
  // The position is always computed from `home`, so repeated calls don't add up. Enlarged, the
  // cash counter stands at (-25, -2) instead of (0, 3).
  counter.plate->scale(large ? 1.2 : 1);
  counter.plate->x(counter.home.x + (large ? counter.bumped.x : 0));
  counter.plate->y(counter.home.y + (large ? counter.bumped.y : 0));
}

// Unlocks the rest of an earlier prize first, because `assign` overwrites the steps and their
// money would stay locked.
void Money::startBumping(Counter& counter, double speed, const std::vector<int>& items) {
  while (!counter.steps.empty()) unlockNext(counter);
  counter.steps.assign(items.begin(), items.end());
  counter.large = false;
  // When a frame takes longer than a step, several steps follow at once, so that the counter keeps up with the money.
  delayCall(counter.tab, juggler->repeatCall({this, [this, &counter] { bump(counter); }}, speed));
  bump(counter);
}

void Money::bump(Counter& counter) {
  // The end is noticed one call after the last amount. With the items 50, 30 and 20, the fourth
  // call stops the timer and restores the size.
  if (counter.steps.empty()) return stopBumping(counter);
  counter.large = !counter.large;
  grow(counter, counter.large);
  unlockNext(counter);
}

void Money::unlockNext(Counter& counter) {
  int step = counter.steps.front();
  counter.steps.pop_front();
  // The amount is given for both kinds, and `filter` keeps the counter's own.
  hud()->unlockRest("bumping", StatsMoney(step, step).filter(counter.kind));
  update();
}

void Money::stopBumping(Counter& counter) {
  destroyCall(counter.tab);
  counter.steps.clear();
  grow(counter, false);
  // Steps that were still waiting have been dropped, not unlocked. Money that remains locked is
  // just logged here.
  if (hud()->getLockedMoney().get(counter.kind) > 0) Utils::log(std::string(counter.tab) + " REMAINDER");
}

// --- blinking

void Money::startBlink(Blink target) {
  // Even counts tint the counter and odd ones restore it. The sixth call ends the blinking, after
  // five pauses or about 0.56 seconds.
  constexpr int TINTS = 6;
  (target == BLINK_CASH ? cash_ : coin_).background->color(blinks_ % 2 ? 0xFFFFFF : 0xFFCCCC);
  if (++blinks_ >= TINTS) return stopBlink();
  delayCall("blink", juggler->delayCall({this, [this, target] { startBlink(target); }}, 0.111));
}

void Money::stopBlink() {
  destroyCall("blink");
  blinks_ = 0;
  // Resets both counters, since the one that blinked isn't remembered.
  for (auto* counter : {&cash_, &coin_}) counter->background->color(0xFFFFFF);
}

}  // namespace varlo
