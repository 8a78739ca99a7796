#include <charconv>
#include <iostream>
#include <sstream>
#include <string>

#include "host/local_host.h"

namespace {

constexpr const char* USAGE =
    "varlo-host [PORT] [PLAYERS]: the game's servers, on port 8000 with players.db, when it is told nothing "
    "else\n";

constexpr const char* HELP =
    "late [MS] | cut | refuse | twice   what happens to every answer from now on;\n"
    "                                   with a share behind it, to some: cut 0.3\n"
    "maintenance                        players hear that the servers rest\n"
    "publish                            the content has changed\n"
    "fine                               all is well again\n";

/// One line of the console; false when it makes no sense.
bool obey(host::LocalHost& local, const std::string& line) {
  std::istringstream words(line);
  std::string command;
  words >> command;
  double share = 1;
  if (command == "late") {
    int delay = 1000;
    if (words >> delay) local.server.faults.delay(delay);
    local.server.faults.some(host::Fault::LATE, 1);
  } else if (command == "cut" || command == "refuse" || command == "twice") {
    words >> share;
    auto fault = command == "cut"      ? host::Fault::CUT
                 : command == "refuse" ? host::Fault::REJECTED
                                       : host::Fault::TWICE;
    local.server.faults.some(fault, words || words.eof() ? share : 1);
  } else if (command == "maintenance") {
    local.maintenance(true);
  } else if (command == "publish") {
    local.publishContent();
  } else if (command == "fine") {
    local.server.faults.none();
    local.maintenance(false);
  } else {
    return false;
  }
  return true;
}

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
                           .content = program.substr(0, program.rfind('/') + 1) + "static"});
    std::cout << local.address() << "\n" << HELP << std::flush;
    for (std::string line; std::getline(std::cin, line);) {
      if (!line.empty() && !obey(local, line)) std::cout << HELP << std::flush;
    }
  } catch (const std::exception& error) {
    std::cerr << error.what() << std::endl;
    return 1;
  }
}
