#pragma once

#include <optional>

#include "app/command_line.h"
#include "app/startup_prompt.h"

namespace app {

/// Chooses the screen to simulate, and has the pictures for it made if `./run` has said how. While that goes on,
/// and when it fails, the game can be played with the usual pictures.
///
/// Returns nothing when the player has left, or when there are no pictures at all, which he is told.
std::optional<platform::Screen> chooseScreen(const CommandLine& line, StartupPrompt& prompt);

}  // namespace app
