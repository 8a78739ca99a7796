#pragma once

#include <filesystem>

#include "support/files.h"
#include "support/screens.h"

/// Screens with the game's own pictures and fonts, for people to look at.
class Painted : public Screens {
 protected:
  Painted() {
    namespace fs = std::filesystem;
    const std::string content = SOURCE_DIR "/build/content/";
    for (const auto& entry : fs::recursive_directory_iterator(content + "work/m1x1")) {
      const std::string path = entry.path().string();
      if (!path.ends_with(".xml")) continue;
      auto description = readFile(path);
      auto texture =
          platform::Texture::fromBytes(entry.path().stem(), readFile(path.substr(0, path.size() - 4) + "_E.atf"));
      platform::TextureAtlas atlas(entry.path().stem(), nullptr, texture, platform::textOf(description));
      for (const auto& name : atlas.getNames()) view::AssetsAggregator::ME->enter(name, atlas.getTexture(name));
    }
    for (const auto& entry : fs::directory_iterator(content + "install/embeds/fonts")) {
      if (!entry.is_regular_file()) continue;
      platform::FontRegistry::ME->registerDeviceFont(entry.path().stem(), readFile(entry.path().string()));
    }
  }
};
