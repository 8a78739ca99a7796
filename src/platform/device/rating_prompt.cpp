/*
 * Counts starts and events in a stored form and opens the rating dialog when the conditions hold.
 * Both counting functions go through `count`, which checks the conditions after each step. `show`
 * blocks a second dialog with `showing_` until `chosen` receives the button, stores a final answer
 * and calls the matching signal.
 */
#include "platform/device/rating_prompt.h"

#include <algorithm>

#include "platform/core/clock.h"
#include "platform/core/loop.h"
#include "platform/core/value.h"
#include "platform/device/dialogs.h"
#include "platform/files/encrypted_store.h"

namespace platform {

namespace {

constexpr std::string_view STORE_KEY = "rating";
constexpr double DAY_LENGTH = 24 * 60 * 60 * 1000.0;

}  // namespace

RatingPrompt::RatingPrompt(RatingTexts texts, RatingConditions conditions)
    : texts_(std::move(texts)), conditions_(conditions) {
  // A damaged item counts as missing, so counting begins anew with a new first start. Other read
  // errors leave the constructor.
  if (auto kept = DeviceStore::ME->intact(STORE_KEY)) counters_ = Form::read(textOf(*kept)).value_or(Form());
  if (counter("first") == 0) counter("first", static_cast<double>(DeviceClock::ME->now()));
}

double RatingPrompt::counter(std::string_view name) const {
  auto* text = counters_.get(name);
  return text ? textToNumber(*text) : 0;
}
void RatingPrompt::counter(std::string_view name, double value) {
  counters_.set(name, numberToText(value));
  guarded([this] { DeviceStore::ME->setLater(STORE_KEY, bytesOf(counters_.write())); });
}
double RatingPrompt::days(std::string_view since) const {
  return std::max(0.0, (static_cast<double>(DeviceClock::ME->now()) - counter(since)) / DAY_LENGTH);
}

void RatingPrompt::countLaunch() { count("launches"); }
void RatingPrompt::countEvent() { count("events"); }

void RatingPrompt::count(const char* what) {
  counter(what, counter(what) + 1);
  // With 0 launches, 3 events and 0 days, the third event makes it due. A player who was never
  // asked has 0 under "asked", which gives a huge number of days and so passes `remindDays`.
  bool due = counter("launches") >= conditions_.launches && counter("events") >= conditions_.events &&
             days("first") >= conditions_.days && days("asked") >= conditions_.remindDays;
  if (due && (testMode_ || !counter("answered"))) show();
}

void RatingPrompt::show() { show(texts_); }

void RatingPrompt::show(const RatingTexts& texts) {
  if (showing_) return;
  showing_ = true;
  counter("asked", static_cast<double>(DeviceClock::ME->now()));
  Dialogs::ME->show({texts.title,
                     texts.description,
                     {texts.rateNow, texts.later, texts.never},
                     1,
                     {this, &RatingPrompt::chosen}});
  Loop::ME->post({this, [this] { displayed(); }});
}

void RatingPrompt::chosen(int button) {
  showing_ = false;
  // Button 1 is "later", which leaves the player unanswered, so the dialog may return after
  // `remindDays`. Any other button ends the asking outside of test mode.
  if (button != 1) counter("answered", 1);
  (button == 0 ? rate : button == 1 ? later : never)();
}

// The first start, the last asking and the answer stay as they are.
void RatingPrompt::reset() {
  counter("launches", 0);
  counter("events", 0);
}

}  // namespace platform
