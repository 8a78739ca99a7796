#include "platform/scene/filter.h"
#include "platform/scene/leaves.h"
#include "platform/texture/bitmap.h"
#include "platform/texture/texture.h"
#include "support/display.h"

namespace platform {
namespace {

using enum Key;

Ref<Quad> quad(double width, double height, std::uint32_t color) {
  return std::make_shared<Quad>(width, height, color);
}

struct SceneTest : Display {};

TEST_F(SceneTest, NestsPlaces) {
  auto box = add(std::make_shared<Container>(), {{X, 100}, {Y, 50}, {SCALE, 2}});
  auto inner = quad(10, 10, 0xFF0000);
  inner->x(5);
  box->addChild(inner);
  EXPECT_COLOR(0xFF0000, pixel(111, 51));
  EXPECT_COLOR(0x000000, pixel(109, 51));
  EXPECT_COLOR(0xFF0000, pixel(129, 69));
  EXPECT_COLOR(0x000000, pixel(131, 69));
  inner->x(20);
  step();
  EXPECT_COLOR(0x000000, pixel(111, 51));
  EXPECT_COLOR(0xFF0000, pixel(141, 51));
  picture("nested");
}

}  // namespace
}  // namespace platform
