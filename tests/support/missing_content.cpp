#include "support/missing_content.h"

#include <filesystem>

#include <gtest/gtest.h>

#include "platform/files/text_table.h"

using platform::Missing;

namespace {

MissingContent* watching = nullptr;

const char* wordFor(Missing::Kind kind) {
  constexpr const char* WORDS[] = {"text", "picture", "particle", "font", "sound"};
  return WORDS[kind];
}

/// The names of all texts, pictures, particles, fonts and sounds in the build folder.
class BuiltContent {
 public:
  static bool has(Missing::Kind kind, const std::string& name) {
    static const BuiltContent built;
    if (built.names_.contains({kind, name})) return true;
    // The game asks for the announcer's sounds with a prefix for voice and language, such as `LOC_M_EN_`. The
    // names of the sound files have no such prefix, so search without it.
    auto gap = name.find('_');
    bool prefixed = gap != name.npos && name.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZ") == gap;
    return kind == Missing::SOUND && prefixed && built.isLine(name.substr(gap + 1));
  }

 private:
  BuiltContent() {
    const std::filesystem::path content = SOURCE_DIR "/build/content";
    for (auto& [key, text] : platform::readTextTable(platform::File(content / "install/texts/en_US"))) {
      names_.emplace(Missing::TEXT, key);
    }
    for (const char* folder : {"install", "work/m1x1", "work/rooms/m1x1", "work/sounds"}) {
      for (const auto& entry : std::filesystem::recursive_directory_iterator(content / folder))
        add(entry.path());
    }
  }

  void add(const std::filesystem::path& file) {
    std::string name = file.stem(), ending = file.extension();
    if (ending == ".xml") addAtlas(file);
    if (ending == ".pex") names_.emplace(Missing::PARTICLE, name);
    if (ending == ".ttf" || ending == ".otf") names_.emplace(Missing::FONT, name);
    if (ending == ".fnt") addBitmapFont(name.substr(0, name.rfind('_')));
    if (ending == ".mp3") names_.emplace(Missing::SOUND, name);
    if (ending == ".mp3" && file.parent_path().string().ends_with("male")) lines_.insert(name + "_CLASS");
  }

  /// Adds the pictures of an atlas, and the movies that consist of them.
  void addAtlas(const std::filesystem::path& file) {
    constexpr std::string_view START = "<region name=\"";
    std::string atlas(platform::textOf(platform::File(file).read()));
    for (auto at = atlas.find(START); at != atlas.npos; at = atlas.find(START, at)) {
      at += START.size();
      std::string name = atlas.substr(at, atlas.find('"', at) - at);
      names_.emplace(Missing::PICTURE, name.substr(0, name.find_last_not_of("0123456789") + 1));
      names_.emplace(Missing::PICTURE, name);
    }
  }

  /// Adds a font under the name of its file, and under the same name without underscores. The game uses both.
  void addBitmapFont(std::string name) {
    names_.emplace(Missing::FONT, name);
    std::erase(name, '_');
    names_.emplace(Missing::FONT, name);
  }

  bool isLine(const std::string& rest) const {
    auto gap = rest.find('_');
    return lines_.contains(rest) || (gap != rest.npos && isLine(rest.substr(gap + 1)));
  }

  std::set<std::pair<Missing::Kind, std::string>> names_;
  std::set<std::string> lines_;
};

}  // namespace

MissingContent::MissingContent() {
  watching = this;
  Missing::watcher = [](Missing::Kind kind, std::string_view name) { watching->missed_.emplace(kind, name); };
}

MissingContent::~MissingContent() {
  Missing::watcher = nullptr;
  check();
}

void MissingContent::allow(Missing::Kind kind, std::initializer_list<std::string_view> names) {
  for (auto name : names) allowed_.emplace(kind, name);
}

void MissingContent::check() {
  for (const auto& [kind, name] : std::exchange(missed_, {})) {
    if (allowed_.contains({kind, name}) || allowed_.contains({kind, "*"})) continue;
    bool built = BuiltContent::has(kind, name);
    if (built && !mustBeLoaded_) continue;
    ADD_FAILURE() << "The game asked for the " << wordFor(kind) << " \"" << name << "\", which "
                  << (built ? "it had not loaded" : "is not in assets/")
                  << ". A test that means this says so with `missingContent.allow`.";
  }
}
