#pragma once

#include "qorbin/time/timestamp.h"
#include "varlo/base.h"
#include "view/animation/juggler.h"
#include "view/text/text_field.h"

namespace varlo {

/// A text with a countdown. It uses the device's clock, so it is still right after the app has slept.
///
///   time = addObject(make<CountdownText>(160, 40, Fonts::BOOGALOO), Lettering::line(28), {{X, 20}});
///   time->start(deal.end, {this, &DealCard::expire});
class CountdownText : public MorveskTextField {
 public:
  /// Formats the remaining seconds.
  using Format = std::string (*)(std::int64_t seconds);
  static std::string clock(std::int64_t seconds);  ///< a text such as 02'05, 01:02'05 or 2d 01:02'05

  CountdownText(int width, int height, const std::string& fontName, Format format = clock);
  ~CountdownText() override;

  /// Starts the countdown and shows it at once. `atZero` is called once at the end, and never during this
  /// call.
  void start(Timestamp deadline, Callback<> atZero = {});
  void startSeconds(double seconds, Callback<> atZero = {});
  /// Stops the countdown. The text does not change any more.
  void stop();
  bool running() const { return tick_ != nullptr; }
  /// The remaining seconds, rounded up. 0 only when the time is over.
  std::int64_t secondsLeft() const;

  /// Texts before and after the time. They apply from the next `start` on.
  std::string prefix;
  std::string suffix;

  void dispose() override;

 private:
  void showAndWait();
  void tick();

  Format format_;
  Timestamp deadline_;
  Callback<> atZero_;
  Ref<DelayedCall> tick_;
};

}  // namespace varlo
