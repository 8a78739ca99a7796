/*
 * Checks how TextureAtlas cuts named pictures out of one page and how they appear on the stage.
 * The regions are written in pixels of the page, while images measure in stage units, so the
 * expected numbers depend on the scale of the page and the density of the region.
 */
#include "platform/texture/atlas.h"

#include "platform/scene/leaves.h"
#include "platform/texture/bitmap.h"
#include "platform/texture/drawing.h"
#include "support/display.h"

using namespace platform;

namespace {

struct Names : TextureRegistry {
  void registerTexture(const std::string& name, Ref<Texture> texture, TextureAtlas& atlas) override {
    known += name + "@" + atlas.name() + " ";
  }
  void unregister(const std::string&) override {}
  void reset() override {}
  std::string known;
};

class AtlasTest : public Display {
 protected:
  /// A texture with a red, a green and a blue square of 20 by 20 pixels each. Two pixels are one unit on the
  /// stage.
  Ref<Texture> page() {
    auto bitmap = std::make_shared<Bitmap>(64, 32, true, 0);
    Drawing(*bitmap)
        .fill(0xFF0000)
        .rect({0, 0, 20, 20})
        .fill(0x00FF00)
        .rect({20, 0, 20, 20})
        .fill(0x0000FF)
        .rect({40, 0, 20, 20});
    return Texture::fromBitmap("page", bitmap, {.scale = 2});
  }
};

TEST_F(AtlasTest, KeepsFullSizesAndDensities) {
  Names names;
  TextureAtlas atlas("zavi0", &names, page(), R"(<atlas>
      <region name="ball0010" x="40" y="0" w="20" h="20" density="0.5"/>
      <region name="ball0002" x="20" y="0" w="20" h="20" ox="10" oy="20" fw="60" fh="40"/>
      <region name="a" x="0" y="0" w="20" h="20"/></atlas>)");
  // The names come sorted, although the XML lists ball0010 first.
  EXPECT_EQ(names.known, "a@zavi0 ball0002@zavi0 ball0010@zavi0 ");
  EXPECT_EQ(atlas.getNames("ball"), (std::vector<std::string>{"ball0002", "ball0010"}));
  // A name must match fully; b is only the beginning of two names.
  EXPECT_EQ(atlas.getTexture("b"), nullptr);

  auto trimmed = add(std::make_shared<Image>(atlas.getTexture("ball0002")));
  auto coarse = add(std::make_shared<Image>(atlas.getTexture("ball0010")), {{Key::X, 100}});
  atlas.dispose();  // frees the atlas; images on the stage must keep their pictures
  step();
  // The full size of 60 by 40 pixels gives 30 by 20 units. The green square starts at 10, 20
  // pixels, so it fills x from 5 to 15 and y from 10 to 20, with nothing drawn around it.
  EXPECT_EQ(trimmed->width(), 30);
  EXPECT_EQ(trimmed->height(), 20);
  EXPECT_COLOR(0x000000, pixel(3, 15));
  EXPECT_COLOR(0x00FF00, pixel(7, 12));
  EXPECT_COLOR(0x00FF00, pixel(13, 18));
  EXPECT_COLOR(0x000000, pixel(17, 15));
  // Density 0.5 halves the 2 pixels per unit, so 20 pixels become 20 units, from x 100 to 120.
  EXPECT_EQ(coarse->width(), 20);
  EXPECT_COLOR(0x0000FF, pixel(102, 2));
  EXPECT_COLOR(0x0000FF, pixel(117, 17));
  EXPECT_COLOR(0x000000, pixel(122, 2));
}

TEST_F(AtlasTest, RefusesPicturesBesideThePage) {
  // The region would end at pixel 70, but the page is 64 wide.
  EXPECT_THROW(
      TextureAtlas("a", nullptr, page(), R"(<atlas><region name="b" x="50" y="0" w="20" h="20"/></atlas>)"),
      Error);
}

}  // namespace
