/*
 * Adds up the skipped seconds in one database row and reads them back at the start.
 */
#include "host/clock.h"

#include <chrono>

namespace host {

namespace {
std::int64_t millisOfThisComputer() {
  using namespace std::chrono;
  return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}
}  // namespace

Clock::Clock(Database& database, std::function<std::int64_t()> source)
    : database_(database), source_(source ? std::move(source) : millisOfThisComputer) {
  database_.table("clock(id INTEGER PRIMARY KEY, passed INTEGER NOT NULL)");
  passed_ = database_.number("SELECT passed FROM clock");
}

void Clock::pass(std::int64_t seconds) {
  // The fixed id keeps a single row. Storing comes first, so `passed_` stays as it was if that
  // throws.
  database_.run("REPLACE INTO clock(id, passed) VALUES(1, ?)", {passed_ + seconds});
  passed_ += seconds;
}

}  // namespace host
