/*
 * Turns the program's arguments into a `CommandLine`, and judges from the host it holds whether
 * the servers are on this computer.
 */
#include "app/command_line.h"

#include "platform/core/error.h"

namespace app {

CommandLine CommandLine::read(const std::vector<std::string>& arguments) {
  CommandLine line;
  for (std::size_t i = 1; i < arguments.size(); ++i) {
    const auto& argument = arguments[i];
    // Advances `i`, so the loop passes over the value. `argument` still refers to the option,
    // which the error can therefore name.
    auto value = [&] {
      if (++i == arguments.size()) throw platform::Error(argument + " needs a value");
      return arguments[i];
    };
    if (argument == "--host") {
      line.host = value();
      while (line.host.ends_with('/')) line.host.pop_back();
    } else if (argument == "--screen") {
      line.screen = platform::Screen::parse(value());
    } else if (argument == "--rooms") {
      line.rooms = true;
    } else if (argument == "--make") {
      line.maker = value();
    } else if (argument == "--help" || argument == "-h") {
      line.help = true;
    } else if (argument.starts_with('-')) {
      throw platform::Error("unknown option " + argument + "; --help names them all");
    } else {
      line.links.push_back(argument);
    }
  }
  return line;
}

bool CommandLine::hostIsLocal() const {
  std::string_view named = host;
  if (named.starts_with("http://")) named.remove_prefix(7);
  for (std::string_view local : {"127.0.0.1", "localhost"}) {
    if (!named.starts_with(local)) continue;
    auto port = named.substr(local.size());
    // Only a port may follow the name: `localhost:8080` leaves `:8080` and is local, while
    // `localhost.example` leaves `.example` and is not.
    return port.empty() || (port[0] == ':' && port.find_first_not_of("0123456789", 1) == port.npos);
  }
  return host.empty();
}

}  // namespace app
