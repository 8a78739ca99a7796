/*
 * Builds small scenes, lets a frame be drawn and reads single pixels back, to compare them with
 * colours worked out by hand. SceneTest::expect() does the drawing and the comparing, so a test
 * changes its objects and then names the spots that matter. Spots usually lie one or two pixels on
 * either side of an edge, which pins down both the place and the size of a shape. Where no colours
 * can be worked out, with random scenes, two whole screenshots of the same scene drawn in
 * different ways must be equal. Those tests seed the shared random generator first, so a failure
 * comes again with the same scene.
 */
#include <deque>

#include "platform/core/random.h"
#include "platform/gpu/gpu.h"
#include "platform/scene/filter.h"
#include "platform/scene/leaves.h"
#include "platform/texture/bitmap.h"
#include "platform/texture/drawing.h"
#include "platform/texture/texture.h"
#include "support/display.h"

namespace platform {
namespace {

using enum Key;

// These have no alpha byte. A bitmap wants one, so 0xFF000000 is added wherever a colour goes into
// setPixel32.
constexpr std::uint32_t RED = 0xFF0000, GREEN = 0x00FF00, BLUE = 0x0000FF, WHITE = 0xFFFFFF, BLACK = 0;

// Gives a quad that is not yet in the scene. It can therefore serve as a child, as a mask or as
// something to draw into a texture.
Ref<Quad> quad(double width, double height, std::uint32_t color, const Props& props = {}) {
  auto made = std::make_shared<Quad>(width, height, color);
  apply(*made, props);
  return made;
}

/// Four coloured quarters of 8 by 8 pixels: red and green above, blue and white below.
Ref<Texture> quarters(const Texture::Options& options = {}) {
  // Each call makes a bitmap and a texture of its own. Tests that need several different textures
  // with equal pictures rely on this.
  auto bitmap = std::make_shared<Bitmap>(16, 16);
  for (int y = 0; y < 16; ++y) {
    for (int x = 0; x < 16; ++x) {
      bitmap->setPixel32(x, y, 0xFF000000 | (y < 8 ? (x < 8 ? RED : GREEN) : (x < 8 ? BLUE : WHITE)));
    }
  }
  return Texture::fromBitmap("quarters", bitmap, options);
}

struct SceneTest : Display {
  struct Spot {
    double x, y;
    std::uint32_t color;
  };
  // Draws a frame before it looks, so changes made just before the call already count. The colours
  // may differ a little, because blending and smoothing round.
  void expect(std::initializer_list<Spot> spots) {
    step();
    for (auto [x, y, color] : spots) EXPECT_TRUE(near(color, pixel(x, y))) << "at " << x << ", " << y;
  }
};

TEST_F(SceneTest, NestsPlacesAndAlpha) {
  // The inner quad begins at 100 + 2 * 5 = 110 and is 2 * 10 = 20 pixels wide, so it covers 110 to
  // 130 across and 50 to 70 down. With its x at 20 it begins at 140.
  auto box = add(std::make_shared<Container>(), {{X, 100}, {Y, 50}, {SCALE, 2}});
  auto inner = quad(10, 10, RED, {{X, 5}});
  box->addChild(inner);
  expect({{111, 51, RED}, {109, 51, BLACK}, {129, 69, RED}, {131, 69, BLACK}});
  inner->x(20);
  expect({{111, 51, BLACK}, {141, 51, RED}});
  // The alphas of parent and child multiply: 0.5 * 0.5 leaves a quarter of the red, which is 0x40.
  box->alpha(0.5);
  inner->alpha(0.5);
  expect({{141, 51, 0x400000}});
  box->visible(false);
  expect({{141, 51, BLACK}});
}

TEST_F(SceneTest, MirrorsAndTurnsPictures) {
  auto upright = add(std::make_shared<Image>(quarters()), {{X, 10}, {Y, 10}});
  // Mirrored at its left edge, the picture extends from 60 back to 44, so red is now on the right.
  add(std::make_shared<Image>(quarters()), {{X, 60}, {Y, 10}, {SCALE_X, -1}});
  // Turned about its centre at 100, 18, the picture still covers 92 to 108 and 10 to 26. A quarter
  // turn clockwise brings blue to the upper left and red to the upper right.
  add(std::make_shared<Image>(quarters()), {{CENTER_PIVOTS, true}, {X, 100}, {Y, 18}, {ROTATION, M_PI / 2}});
  expect({{14, 14, RED}, {22, 14, GREEN}, {14, 22, BLUE}, {22, 22, WHITE}});
  expect({{56, 14, RED}, {48, 14, GREEN}, {56, 22, BLUE}});
  expect({{96, 14, BLUE}, {104, 14, RED}, {104, 22, GREEN}});
  // Angles are brought into a single turn: 7 is read back as about 0.717.
  upright->rotation(7);
  EXPECT_NEAR(upright->rotation(), 7 - 2 * M_PI, 1e-9);
}

TEST_F(SceneTest, TurnedPicturesHaveSmoothEdges) {
  auto bitmap = std::make_shared<Bitmap>(100, 100);
  auto picture = add(std::make_shared<Image>(Texture::fromBitmap("white", bitmap)),
                     {{CENTER_PIVOTS, true}, {X, 100}, {Y, 100}, {ROTATION, 0.1}});
  step();
  // Along the upper edge, one pixel in each column is on the edge. Only a few of them are covered wholly or not
  // at all.
  int between = 0;
  // The upper edge sinks by about a tenth of a pixel per column, from about 46 to 54 within these
  // columns. It stays inside the rows that are searched, and the corners of the picture lie
  // outside the columns.
  for (int x = 60; x < 140; ++x) {
    for (int y = 40; y < 60; ++y) {
      auto grey = pixel(x, y) & 0xFF;
      // White on black has three equal channels, so the lowest byte is enough to tell how much of
      // a pixel is covered.
      between += grey > 0x10 && grey < 0xF0;
    }
  }
  EXPECT_GT(between, 60);
  // After an exact quarter turn the edges lie between pixels again, at 50 and 150. Now smoothing
  // must not leave any grey there.
  picture->rotation(M_PI / 2);
  expect({{49, 100, BLACK}, {50, 100, WHITE}, {100, 149, WHITE}, {100, 150, BLACK}});
}

TEST_F(SceneTest, SmoothsEachPictureAsItAsks) {
  auto stripes = std::make_shared<Bitmap>(32, 32);
  for (int x = 0; x < 32; ++x) {
    // Column 0 is black, 1 and 2 are white, 3 and 4 are black, and so on. At a quarter of the size
    // the first pixel covers columns 0 to 3 and has its centre between 1 and 2. Bilinear smoothing
    // reads just these two and finds white, while the average of all four is grey.
    for (int y = 0; y < 32; ++y) stripes->setPixel32(x, y, 0xFF000000 | ((x + 1) / 2 % 2 ? WHITE : BLACK));
  }
  // The picture has black and white stripes. At a quarter of its size, bilinear smoothing shows only white,
  // and trilinear smoothing shows grey.
  auto texture = Texture::fromBitmap("stripes", stripes);
  add(std::make_shared<Image>(texture), {{SCALE, 0.25}, {SMOOTHING, "trilinear"}});
  // The pictures on either side share one texture but ask for different smoothing. The setting
  // must therefore follow the picture and not stay with the texture.
  add(quad(8, 8, RED, {{X, 10}}));
  add(std::make_shared<Image>(texture), {{X, 20}, {SCALE, 0.25}, {SMOOTHING, "bilinear"}});
  expect({{4, 4, 0x808080}, {14, 4, RED}, {24, 4, WHITE}});
}

TEST_F(SceneTest, PicturesFromFilesStaySmoothWhenTheyAreSmall) {
  // Every second column is black, and the others become lighter from left to right. The width may be odd.
  for (int width : {128, 125}) {
    Bitmap stripes(width, 64, false, 0xFF000000);
    for (int x = 1; x < width; x += 2) {
      // The largest value is 127 * 255 / 128 = 253, so it always fits into one byte of the colour.
      auto light = static_cast<std::uint32_t>(x * 255 / width);
      for (int y = 0; y < 64; ++y) stripes.setPixel32(x, y, 0xFF000000 | light << 16 | light << 8 | light);
    }
    auto image = add(std::make_shared<Image>(Texture::fromBytes("stripes", stripes.encodePng())));
    for (double scale : {0.4, 0.25}) {
      image->set(SCALE, scale);
      step();
      // Leaves out two pixels at each end, so that the borders of the picture do not disturb the
      // comparison.
      for (int x = 2; x < width * scale - 2; ++x) {
        // Finds the column of the large picture that lies under the middle of this pixel, takes
        // its light and halves it, because every second column is black. For example, pixel 10 at
        // scale 0.25 and width 128 lies over column 42: 42 * 255 / 128 / 2 gives 41.
        auto light = static_cast<std::uint32_t>((x + 0.5) / scale * 255 / width / 2);
        EXPECT_TRUE(near(light << 16 | light << 8 | light, pixel(x, 5), 6)) << x << " of " << width * scale;
      }
    }
    // The picture of the next width must not lie over this one.
    root().removeChildren();
  }
}

TEST_F(SceneTest, TintsPicturesAndCorners) {
  // The tint multiplies each channel. Magenta has no green, so the green quarter turns black and
  // the white one takes the tint itself.
  add(std::make_shared<Image>(quarters()), {{X, 10}, {Y, 10}, {COLOR, 0xFF00FF}});
  auto faded = add(quad(100, 100, RED), {{X, 100}});
  // Corners 2 and 3 are the lower ones. The colour therefore runs from red above to blue below,
  // with an equal mix halfway down.
  for (int corner : {2, 3}) faded->setVertexColor(corner, BLUE);
  expect({{14, 14, RED}, {22, 14, BLACK}, {14, 22, BLUE}, {22, 22, 0xFF00FF}});
  expect({{150, 1, 0xFC0003}, {150, 50, 0x7F0080}, {150, 99, 0x0100FE}});
}

TEST_F(SceneTest, ClipsUprightAndTurned) {
  auto box = add(std::make_shared<Container>(), {{X, 100}, {Y, 100}, {CLIP_RECT, Rectangle{0, 0, 50, 50}}});
  auto inner = std::make_shared<Container>();
  // In the box, the two clips leave only what they have in common: 25 to 50 across and 0 to 50
  // down. On the screen this is 125 to 150 and 100 to 150, and the width of the box shrinks to 25.
  inner->clipRect({25, -100, 100, 200});
  inner->addChild(quad(200, 200, RED, {{X, -100}, {Y, -100}}));
  box->addChild(inner);
  expect({{110, 110, BLACK}, {130, 110, RED}, {149, 149, RED}, {151, 149, BLACK}, {130, 99, BLACK}});
  EXPECT_EQ(box->width(), 25) << "what is clipped away does not count";
  // The clipped area turns with the box about the point 100, 100. The spot 100, 160 lies at about
  // 42, 42 in the box and is inside. The spot 100, 172 lies at about 51, 51, just beyond the
  // corner, and 90, 120 lies at about 7, 21, left of the inner clip.
  box->rotation(M_PI / 4);
  expect({{100, 160, RED},
          {100, 165, RED},
          {100, 172, BLACK},
          {90, 120, BLACK},
          {130, 135, RED},
          {140, 125, BLACK}});
}

TEST_F(SceneTest, MasksByQuadsAndByShapes) {
  // The mask is black and has an alpha of 0, and still shows the red quad in full. For a quad used
  // as a mask, just its shape counts.
  auto plain = add(quad(100, 100, RED), {{MASK, quad(50, 50, 0, {{X, 25}, {Y, 25}, {ALPHA, 0}})}});
  expect({{20, 20, BLACK}, {30, 30, RED}, {74, 74, RED}, {76, 76, BLACK}});

  auto disc = std::make_shared<Bitmap>(100, 100, true, 0);
  Drawing(*disc).fill(WHITE).circle({50, 50}, 50);
  // The mask is itself a child of the root, but must not be drawn as a picture. Its alpha of 0.5
  // does not fade the green, while the transparent corners of its bitmap do cut.
  auto mask = add(std::make_shared<Image>(Texture::fromBitmap("disc", disc)), {{X, 200}, {ALPHA, 0.5}});
  auto box = add(std::make_shared<Container>(), {{X, 200}, {MASK, mask}});
  box->addChild(quad(100, 100, GREEN));
  expect({{250, 50, GREEN}, {205, 5, BLACK}, {295, 95, BLACK}, {201, 50, GREEN}});

  // A mask inside a mask, and a mask that moves.
  box->addChild(quad(100, 100, BLUE, {{MASK, quad(60, 60, 0, {{X, 50}, {Y, 50}, {ROTATION, M_PI / 4}})}}));
  // The turned square has its upper tip at 250, 50 and widens downwards. So 230, 55 is beside it
  // and shows the green below, and 290, 99 is outside the disc, which cuts the blue quad too.
  expect({{250, 45, GREEN}, {250, 55, BLUE}, {250, 98, BLUE}, {230, 55, GREEN}, {290, 99, BLACK}});
  // The disc now covers 220 to 320, while the box stays at 200 to 300. A moved mask must take
  // effect although the masked object has not changed.
  mask->x(220);
  expect({{201, 50, BLACK}, {299, 50, GREEN}});
  box->dispose();
  expect({{250, 50, BLACK}});  // a mask must stay invisible when the object that it has masked is gone
  plain->mask(nullptr);
  expect({{20, 20, RED}});

  // A mask in another container moves with that container.
  auto elsewhere = add(std::make_shared<Container>(), {{Y, 25}});
  auto window = quad(100, 25, 0);
  elsewhere->addChild(window);
  plain->mask(window);
  // The window lies 25 to 50 pixels down, and after the move 50 to 75. The quad that it masks
  // stays where it is.
  expect({{20, 20, BLACK}, {20, 30, RED}, {20, 55, BLACK}});
  elsewhere->y(50);
  expect({{20, 30, BLACK}, {20, 55, RED}});
}

TEST_F(SceneTest, BlendsInEveryMode) {
  add(quad(600, 100, 0x804020));
  struct Case {
    const char* mode;
    double alpha;
    // The ground is 0x804020. At half alpha its red gives (0x80 + 0x40) / 2 = 0x60. Adding gives
    // 0x80 + 0x40 = 0xC0, and multiplying gives 0x80 * 0x40 / 0xFF = 0x20. Note that "none" still
    // mixes when the alpha is below 1.
    std::uint32_t color;
  } cases[] = {{"normal", 0.5, 0x602050}, {"none", 1, 0x400080},     {"none", 0.5, 0x602050},
               {"add", 1, 0xC040A0},      {"multiply", 1, 0x200010}, {"auto", 1, 0x400080}};
  double x = 0;
  for (auto& [mode, alpha, color] : cases) {
    add(quad(50, 100, 0x400080), {{X, x}, {BLEND_MODE, mode}, {ALPHA, alpha}});
    step();
    EXPECT_TRUE(near(color, pixel(x + 25, 50))) << mode;
    x += 50;
  }
  // The child sets no mode of its own, so it must take the one of its container.
  auto box = add(std::make_shared<Container>(), {{X, x}, {BLEND_MODE, "add"}});
  box->addChild(quad(50, 100, 0x400080));
  expect({{x + 25, 50, 0xC040A0}});
}

TEST_F(SceneTest, CutsRegionsOutOfPictures) {
  // At a scale of 0.5, 16 pixels count as 32 units. The regions below are given in these units,
  // not in pixels.
  auto whole = quarters({.scale = 0.5});  // 32 units wide
  EXPECT_EQ(whole->width(), 32);
  auto right = Texture::fromRegion("right", whole, {16, 0, 16, 32});
  add(std::make_shared<Image>(right), {{Y, 100}});
  expect({{8, 108, GREEN}, {8, 124, WHITE}, {17, 108, BLACK}});

  // A region of a region is counted from the corner of the latter, so this is the white quarter
  // alone. The negative start of the frame puts it 10 to the right and 20 down in an area of 40 by
  // 50. On the screen it covers 110 to 126 and 120 to 136.
  auto trimmed = Texture::fromRegion("trimmed", right, {0, 16, 16, 16}, {-10, -20, 40, 50});
  auto image = add(std::make_shared<Image>(trimmed), {{X, 100}, {Y, 100}});
  EXPECT_EQ(image->width(), 40);
  EXPECT_EQ(image->height(), 50);
  expect({{109, 125, BLACK}, {111, 125, WHITE}, {125, 135, WHITE}, {127, 135, BLACK}});

  // The picture is stored with a quarter turn clockwise, so its left edge is at the top.
  add(std::make_shared<Image>(Texture::fromRegion("turned", whole, {0, 0, 32, 16}, {}, true)),
      {{X, 200}, {Y, 100}});
  // The region is 32 wide and 16 high in the texture, but shows 16 wide and 32 high once it is
  // turned back.
  expect({{208, 108, GREEN}, {208, 124, RED}, {217, 108, BLACK}});

  // The picture is 64 units wide and its coordinates run to 2, so the texture appears twice in
  // each direction, in tiles of 32 units. The spot at 340 is 8 units into the second tile and red
  // again.
  auto pattern = add(std::make_shared<Image>(quarters({.repeat = true})), {{X, 300}, {SCALE, 4}});
  pattern->setTexCoords(1, {2, 0});
  pattern->setTexCoords(2, {0, 2});
  pattern->setTexCoords(3, {2, 2});
  expect({{308, 8, RED}, {340, 8, RED}, {324, 8, GREEN}, {356, 56, WHITE}});
}

TEST_F(SceneTest, SaysWhyAPictureCannotBeShown) {
  // Gives the number of the error, or 0 when the texture could be made. The bitmap is therefore
  // tried once before it is freed.
  auto failure = [](const Ref<Bitmap>& bitmap) {
    try {
      Texture::fromBitmap("picture", bitmap);
    } catch (const Error& error) {
      return error.id;
    }
    return 0;
  };
  auto freed = std::make_shared<Bitmap>(2, 2);
  EXPECT_EQ(failure(freed), 0);
  freed->dispose();
  EXPECT_EQ(failure(freed), 2015);
  EXPECT_EQ(failure(nullptr), 2015);
  // The limit is asked from the graphics unit, so that the test fits whatever machine it runs on.
  EXPECT_EQ(failure(std::make_shared<Bitmap>(Gpu::ME->largestTexture() + 1, 1)), 3766);
}

TEST_F(SceneTest, FiltersAreShadedAndRenewed) {
  // Brightness adds to each channel: half of 0xFF is 0x80, and the red channel is already full.
  auto box = add(std::make_shared<Container>(), {{X, 100}, {Y, 100}, {FILTER, Filter::brightness(0.5)}});
  auto inner = quad(50, 50, RED);
  box->addChild(inner);
  expect({{125, 125, 0xFF8080}, {99, 125, BLACK}});
  // Only the child changes here. The filtered picture of its parent must be made anew all the
  // same.
  inner->color(BLUE);
  expect({{125, 125, 0x8080FF}});
  box->filter(Filter::brightness(-0.5));
  expect({{125, 125, 0x000080}});
  // The tint filter first makes the blue pixel lighter. Then it turns the pixel into a green of the same
  // brightness.
  box->filter(Filter::tint(GREEN, 0.5));
  expect({{125, 125, 0x008E00}});
  box->filter(Filter::dropShadow(20, 0, GREEN, 1, 0, 0, 1));
  box->scaleX(-1);  // mirrors the blue square to the left; its shadow must still fall to the right
  // The blue square now covers 50 to 100. Its shadow is moved by 20 and covers 70 to 120, of which
  // the part right of 100 can be seen.
  expect({{75, 125, BLUE}, {110, 125, GREEN}, {121, 125, BLACK}, {45, 125, BLACK}});
  box->filter(Filter::glow(RED, 1, 10, 10, 2));
  expect({{75, 125, BLUE}, {111, 125, BLACK}});
  // Red is the highest byte, so this comparison of whole colours asks for a strong red three
  // pixels beyond the edge. At 111 the glow must have ended.
  EXPECT_GT(pixel(103, 125), 0x600000u);
  box->filter(Filter::blur(10, 10));
  expect({{75, 125, BLUE}});
  // On the edge, the blur takes half of its light from the square and half from the empty space
  // beside it.
  EXPECT_TRUE(near(0x000080, pixel(100, 125), 20));
  auto doubled = Filter::blur(10, 10);
  doubled->above = true;
  box->filter(doubled);
  step();
  // With `above` set, a pixel just inside the edge is nearly full blue, where the blur alone would
  // have dimmed it.
  EXPECT_TRUE(near(BLUE, pixel(98, 125), 20));
}

TEST_F(SceneTest, DrawsIntoTextures) {
  auto texture = RenderTexture::create("target", 100, 100);
  texture->clear(BLUE, 1);
  // The quad is in no scene. Its own x and y place it in the texture, at 25 to 75.
  texture->draw(*quad(50, 50, RED, {{X, 25}, {Y, 25}}));
  auto image = add(std::make_shared<Image>(texture));
  expect({{10, 10, BLUE}, {30, 30, RED}, {74, 30, RED}, {76, 30, BLUE}});
  // Keeps what the texture holds under the quad and erases the rest, while the white itself leaves
  // no trace. The picture already on the stage must show the new content.
  texture->draw(*quad(50, 50, WHITE, {{BLEND_MODE, "mask"}}));
  expect({{10, 10, BLUE}, {30, 30, RED}, {74, 30, BLACK}, {90, 90, BLACK}});
}

TEST_F(SceneTest, PicturesComeBackAfterALostContext) {
  struct Pack : Object {
    int asked = 0;
  } pack;
  // This texture is not restored by itself, so the callback has to fill it again. Green instead of
  // the former red proves that the callback did it.
  auto own = quarters({.restore = false});
  own->onRestore({&pack, [&](Texture& texture) {
                    ++pack.asked;
                    texture.upload(Bitmap(4, 4, false, 0xFF000000 | GREEN));
                  }});
  add(std::make_shared<Image>(quarters()));
  // The region must show the new content of the texture it was cut from, without a callback of its
  // own.
  add(std::make_shared<Image>(Texture::fromRegion("part", own, {0, 0, 8, 8})), {{X, 50}});
  // A brightness of 0 changes no colour, but sends the quad through a filter, which has to work
  // again in the new context.
  add(quad(20, 20, BLUE), {{X, 100}, {FILTER, Filter::brightness(0)}});
  expect({{4, 4, RED}, {54, 4, RED}, {110, 10, BLUE}});
  Surface::ME->loseContext();
  EXPECT_EQ(Surface::ME->driverInfo(), "Disposed");
  // A frame that falls into the time without a context must do no harm.
  step();
  Surface::ME->restoreContext();
  EXPECT_EQ(pack.asked, 1);
  EXPECT_EQ(Gpu::ME->contexts(), 2u);
  expect({{4, 4, RED}, {12, 12, WHITE}, {54, 4, GREEN}, {110, 10, BLUE}});
}

TEST_F(SceneTest, WhatCannotDrawItselfIsReportedOnce) {
  struct Broken : Quad {
    using Quad::Quad;
    // Fails in each frame that draws it. The red quad at the same place must still appear, and two
    // frames must give one report.
    void render(Painter&) override { throw Error("no picture"); }
  };
  struct Reports : Object {
    int count = 0;
  } reports;
  listenUncaught({&reports, [&] { ++reports.count; }});
  add(std::make_shared<Broken>(10, 10));
  add(quad(10, 10, RED));
  expect({{5, 5, RED}});
  step();
  EXPECT_EQ(reports.count, 1);
}

TEST_F(SceneTest, WhatDoesNotOverlapSharesADrawCall) {
  Ref<Texture> square = quarters(), number = quarters();
  // Each cell of 16 by 16 holds a square and, within it, a number of half the size. Drawn strictly
  // in order, the textures would alternate 30 times. As the cells do not overlap, the squares can
  // go together and the numbers after them, in two calls.
  for (int i = 0; i < 15; ++i) {
    add(make<Image>(square), {{X, i % 5 * 16}, {Y, i / 5 * 16}});
    add(make<Image>(number), {{SCALE, 0.5}, {X, i % 5 * 16 + 4}, {Y, i / 5 * 16 + 4}});
  }
  // A painter of its own counts the calls of this one drawing.
  Painter painter;
  Surface::ME->draw(painter, stage(), layer().viewPort());
  Surface::ME->present();
  EXPECT_EQ(painter.drawCalls(), 2);
}

TEST_F(SceneTest, SharedDrawCallsLookLikeOneAfterTheOther) {
  Random::ME->seed(3);
  auto pick = [](int count) { return Random::ME->below(count); };
  const Ref<Texture> textures[] = {quarters(), quarters(), quarters()};
  // So many leaves within 200 by 200 units overlap a great deal. Any wrong order among them would
  // show, since they are partly transparent.
  for (int i = 0; i < 300; ++i) {
    Ref<Quad> leaf = pick(4) == 0 ? quad(16, 16, RED) : make<Image>(textures[pick(3)]);
    add(leaf, {{X, pick(200)}, {Y, pick(200)}, {ROTATION, pick(3)}, {ALPHA, 0.8}, {COLOR, pick(0x1000000)}});
    if (pick(8) == 0) leaf->blendMode(BlendMode::ADD);
    if (pick(30) == 0) leaf->mask(quad(12, 12, 0, {{ROTATION, 0.5}}));
  }
  step();
  auto shared = Surface::ME->capture();

  // Taken before the loop, which empties the root for each leaf. The leaves must keep their order,
  // because later ones lie on top.
  auto leaves = root().children();
  // A deque can grow at its end without moving its elements, so the painters stay in place until
  // the picture has been captured.
  std::deque<Painter> alone;
  // Clears once, before the first leaf. The others are drawn over what is already there, each with
  // a new painter, so that no two leaves can share a call.
  Surface::ME->clear();
  for (const auto& leaf : leaves) {
    root().removeChildren();
    root().addChild(leaf);
    Surface::ME->draw(alone.emplace_back(), stage(), layer().viewPort());
  }
  EXPECT_TRUE(std::ranges::equal(shared->pixels(), Surface::ME->capture()->pixels()));
}

/// Drawings are reused in the next frames. After any change, the screen must look as if everything was drawn
/// anew.
struct KeptDrawingsTest : Display {
  KeptDrawingsTest() : Display({64, 64, 132}) {}

