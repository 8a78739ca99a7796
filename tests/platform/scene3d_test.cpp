/*
 * Plays groups of flying meshes and pictures over the flat stage and checks the pixels, the events
 * they send and how their files are read. A small set of in-memory files stands behind the tests:
 * a group names a mesh, the mesh a material, and the material a bitmap, so the names have to
 * agree. The display tests start a group through one helper and let the clock run. The file tests
 * need no display: they read mismatched or damaged descriptions directly.
 */
#include "platform/scene3d/scene3d.h"

#include "platform/core/random.h"
#include "platform/gpu/gpu.h"
#include "platform/scene/leaves.h"
#include "platform/texture/bitmap.h"
#include "support/display.h"
#include "support/fuzz.h"

using namespace platform;

namespace {

/// A square of ten units that faces the camera.
constexpr std::string_view PLATE = R"(mtllib plate.mtl
usemtl surface
v -5 -5 0
v 5 -5 0
v 5 5 0
v -5 5 0
vt 0 0
vn 0 0 1
f 1/1/1 2/1/1 3/1/1 4/1/1
)";
constexpr std::string_view SURFACE =
    "newmtl surface\nmap_Kd red.png\nKa 1 1 1\nKs 0 0 0\nNs 9\nline 0 0 1 2\n";
// Two plates start 0.5 s apart and fly from left to right in 1.5 s, while a light stands still 200
// above the middle.
constexpr std::string_view GROUP = R"(<group collect="1" end="2">
<flight mesh="plate.obj" count="2" every="0.5" life="1.5" from="-100 0 0" to="100 0 0" size="4 4"/>
<flight picture="glow.png" delay="0.2" from="0 200 0" to="0 200 0" size="40 40"/></group>)";

// The defaults fit together, so a test can replace the mesh or the material and leave the rest
// intact. The text is copied, so the arguments may be temporaries.
SceneFiles files(std::string_view mesh = PLATE, std::string_view material = SURFACE) {
  SceneFiles files;
  files.data["plate.obj"].assign(mesh.begin(), mesh.end());
  files.data["plate.mtl"].assign(material.begin(), material.end());
  files.bitmaps["red.png"] = std::make_shared<Bitmap>(4, 4, false, 0xFFFF0000);
  files.bitmaps["glow.png"] = std::make_shared<Bitmap>(4, 4, false, 0xFF008000);
  return files;
}

class Scene3DTest : public Display {
 protected:
  Ref<ParticleGroup> play(std::string_view text) {
    auto group = ParticleGroup::read(text, files());
    // Listens before the start, so that no event is missed.
    group->occurred.listen({group.get(), [this](std::string_view name) { told += std::string(name) + " "; }});
    Scene3D::ME->addChild(group);
    juggler().add(*group);
    group->start();
    return group;
  }
  std::string told;
};

TEST_F(Scene3DTest, AGroupFliesOverThePictureAndTellsWhenItCollectsAndEnds) {
  add(std::make_shared<Quad>(768, 1024, 0x000080));
  auto group = play(GROUP);
  step(0.75);  // the first piece is half way, in the middle of the stage
  EXPECT_COLOR(0xFF0000, pixel(384, 512));
  // The second plate, a quarter of a second under way, is still about 67 to the left of the middle
  // and does not touch these points.
  EXPECT_COLOR(0x000080, pixel(384, 612));
  // Heights in the scene count upwards and pixels downwards, so 200 above the middle is 512 - 200
  // = 312.
  std::uint32_t lit = pixel(384, 312);
  EXPECT_COLOR(0x000080, lit & 0xFF00FF);
  EXPECT_GT(lit & 0xFF00, 0x3000U) << "a light is added to what lies behind it";
  // Brings the time to 0.95 s, just short of collect="1". The next step passes it at 1.05 s.
  step(0.2);
  EXPECT_EQ(told, "");
  step(0.1);
  EXPECT_EQ(told, "COLLECT ");
  step(2);
  EXPECT_EQ(told, "COLLECT END ");
  Scene3D::ME->removeChild(group);
  EXPECT_EQ(Scene3D::ME->numChildren(), 0);
}

TEST_F(Scene3DTest, APieceLeavesNothingBehind) {
  add(std::make_shared<Quad>(768, 1024, 0x000080));
  auto group = play(
      R"(<group><flight mesh="plate.obj" life="4" from="-300 300 0" to="300 -300 0" size="9 9"/></group>)");
  // Seven steps of 0.5 s end at 3.5 s, before the life of 4 s is over.
  for (int left = 7; left > 0; --left) {
    step(0.5);
    // it flies down the diagonal, so search it there
    double at = -300;
    while (at < 300 && pixel(384 + at, 512 + at) != 0xFF0000) ++at;
    ASSERT_LT(at, 300);
    EXPECT_COLOR(0xFF0000, pixel(384 + at + 40, 512 + at + 40)) << "the whole piece is there";
    EXPECT_COLOR(0x000080, pixel(384 + at - 60, 512 + at - 60));
  }
  Scene3D::ME->removeChild(group);
  step();
  for (double at = -380; at < 380; at += 20) EXPECT_COLOR(0x000080, pixel(384 + at, 512 + at));
}

