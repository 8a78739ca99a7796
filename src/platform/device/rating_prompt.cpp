#include "platform/device/rating_prompt.h"

#include <algorithm>

#include "platform/core/clock.h"
#include "platform/core/loop.h"
#include "platform/core/value.h"
#include "platform/data/form.h"
#include "platform/device/dialogs.h"
#include "platform/device/links.h"
#include "platform/files/encrypted_store.h"

namespace platform {

namespace {

constexpr std::string_view STORE_KEY = "rating";
constexpr double DAY_LENGTH = 24 * 60 * 60 * 1000.0;

/// The values that decide whether the rating dialog is shown, by name. They are stored, so they survive a
/// restart.
class Counters {
 public:
  Counters() {
    if (auto kept = DeviceStore::ME->intact(STORE_KEY)) form_ = Form::read(textOf(*kept)).value_or(Form());
  }

  double get(std::string_view name) const {
    auto* text = form_.get(name);
    return text ? textToNumber(*text) : 0;
  }
  void set(std::string_view name, double value) {
    form_.set(name, numberToText(value));
    guarded([this] { DeviceStore::ME->set(STORE_KEY, bytesOf(form_.write())); });
  }
  /// Days since a stored moment. At least 0, because the clock may have been set back.
  double days(std::string_view since) const {
    return std::max(0.0, (static_cast<double>(DeviceClock::ME->now()) - get(since)) / DAY_LENGTH);
  }

 private:
  Form form_;
};

}  // namespace

RatingPrompt::RatingPrompt(std::string appId, RatingTexts texts, RatingConditions conditions)
    : appId_(std::move(appId)), texts_(std::move(texts)), conditions_(conditions) {
  Counters counters;
  if (counters.get("first") == 0) counters.set("first", static_cast<double>(DeviceClock::ME->now()));
}

void RatingPrompt::countLaunch() { count("launches"); }
void RatingPrompt::countEvent() { count("events"); }

void RatingPrompt::count(const char* what) {
  Counters counters;
  counters.set(what, counters.get(what) + 1);
  bool due = counters.get("launches") >= conditions_.launches &&
             counters.get("events") >= conditions_.events && counters.days("first") >= conditions_.days &&
             counters.days("asked") >= conditions_.remindDays;
  if (due && (testMode_ || !counters.get("answered"))) show();
}

void RatingPrompt::show() { show(texts_); }

void RatingPrompt::show(const RatingTexts& texts) {
  if (showing_) return;
  showing_ = true;
  Counters().set("asked", static_cast<double>(DeviceClock::ME->now()));
  Dialogs::ME->show({texts.title,
                     texts.description,
                     {texts.rateNow, texts.later, texts.never},
                     1,
                     {this, &RatingPrompt::chosen}});
  Loop::ME->post({this, [this] { displayed(); }});
}

void RatingPrompt::chosen(int button) {
  showing_ = false;
  if (button != 1) Counters().set("answered", 1);
  if (button == 0) Links::ME->open("market://details?id=" + appId_);
  (button == 0 ? rate : button == 1 ? later : never)();
}

void RatingPrompt::reset() {
  Counters counters;
  counters.set("launches", 0);
  counters.set("events", 0);
}

}  // namespace platform
