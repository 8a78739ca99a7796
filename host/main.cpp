#include <charconv>
#include <filesystem>
#include <iostream>
#include <string>

#include <unistd.h>

#include "host/local_host.h"
#include "host/printer.h"
#include "platform/core/error.h"
#include "platform/files/file.h"

namespace {

constexpr const char* USAGE = R"(varlo-host [PORT] [PLAYERS]: the game's servers.
PORT is 8000 when none is given. PLAYERS is the file that keeps the players; without one they are kept
in ~/.local/share/varlo-host.
)";

/// How long a new host waits for a stopped one to end. Both use the same file of players, so they must not
/// run at the same time.
constexpr double SECONDS_FOR_THE_LAST_HOST = 1;

/// Returns the file where players are stored by default. Throws when another running varlo-host uses it.
std::string ownPlayers() {
  const auto& folders = *platform::Folders::ME;
  if (!folders.claim(SECONDS_FOR_THE_LAST_HOST))
    throw platform::Error("Another varlo-host is running, and has the players in " +
                          folders.storage.string() +
                          ". To run a second one, name a port and a file: varlo-host 8001 players.db");
  return folders.storage / "players.db";
}

/// The first versions kept the players in the current folder. Says so when some are still there, because they
/// would seem lost.
void mentionFormerPlayers(int port) {
  const char* former = "players.db";
  std::error_code missing;
  if (!std::filesystem::exists(former, missing) ||
      std::filesystem::equivalent(former, platform::Folders::ME->storage / former, missing))
    return;
  std::cout << "The players in this folder's players.db are not in use. To play with them: varlo-host "
            << port << " players.db" << std::endl;
}

}  // namespace

/// Runs the game's servers as a separate program, which reads commands until its input ends. To play on these
/// servers, start `varlo --host http://127.0.0.1:8000`.
int main(int count, char** arguments) {
  int port = 8000;
  if (count > 1) {
    std::string_view wanted = arguments[1];
    auto [end, error] = std::from_chars(wanted.data(), wanted.data() + wanted.size(), port);
    if (error != std::errc() || end != wanted.data() + wanted.size() || port < 0 || port > 65535 ||
        count > 3) {
      std::cerr << USAGE;
      return wanted == "--help" ? 0 : 1;
    }
  }
  try {
    std::string program = arguments[0];
    host::Printer output(STDOUT_FILENO), errors(STDERR_FILENO);
    host::LocalHost local(
        {.port = port,
         .players = count > 2 ? arguments[2] : ownPlayers(),
         .content = program.substr(0, program.rfind('/') + 1) + "static",
         .tellCode =
             [&](const host::SentCode& code) {
               output.print("The code for " + code.address + " is " + code.digits);
             },
         .tellTrouble =
             [&](const std::string& reason) { errors.print("The players cannot be saved: " + reason); }});
    std::cout << local.address() << "\n" << local.help() << std::flush;
    if (count <= 2) mentionFormerPlayers(port);
    for (std::string line; std::getline(std::cin, line);) {
      if (!line.empty() && !local.obey(line)) std::cout << local.help() << std::flush;
    }
  } catch (const std::exception& error) {
    std::cerr << error.what() << std::endl;
    return 1;
  }
}
