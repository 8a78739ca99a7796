#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/app/app.h"

namespace app {

/// The options of the command line.
struct CommandLine {
  static constexpr const char* HELP =
      "varlo [--rooms] [--host URL] [--screen WIDTHxHEIGHT[@DPI]] [LINK...]\n"
      "  --rooms        the whole app: a lobby, a store, missions, tournaments, a chat\n"
      "  --host URL     play on that server; without it the game starts one of its own\n"
      "  --screen SIZE  pretend to be a device with that screen: 1080x1920@480; else it suits the display\n"
      "  --make COMMAND how to make pictures that are missing; ./run knows it\n"
      "  LINK           a link into the game, also while it is open: ...?goto=shop\n";

  /// Reads the options. Throws for an unknown option or a missing value.
  static CommandLine read(const std::vector<std::string>& arguments);

  /// Whether the servers run on this computer, where no real money is used.
  bool hostIsLocal() const;

  std::string host;                        ///< the server's address; "" when the program runs its own host
  std::optional<platform::Screen> screen;  ///< without one, the screen suits the display
  std::vector<std::string> links;
  std::string maker;  ///< the command that makes missing pictures; "" when there is none
  bool rooms = false;
  bool help = false;
};

}  // namespace app
