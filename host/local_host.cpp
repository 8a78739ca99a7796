/*
 * Builds the running host out of players, server and backend, and connects the console to them.
 * The constructor registers the console commands, then the features, then the content pages. A
 * typed line goes through `obey` to the backend, which runs the matching lambda from
 * `serveConsole`. That lambda sets the server's faults or calls a public method such as `pass`,
 * which tests can also call directly.
 */
#include "host/local_host.h"

#include <fstream>

#include "host/features/features.h"

namespace host {

LocalHost::LocalHost(const Options& options)
    : players(options.players), server(options.port), backend(server, players, options) {
  // the server is already running, so keep requests waiting until all handlers are registered
  auto held = server.hold();
  serveConsole();
  backend.database.together([&] {
    // No program can go on with a session from before, because it would not find this host's new port. So the
    // sessions of closed games end here.
    if (options.port == 0) players.closeAllSessions();
// Turns the feature list into one `serve` call each. The gateway expands the same list into
// `define` calls, so a listed feature needs both functions.
#define FEATURE(name) serve##name(backend);
    HOST_FEATURES(FEATURE)
#undef FEATURE
  });
  serveContent();
}

void LocalHost::serveContent() {
  server.files(backend.content);
  for (const char* page :
       {"/mobile/singles/zavi/android/v21.03/version.txt", "/mobile/android/v21.23/version.txt"}) {
    server.page(page, [this, page](const auto&) {
      // Read anew for each request. A missing file counts as 0; a file with 7 gives 9 after two
      // calls of `publishContent`.
      int built = 0;
      std::ifstream(backend.content + page) >> built;
      return Server::Page{std::to_string(built + published_)};
    });
  }
}

void LocalHost::serveConsole() {
  backend.command("late [MS]", "every answer comes late from now on", [this](std::istream& words) {
    if (int delay = 0; words >> delay) server.faults.delay(delay);
    server.faults.some(Fault::LATE, 1);
    return true;
  });
  auto rehearse = [this](const char* usage, const char* meaning, Fault fault) {
    backend.command(usage, meaning, [this, fault](std::istream& words) {
      double share = 0;
      // Without a readable number, every answer is affected.
      server.faults.some(fault, words >> share ? share : 1);
      return true;
    });
  };
  rehearse("cut [SHARE]", "every answer is cut off, or some: cut 0.3", Fault::CUT);
  rehearse("refuse [SHARE]", "the same with refusals", Fault::REJECTED);
  rehearse("twice [SHARE]", "the same with answers that come twice", Fault::TWICE);
  backend.command("maintenance", "players hear that the servers rest", [this](std::istream&) {
    maintenance(true);
    return true;
  });
  backend.command("fine", "all is well again", [this](std::istream&) {
    // The clock and the content's version stay as they are.
    server.faults.none();
    maintenance(false);
    return true;
  });
  backend.command("publish", "the content has changed", [this](std::istream&) {
    publishContent();
    return true;
  });
  backend.command("pass HOURS", "the host's clock runs ahead, for good", [this](std::istream& words) {
    constexpr double TEN_YEARS = 24 * 3650;
    double hours = 0;
    // Checked before the cast, which drops fractions of a second: 0.5 hours become 1800 seconds.
    if (!(words >> hours) || hours <= 0 || hours > TEN_YEARS) return false;
    pass(static_cast<std::int64_t>(hours * Clock::HOUR));
    return true;
  });
}

bool LocalHost::obey(const std::string& line) {
  // Commands such as `maintenance` hold the server again inside this hold, so holds must nest
  // within a thread.
  auto held = server.hold();
  return backend.obey(line);
}

void LocalHost::maintenance(bool on) {
  auto held = server.hold();
  backend.maintenance = on;
}

void LocalHost::publishContent() {
  auto held = server.hold();
  ++published_;
}

void LocalHost::pass(std::int64_t seconds) {
  auto held = server.hold();
  backend.clock.pass(seconds);
}

}  // namespace host
