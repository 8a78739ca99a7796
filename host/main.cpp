#include <csignal>
#include <iostream>
#include <string>

#include "host/local_host.h"

/// The game's servers without a game: `varlo-host [port] [players.db]`. The content lies beside the program.
int main(int count, char** arguments) {
  sigset_t ends;
  sigemptyset(&ends);
  sigaddset(&ends, SIGINT);
  sigaddset(&ends, SIGTERM);
  pthread_sigmask(SIG_BLOCK, &ends, nullptr);  // the server's threads leave these to this one
  try {
    std::string program = arguments[0];
    host::LocalHost local({.port = count > 1 ? std::stoi(arguments[1]) : 8000,
                           .players = count > 2 ? arguments[2] : "players.db",
                           .content = program.substr(0, program.rfind('/') + 1) + "static"});
    std::cout << local.address() << std::endl;
    int which = 0;
    sigwait(&ends, &which);
  } catch (const std::exception& error) {
    std::cerr << error.what() << std::endl;
    return 1;
  }
}