  int pick(int count) { return Random::ME->below(count); }

  // Depth 0 always gives a quad, which ends the recursion. Above that, one object in three is a
  // quad too, so branches have different lengths.
  Ref<DisplayObject> randomObject(int depth) {
    if (depth == 0 || pick(3) == 0) {
      return quad(4 + pick(20), 4 + pick(20), static_cast<std::uint32_t>(pick(0x1000000)),
                  {{X, pick(40)}, {Y, pick(40)}});
    }
    auto box = std::make_shared<Container>();
    apply(*box, {{X, pick(20)}, {Y, pick(20)}});
    // Counts down to 0 inclusive, so a new container has one to four children.
    for (int i = pick(4); i >= 0; --i) box->addChild(randomObject(depth - 1));
    return box;
  }

  /// Chooses a mask for the object at random: a new square, or another child of the object's parent. Null
  /// means that the object gets no mask.
  Ref<DisplayObject> randomMask(DisplayObject& object) {
    // The object must have a parent. The child that is picked may be the object itself, and must
    // then not become its own mask. One that has a mask already is refused as well.
    Ref<DisplayObject> beside = object.parent()->getChildAt(pick(object.parent()->numChildren()));
    if (pick(2) == 0 && beside.get() != &object && !beside->mask()) return beside;
    return pick(2) == 0 ? quad(20, 20, 0, {{ROTATION, pick(2)}}) : nullptr;
  }

