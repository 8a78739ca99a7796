/*
 * Opens the pictures, fonts, effects and movies that the build has put under CONTENT, using the
 * platform's own readers, so the content must be built before these tests run. filesIn finds the
 * files by folder and ending, and each test walks through them and names the file that fails.
 * Pictures for different displays are compared in stage units, not in pixels.
 */
#include <filesystem>
#include <map>

#include "platform/particles/particle_system.h"
#include "platform/scene/leaves.h"
#include "platform/text/fonts.h"
#include "platform/texture/atlas.h"
#include "platform/zip/inflate.h"
#include "support/display.h"
#include "support/files.h"

namespace {

using namespace platform;
using enum Key;
namespace fs = std::filesystem;

const std::string CONTENT = SOURCE_DIR "/build/content/";

std::string text(const fs::path& path) {
  auto bytes = readFile(path);
  return {bytes.begin(), bytes.end()};
}

std::vector<fs::path> filesIn(const std::string& folder, std::string_view ending) {
  std::vector<fs::path> found;
  for (const auto& entry : fs::recursive_directory_iterator(CONTENT + folder)) {
    if (entry.path().string().ends_with(ending)) found.push_back(entry.path());
  }
  // Without this check, a loop over no files would pass without testing anything.
  EXPECT_FALSE(found.empty()) << ending;
  return found;
}

/// Loads the built pictures with the game's own readers.
class ContentTest : public Display {
 protected:
  /// Loads all pictures that are made for one size of display, such as "m1x1". Returns them by name.
  std::map<std::string, Ref<Texture>> pictures(const std::string& screen, const std::string& suffix,
                                               double scale) {
    std::map<std::string, Ref<Texture>> all;
    for (const auto& path : filesIn("work/" + screen, suffix + ".xml")) {
      // The page stands beside its XML: a name ending in _M1.xml leads to one ending in _M1_E.atf.
      std::string page = path.string().substr(0, path.string().size() - 4) + "_E.atf";
      auto texture = Texture::fromBytes(path.stem(), readFile(page), scale);
      // Width and height are in units, so the scale counts twice: 100 by 50 units at scale 2 are
      // 20,000 pixels. The sum grows with each call, and the caller sets it back.
      pixels += texture->width() * texture->height() * scale * scale;
      TextureAtlas atlas(path.stem(), nullptr, texture, text(path));
      for (const std::string& name : atlas.getNames()) {
        // emplace keeps the first picture of a name and reports false for a second one.
        EXPECT_TRUE(all.emplace(name, atlas.getTexture(name)).second) << name << " stands in two atlases";
      }
    }
    return all;
  }

  double pixels = 0;
};

TEST_F(ContentTest, PicturesHaveOneSizeOnAllScreens) {
  auto plain = pictures("m1x1", "_M1", 1);
  // The limit below is meant for the fine pictures alone.
  pixels = 0;
  auto fine = pictures("m1x2", "_M12x", 2);
  EXPECT_LT(pixels, 20e6) << "decoding them would hold up the start";
  // Equal counts, together with finding each plain name among the fine ones, prove that both sets
  // have the same names.
  ASSERT_EQ(plain.size(), fine.size());
  for (const auto& [name, texture] : plain) {
    ASSERT_TRUE(fine.contains(name)) << name;
    EXPECT_NEAR(texture->width(), fine.at(name)->width(), 1) << name;
    EXPECT_NEAR(texture->height(), fine.at(name)->height(), 1) << name;
  }

  // A sheet for people to look at, with the room's pictures as the game draws them.
  double x = 0, y = 0, tallest = 0;
  for (const auto& [name, texture] : fine) {
    if (texture->width() > 350 || name.find("00") != std::string::npos) continue;
    // A picture that would pass the right edge at 768 starts a new row, below the tallest one of
    // the row before.
    if (x + texture->width() > 768) x = 0, y += tallest, tallest = 0;
    add(std::make_shared<Image>(texture), {{X, x}, {Y, y}});
    x += texture->width();
    tallest = std::max(tallest, texture->height());
  }
  step();
  picture("content");
}

TEST_F(ContentTest, EveryFontHoldsItsDigits) {
  for (const auto& path : filesIn("work/m1x2", ".fnt")) {
    auto font = BitmapFont::read(text(path));
    for (char32_t digit = U'0'; digit <= U'9'; ++digit) {
      ASSERT_TRUE(font.characters.contains(digit)) << path;
      // A digit without an advance would be drawn over by the next one.
      EXPECT_GT(font.characters.at(digit).advance, 0) << path;
    }
  }
  // The ending matches both ttf and otf files.
  for (const auto& path : filesIn("install/embeds/fonts", "tf")) {
    EXPECT_NO_THROW(FontRegistry::ME->registerDeviceFont(path.stem(), readFile(path))) << path;
  }
}

TEST_F(ContentTest, TheDevicesOwnFontsHoldWhatPeopleRead) {
  // Besides these currency signs, the loops add the ranges U+00C0 to U+017F and U+0400 to U+045F.
  std::u32string needed = U"€£¥₡₪₱₫₹₩₦৳₲₸₺₽";
  for (char32_t letter = 0xC0; letter < 0x180; ++letter) needed += letter;   // Latin with accents
  for (char32_t letter = 0x400; letter < 0x460; ++letter) needed += letter;  // Cyrillic
  for (char32_t letter : needed) {
    EXPECT_TRUE(FontRegistry::ME->fallback(letter, {}).face) << std::hex << static_cast<unsigned>(letter);
  }
}

TEST_F(ContentTest, EveryEffectStartsAndEnds) {
  for (const auto& path : filesIn("install/embeds/particles", ".pex")) {
    // replace_extension changes the path it is called on, so it works on a copy and path still
    // leads to the .pex file.
    auto picture = path;
    auto system = add(std::make_shared<ParticleSystem>(
        text(path), Texture::fromBytes(path.stem(), readFile(picture.replace_extension(".png")))));
    system->start(1);
    int most = 0;
    // 400 steps of a sixtieth of a second are about 6.7 seconds. By then the last particle must be
    // gone, so an effect that never ends fails here.
    for (int frame = 0; frame < 400; ++frame) {
      system->advanceTime(1 / 60.0);
      most = std::max(most, system->numParticles());
    }
    EXPECT_GT(most, 0) << path;
    EXPECT_EQ(system->numParticles(), 0) << path;
  }
}

TEST_F(ContentTest, MoviesUnpack) {
  for (const auto& entry : fs::recursive_directory_iterator(CONTENT + "install/commons")) {
    if (entry.is_directory() || entry.path().extension() == ".png") continue;
    // inflated also refuses bytes after the end of the stream, so each file must be exactly one
    // stream.
    EXPECT_TRUE(inflated(readFile(entry.path()))) << entry.path();
  }
}

}  // namespace
