/*
 * Turns text into a screen in one pass from left to right, and throws unless the whole text fits
 * the form.
 */
#include <charconv>

#include "platform/app/app.h"

namespace platform {

Screen Screen::parse(std::string_view text) {
  Screen screen;
  const char* at = text.data();
  const char* end = at + text.size();
  auto number = [&](auto& value) {
    auto [stop, error] = std::from_chars(at, end, value);
    at = stop;
    return error == std::errc() && value > 0;
  };
  auto sign = [&](char c) { return at != end && *at++ == c; };
  // Each step moves `at`, so the order matters: 1080x1920 ends early and keeps the default dpi,
  // while 1080x1920@ fails for want of a number.
  bool good = number(screen.width) && sign('x') && number(screen.height) &&
              (at == end || (sign('@') && number(screen.dpi))) && at == end;
  if (!good || screen.width > 16384 || screen.height > 16384 || screen.dpi > 16384) {
    throw Error("a screen is written like 1080x1920@480, not " + std::string(text));
  }
  return screen;
}

}  // namespace platform
