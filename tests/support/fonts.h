#pragma once

#include "platform/text/fonts.h"
#include "support/files.h"

/// Registers fonts for tests: "PTSans", "PTSans-Bold", "OpenSansBold", and one that replaces missing fonts.
inline void registerTestFonts() {
  auto& fonts = *platform::FontRegistry::ME;
  std::string folder = "/usr/share/fonts/truetype/";
  fonts.registerDeviceFont("PTSans", readFile(folder + "paratype/PTS55F.ttf"));
  fonts.registerDeviceFont("PTSans-Bold", readFile(folder + "paratype/PTS75F.ttf"));
  fonts.registerDeviceFont("OpenSansBold", readFile(folder + "open-sans/OpenSans-Bold.ttf"));
  fonts.registerSystemFont(readFile(folder + "dejavu/DejaVuSans-Bold.ttf"));
  fonts.registerSystemFont(readFile(folder + "dejavu/DejaVuSans.ttf"));
}
