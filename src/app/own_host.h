#pragma once

#include <memory>

#include "app/host_dialogs.h"
#include "app/startup_prompt.h"
#include "host/local_host.h"

namespace app {

/// Starts the program's own host. When it cannot keep the players, the player is told why and can try again,
/// because a game that forgets his coins would be useless. When his file is lost, damaged or older than its copy,
/// he is asked with what he wants to play on.
///
/// Returns null when he has left.
std::unique_ptr<host::LocalHost> startHost(HostDialogs& dialogs, StartupPrompt& prompt);

/// Tells the host which device its file of players belongs to. So the player has his account again when the
/// device has lost its id. Call this when the game has been launched, because it finds the id then, and
/// before its first turn, in which it may greet.
void introduceDevice(host::LocalHost& host);

}  // namespace app
