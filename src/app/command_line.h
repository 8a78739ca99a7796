#pragma once

#include <string>
#include <vector>

#include "platform/app/app.h"

namespace app {

/// How the program was called.
struct CommandLine {
  static constexpr const char* HELP =
      "varlo [--rooms] [--host URL] [--screen WIDTHxHEIGHT[@DPI]] [LINK...]\n"
      "  --rooms        the whole app: a lobby, a store, missions, tournaments, a chat\n"
      "  --host URL     play on that server; without it the game starts one of its own\n"
      "  --screen SIZE  pretend to be a device with that screen: 1080x1920@480\n"
      "  --pictures     say for which class of screens the pictures must be made, and end\n"
      "  LINK           a link into the game: ...?goto=shop\n";

  /// Throws on an option that nobody knows, or one without its value.
  static CommandLine read(const std::vector<std::string>& arguments);

  /// Whether the servers run on this computer, where nobody pays with real money.
  bool hostIsLocal() const;

  std::string host;  ///< "" when the program plays its servers itself
  platform::Screen screen;
  std::vector<std::string> links;
  bool rooms = false;
  bool help = false;
  bool pictures = false;
};

}  // namespace app