TEST_F(Scene3DTest, WhatChangesBelowAFlightIsSeen) {
  Random::ME->seed(1);  // else the plate may be tilted so that it covers the corner
  auto place = [](double x, std::uint32_t color) {
    auto quad = std::make_shared<Quad>(40, 40, color);
    quad->x(x);
    return quad;
  };
  // Reads the window itself. `pixel` would draw the whole frame again.
  auto shown = [](int x) {
    auto found = Gpu::ME->read({nullptr, 768, 1024}, {x, 20, 1, 1});
    return std::uint32_t{found[0]} << 16 | std::uint32_t{found[1]} << 8 | found[2];
  };
  auto first = place(0, 0x00FF00), second = place(100, 0x00FF00);
  for (const auto& quad : {first, second}) add(quad);
  // The plate is 760 wide and begins about 132 below the top edge, so the quads at the top stay
  // uncovered.
  auto group = play(R"(<group><flight mesh="plate.obj" life="9" size="76 76"/></group>)");
  step(0.5);
  step(0.1);
  EXPECT_COLOR(0x00FF00, shown(20));
  first->color(0x0000FF);
  second->x(200);
  step(0.1);
  EXPECT_COLOR(0x0000FF, shown(20));
  // The second quad has moved from 100 to 200, so its old place has to be cleared and its new one
  // drawn.
  EXPECT_COLOR(0, shown(120));
  EXPECT_COLOR(0x00FF00, shown(220));
  Scene3D::ME->removeChild(group);
  first->color(0xFF0000);
  step();
  EXPECT_COLOR(0xFF0000, shown(20));
}

TEST_F(Scene3DTest, ComesBackAfterALossOfTheContext) {
  play(R"(<group><flight mesh="plate.obj" life="9" size="9 9"/></group>)");
  step(0.5);
  EXPECT_COLOR(0xFF0000, pixel(384, 512));
  Surface::ME->loseContext();
  // Lets a frame pass while the context is lost, which has to go by without harm.
  step();
  Surface::ME->restoreContext();
  step();
  EXPECT_COLOR(0xFF0000, pixel(384, 512));
}

TEST(Scene3DFilesTest, WhatDoesNotFitTogetherIsRefused) {
  auto group = [](std::string_view text, const SceneFiles& files) {
    return ParticleGroup::read(text, files);
  };
  EXPECT_THROW(group("<group", files()), Error);
  EXPECT_THROW(group(R"(<group><flight mesh="other.obj"/></group>)", files()), Error);
  // The number is well formed but far too large, and is refused when the file is read.
  EXPECT_THROW(group(R"(<group><flight mesh="plate.obj" count="1e9"/></group>)", files()), Error);
  EXPECT_THROW(group(R"(<group collect="2" end="1"/>)", files()), Error);
  // The faces refer to vertices that this mesh does not contain.
  EXPECT_THROW(group(GROUP, files("mtllib plate.mtl\nusemtl surface\nf 1/1/1 2/1/1 3/1/1")), Error);
  // The mesh asks for "surface", but the material file defines just "other".
  EXPECT_THROW(group(GROUP, files(PLATE, "newmtl other\nmap_Kd red.png")), Error);
}

TEST(Scene3DFilesTest, TakesDamagedFiles) {
  // Without a display fixture this starts by dropping the singletons that earlier tests may have
  // left.
  AnySingleton::resetAll();
  Fuzz({GROUP}).inputs(30'000).run([](Fuzz::Input input) {
    auto group = ParticleGroup::read(Fuzz::text(input), files());
    std::vector<MeshBatch> meshes;
    group->start();
    // The times add up to 0.1, 1.1 and 101.1 s: within the intact group, past its collect time and
    // long after its end.
    for (double time : {0.1, 1.0, 100.0}) {
      group->advanceTime(time);
      group->show(meshes, false);
    }
  });
  Fuzz({PLATE}).inputs(30'000).run(
      [](Fuzz::Input input) { Shape::read("plate.obj", files(Fuzz::text(input))); });
  Fuzz({SURFACE}).inputs(10'000).run(
      [](Fuzz::Input input) { Shape::read("plate.obj", files(PLATE, Fuzz::text(input))); });
}

}  // namespace
