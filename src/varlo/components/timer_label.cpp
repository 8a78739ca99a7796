/*
 * Sets up a countdown text that does not wrap, and replaces the time with a final text when it
 * reaches zero.
 */
#include "varlo/components/timer_label.h"

#include "domain/texts/dictio.h"
#include "varlo/assets/fonts.h"

namespace varlo {

TimerLabel::TimerLabel(int width, int height, int size, std::uint32_t ink)
    : CountdownText(width, height, Fonts::BOOGALOO) {
  fontSize(size);
  color(ink);
  wordWrap(false);
  autoScale(true);
}

void TimerLabel::start(std::int64_t secs, Callback<> atZero) {
  startSeconds(static_cast<double>(secs), {this, [this, atZero] {
                                             // The final text is set before `atZero` runs, so the
                                             // callback can still show another one with `end`.
                                             end(Dictio::upper("timesup"));
                                             atZero();
                                           }});
}

void TimerLabel::end(const std::string& label) {
  stop();
  text(label);
}

}  // namespace varlo
