#include <charconv>
#include <iostream>
#include <string>

#include "host/local_host.h"

namespace {

constexpr const char* USAGE =
    "varlo-host [PORT] [PLAYERS]: the game's servers, on port 8000 with players.db, when it is told nothing "
    "else\n";

}  // namespace

/// The game's servers without a game: `varlo-host [PORT] [PLAYERS]`, for `varlo --host http://127.0.0.1:PORT`.
/// The content lies beside the program. Lines typed in rehearse what can go wrong; it ends with its input.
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
    host::LocalHost local({.port = port,
                           .players = count > 2 ? arguments[2] : "players.db",
                           .content = program.substr(0, program.rfind('/') + 1) + "static",
                           .tellCode = [](const std::string& address, const std::string& code) {
                             std::cout << "The code for " << address << " is " << code << std::endl;
                           }});
    std::cout << local.address() << "\n" << local.help() << std::flush;
    for (std::string line; std::getline(std::cin, line);) {
      if (!line.empty() && !local.obey(line)) std::cout << local.help() << std::flush;
    }
  } catch (const std::exception& error) {
    std::cerr << error.what() << std::endl;
    return 1;
  }
}
