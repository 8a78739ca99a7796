// Tests what the readers of picture descriptions, fonts and particles accept, and that damaged files do no
// harm.
#include <gtest/gtest.h>

#include "platform/core/error.h"
#include "platform/particles/particle_system.h"
#include "platform/text/fonts.h"
#include "platform/texture/atlas.h"
#include "support/fuzz.h"

using namespace platform;

namespace {

// The entries are not in the order of their names, and the tests index the result in file order: 0
// is the untrimmed picture, 1 the trimmed one.
constexpr std::string_view ATLAS = R"(<atlas>
<region name="kart_full0002" x="2" y="2" w="60" h="90"/>
<region name="kart_full0001" x="130" y="2" w="60" h="90" ox="5" oy="4" fw="70" fh="100"/>
</atlas>)";

// Has negative offsets and a kerning pair between its two characters, so that damage can hit signs
// and references to characters as well.
constexpr std::string_view FONT = R"(<font><info size="40"/><common lineHeight="48" base="38"/>
<pages><page id="0" file="x_0.png"/></pages>
<chars><char id="49" x="2" y="2" width="18" height="30" xoffset="1" yoffset="8" xadvance="21"/>
<char id="8364" x="22" y="2" width="18" height="30" xoffset="-1" yoffset="8" xadvance="20"/></chars>
<kernings><kerning first="49" second="8364" amount="-1"/></kernings></font>)";

constexpr std::string_view PARTICLES = R"(<particles maxNumParticles="40" lifespan="1" lifespanVariance="0.3"
emitterXVariance="20" emitAngle="270" emitAngleVariance="60" speed="140" gravityY="200" startSize="24" endSize="6"
startColor="#FFE080FF" endColor="#FF800000" blendMode="add"/>)";

TEST(ReadersTest, AtlasKeepsFramesOfTrimmedPictures) {
  auto regions = readAtlas(ATLAS);
  ASSERT_EQ(regions.size(), 2U);
  EXPECT_EQ(regions[0].frame, Rectangle{});
  EXPECT_EQ(regions[1].region, (Rectangle{130, 2, 60, 90}));
  // The offset changes its sign: ox="5" oy="4" put the frame's corner at -5, -4, and the 60 by 90
  // region lies within a frame of 70 by 100.
  EXPECT_EQ(regions[1].frame, (Rectangle{-5, -4, 70, 100}));
  EXPECT_THROW(readAtlas(R"(<atlas><region name="a" x="-1" y="0" w="5" h="5"/></atlas>)"), Error);
  // Refused because the region sticks out of its frame: offset 2 plus width 5 is 7, and the frame
  // is 6 wide.
  EXPECT_THROW(readAtlas(R"(<atlas><region name="a" x="0" y="0" w="5" h="5" ox="2" fw="6" fh="5"/></atlas>)"),
               Error);
}

TEST(ReadersTest, ParticlesReadEveryMember) {
  auto values = ParticleSystem::read(PARTICLES);
  EXPECT_EQ(values.maxNumParticles, 40);
  EXPECT_EQ(values.lifespanVariance, 0.3);
  EXPECT_EQ(values.emitterXVariance, 20);
  // The file writes the alpha last and the value holds it first, so #FFE080FF becomes 0xFFFFE080.
  // The end colour has alpha 0, which shows that the bytes are moved and not just copied.
  EXPECT_EQ(values.startColor, 0xFFFFE080);
  EXPECT_EQ(values.endColor, 0x00FF8000U);
  EXPECT_EQ(values.blendMode, BlendMode::ADD);
}

TEST(ReadersTest, TakesDamagedAtlases) {
  // The result is dropped, since damaged text has no expected value. What counts is how the reader
  // gets through it.
  Fuzz({ATLAS}).run([](Fuzz::Input input) { readAtlas(Fuzz::text(input)); });
}

TEST(ReadersTest, TakesDamagedBitmapFonts) {
  Fuzz({FONT}).run([](Fuzz::Input input) { BitmapFont::read(Fuzz::text(input)); });
}

TEST(ReadersTest, TakesDamagedParticles) {
  Fuzz({PARTICLES}).run([](Fuzz::Input input) { ParticleSystem::read(Fuzz::text(input)); });
}

}  // namespace