  // Goes down to a random child three times out of four, and otherwise changes the object it has
  // reached. So changes happen at every level of the tree, to containers as well as to leaves.
  void change(DisplayObject& object) {
    auto* box = dynamic_cast<Container*>(&object);
    if (box && box->numChildren() > 0 && pick(4) != 0)
      return change(*box->getChildAt(pick(box->numChildren())));
    switch (pick(12)) {
      case 0:
        return object.x(pick(40));
      case 1:
        return object.alpha(pick(3) / 2.0);
      case 2:
        return object.visible(pick(2) == 0);
      case 3:
        return object.rotation(pick(4));
      case 4:
        return object.blendMode(pick(2) == 0 ? BlendMode::ADD : BlendMode::AUTO);
      case 5:
        return object.filter(pick(2) == 0 ? Filter::brightness(0.3) : nullptr);
      case 6:
        return object.mask(randomMask(object));
      case 7:
        // Moves the mask alone, without touching the object that it masks.
        if (object.mask()) object.mask()->x(pick(10));
        return;
      case 8:
        if (box) box->clipRect(pick(2) == 0 ? Rectangle{5, 5, 20, 20} : Rectangle{});
        return;
      case 9:
        if (box) box->addChild(randomObject(1));
        return;
      case 10:
        // The children of the root stay, because the test picks one of four each time.
        if (object.parent() != &root()) object.removeFromParent();
        return;
      default:
        if (auto* leaf = dynamic_cast<Quad*>(&object))
          leaf->color(static_cast<std::uint32_t>(pick(0x1000000)));
    }
  }
};

TEST_F(KeptDrawingsTest, ComeFromWhatChangedOnly) {
  struct Counted : Quad {
    using Quad::Quad;
    int drawn = 0;
    // Counts how often the quad is really drawn, as opposed to being repeated from an earlier
    // frame.
    void render(Painter& painter) override {
      ++drawn;
      Quad::render(painter);
    }
  };
  // Two branches of nested containers, with one leaf at the end of each.
  Ref<Counted> leaves[2];
  for (auto& leaf : leaves) {
    auto branch = add(std::make_shared<Container>());
    for (int depth = 0; depth < 3; ++depth) {
      auto next = std::make_shared<Container>();
      branch->addChild(next);
      branch = next;
    }
    branch->addChild(leaf = std::make_shared<Counted>(10, 10));
  }
  step();
  // Nothing has changed since the frame before, so this one must not draw the leaves again.
  step();
  EXPECT_EQ(leaves[0]->drawn, 1);
  leaves[0]->x(5);
  step();
  EXPECT_EQ(leaves[0]->drawn, 2);
  EXPECT_EQ(leaves[1]->drawn, 1);
}

TEST_F(KeptDrawingsTest, LookLikeFreshOnes) {
  constexpr int roundsPerTree = 100;
  Random::ME->seed(7);
  for (int round = 0; round < 500; ++round) {
    if (round % roundsPerTree == 0) {
      root().removeChildren(0, -1, true);
      for (int i = 0; i < 4; ++i) root().addChild(randomObject(4));
    }
    // One to five frames with up to two changes each. Frames without a change occur too, and are
    // made of kept drawings alone.
    for (int frames = pick(5); frames >= 0; --frames) {
      for (int changes = pick(3); changes > 0; --changes) change(*root().getChildAt(pick(4)));
      step();
    }
    auto kept = Surface::ME->capture();
    // A new painter has nothing kept from earlier frames. The kept picture must be captured
    // before, since the same surface is cleared and drawn on again.
    Painter fresh;
    Surface::ME->clear();
    Surface::ME->draw(fresh, stage(), {0, 0, 64, 64});
    ASSERT_TRUE(std::ranges::equal(kept->pixels(), Surface::ME->capture()->pixels())) << "in round " << round;
  }
}

}  // namespace
}  // namespace platform
