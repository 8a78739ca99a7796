#pragma once

#include <filesystem>

#include "domain/texts/dictio.h"
#include "platform/files/text_table.h"
#include "platform/text/fonts.h"
#include "support/files.h"
#include "support/screens.h"

/// The base of tests that show screens with the game's own pictures, fonts and texts.
class Painted : public OnScreen {
 protected:
  /// `work` is the folder of the pictures in build/content: "work" for the program with one room,
  /// "work/rooms" for the app with many rooms.
  explicit Painted(const std::string& work = "work") {
    namespace fs = std::filesystem;
    std::string content = SOURCE_DIR "/build/content/";
    for (const auto& entry : fs::recursive_directory_iterator(content + work + "/m1x1")) {
      std::string path = entry.path().string();
      if (!path.ends_with(".xml")) continue;
      Pack::ME->loadTextureFromByteArrays(entry.path().stem(), readFile(path),
                                          readFile(path.substr(0, path.size() - 4) + "_E.atf"));
    }
    for (const auto& entry : fs::directory_iterator(content + "install/embeds/fonts")) {
      if (!entry.is_regular_file()) continue;
      platform::FontRegistry::ME->registerDeviceFont(entry.path().stem(), readFile(entry.path().string()));
    }
    speak("en_US");
  }

  /// Sets the language of everything that is drawn from now on, such as "pt_BR".
  static void speak(const std::string& language) {
    platform::File table(SOURCE_DIR "/build/content/static/texts/" + language);
    for (auto& [key, text] : platform::readTextTable(table)) domain::Dictio::put(key, text);
  }
};
