/*
 * Draws one labelled cell for each ability of the display list, such as clips, masks, filters,
 * texts and particles, and saves the whole as a picture for people to look at. The fixture makes
 * the ball that most cells show, and show places each new cell in a grid and lets a function fill
 * it. After the last cell the scene is moved on once and the picture is taken. The check at the
 * end is coarse: it finds cells that stayed empty, not ones that look wrong.
 */
#include <functional>

#include "platform/particles/particle_system.h"
#include "platform/scene/filter.h"
#include "platform/scene/leaves.h"
#include "platform/text/text_field.h"
#include "platform/texture/bitmap.h"
#include "platform/texture/drawing.h"
#include "platform/texture/texture.h"
#include "support/display.h"
#include "support/fonts.h"

namespace platform {
namespace {

using enum Key;

/// Draws everything that the display list can do, side by side. Look at build/…/pictures/gallery.png after a
/// change to the drawing.
struct GalleryTest : Display {
  // Four cells of 192 fill the width of 768. The height of 1024 has room for five whole rows, so a
  // twenty-first cell would be cut off at the bottom.
  static constexpr double cell = 192;
  int cells = 0;
  Ref<Texture> ball;

  GalleryTest() {
    registerTestFonts();
    auto bitmap = std::make_shared<Bitmap>(100, 100, true, 0);
    // Each shape is painted over those before it. The second outline call ends the white line, so
    // that the inner circle and the bar have none. The bar covers 44 to 58 across and 34 to 68
    // down; the bitmap font below cuts its "1" out of this place, so the two must be changed
    // together.
    Drawing(*bitmap)
        .fillGradient(0xFFE27A, 0xD2401C, M_PI / 2)
        .outline(4, 0xFFFFFF)
        .circle({50, 50}, 46)
        .outline(0, 0)
        .fill(0xFFFFFF)
        .circle({50, 50}, 26)
        .fill(0x203672)
        .roundRect({44, 34, 14, 34}, 4, 4);
    ball = Texture::fromBitmap("ball", bitmap);
    // The check at the end counts the pixels that differ from this colour, so it must be the same
    // in both places.
    add(std::make_shared<Quad>(768, 1024, 0x1D4F6E));
  }

  // A ball in the middle of the cell's picture area. The given props are applied last, so they
  // replace these defaults.
  Ref<Image> image(const Props& props = {}) {
    auto made = std::make_shared<Image>(ball);
    apply(*made, {{CENTER_PIVOTS, true}, {X, cell / 2}, {Y, 80}});
    apply(*made, props);
    return made;
  }
  Ref<TextField> text(double y, double height, const std::string& words, const Props& props = {}) {
    auto made = std::make_shared<TextField>(cell, height, words, "PTSans-Bold", 18, 0xFFFFFF);
    made->y(y);
    apply(*made, props);
    return made;
  }
  // Whole-number division gives the place: the sixth cell has cells == 5, so column 1 and row 1,
  // at 192, 192. The title stands from 160 to 188 below the top, so what fill draws should end
  // above that.
  void show(const std::string& title, const std::function<void(Container&)>& fill) {
    auto box = add(std::make_shared<Container>(), {{X, cells % 4 * cell}, {Y, cells / 4 * cell}});
    ++cells;
    box->addChild(text(cell - 32, 28, title));
    fill(*box);
  }
};

TEST_F(GalleryTest, ShowsEverything) {
  show("picture, mirrored", [&](Container& box) {
    box.addChild(image({{X, 52}, {SCALE, 0.8}}));
    box.addChild(image({{X, 140}, {SCALE, 0.8}, {SCALE_X, -0.8}, {ROTATION, 0.5}}));
  });
  show("tints and alpha", [&](Container& box) {
    int i = 0;
    for (int color : {0xFF8080, 0x80FF80, 0x8080FF}) {
      box.addChild(image({{X, 50 + 45 * i}, {COLOR, color}, {ALPHA, 1 - 0.25 * i}}));
      ++i;
    }
  });
  show("colours a corner", [&](Container& box) {
    auto quad = std::make_shared<Quad>(120, 100, 0xFF4060);
    // Corners 0 and 3 keep the quad's own colour, and corner 3 fades to nothing.
    quad->setVertexColor(1, 0xFFE040);
    quad->setVertexColor(2, 0x4060FF);
    quad->setVertexAlpha(3, 0);
    apply(*quad, {{X, 36}, {Y, 30}});
    box.addChild(quad);
  });
  show("clip, upright", [&](Container& box) {
    auto clipped = std::make_shared<Container>();
    // The ball is 130 wide at this scale and reaches from 31 to 161, while the clip lets 56 to 136
    // through. All four sides are therefore cut.
    clipped->clipRect({56, 40, 80, 80});
    clipped->addChild(image({{SCALE, 1.3}}));
    box.addChild(clipped);
  });
  show("clip, turned", [&](Container& box) {
    auto clipped = std::make_shared<Container>();
    // The clip is given in the container's own coordinates, around its origin, so it turns along
    // with the container. The ball goes to 0, 0 because the container already stands in the
    // middle.
    apply(*clipped, {{X, cell / 2}, {Y, 80}, {ROTATION, 0.4}, {CLIP_RECT, Rectangle{-50, -30, 100, 60}}});
    clipped->addChild(image({{X, 0}, {Y, 0}, {SCALE, 1.3}}));
    box.addChild(clipped);
  });
  show("mask by a shape", [&](Container& box) {
    auto stripes = std::make_shared<Container>();
    // Ten stripes of 10 cover 46 to 146, exactly the width of the ball that masks them.
    for (int i = 0; i < 10; ++i) {
      auto stripe = std::make_shared<Quad>(10, 140, i % 2 == 0 ? 0xFFC020 : 0x203672);
      apply(*stripe, {{X, 46 + 10 * i}, {Y, 10}});
      stripes->addChild(stripe);
    }
    auto mask = image();
    box.addChild(stripes);
    box.addChild(mask);
    stripes->mask(mask);
  });
  show("add, multiply", [&](Container& box) {
    box.addChild(image({{X, 60}, {BLEND_MODE, "add"}}));
    box.addChild(image({{X, 130}, {BLEND_MODE, "multiply"}}));
  });
  show("brightness", [&](Container& box) {
    box.addChild(image({{X, 52}, {SCALE, 0.8}, {FILTER, Filter::brightness(-0.5)}}));
    box.addChild(image({{X, 140}, {SCALE, 0.8}, {FILTER, Filter::brightness(0.5)}}));
  });
  show("glow and shadow", [&](Container& box) {
    box.addChild(image({{X, 52}, {SCALE, 0.7}, {FILTER, Filter::glow(0xFFFF60, 1, 12, 12, 2)}}));
    box.addChild(
        image({{X, 140}, {SCALE, 0.7}, {FILTER, Filter::dropShadow(12, M_PI / 4, 0, 0.7, 6, 6, 1)}}));
  });
  show("blur", [&](Container& box) {
    box.addChild(image({{X, 52}, {SCALE, 0.8}, {FILTER, Filter::blur(10, 10)}}));
    box.addChild(image({{X, 140}, {SCALE, 0.8}, {FILTER, Filter::blur(24, 0)}}));
  });
  show("drawn into a texture", [&](Container& box) {
    auto target = RenderTexture::create("target", 160, 120);
    target->clear(0xFFFFFF, 0.3);
    // The image lives just until the end of this statement, so the texture must not depend on it
    // afterwards. The two balls overlap between 60 and 100.
    target->draw(*image({{X, 50}, {Y, 60}}));
    target->draw(*image({{X, 110}, {Y, 60}, {ROTATION, 1}}));
    auto shown = std::make_shared<Image>(target);
    apply(*shown, {{X, 16}, {Y, 20}});
    box.addChild(shown);
  });
  show("a pattern", [&](Container& box) {
    auto bitmap = std::make_shared<Bitmap>(16, 16, true, 0);
    Drawing(*bitmap).fill(0xFFFFFF, 0.8).circle({8, 8}, 6);
    auto pattern = std::make_shared<Image>(Texture::fromBitmap("dots", bitmap, {.repeat = true}));
    apply(*pattern, {{X, 32}, {Y, 16}, {SCALE, 8}});
    // The corners get the coordinates 0, 0 then 8, 0 then 0, 8 and 8, 8. The 16 pixels of the dot,
    // scaled to 128, thus show eight repeats each way, each at its natural size.
    for (int corner = 0; corner < 4; ++corner)
      pattern->setTexCoords(corner, {corner % 2 * 8.0, corner / 2 * 8.0});
    box.addChild(pattern);
  });
  show("texts", [&](Container& box) {
    box.addChild(text(10, 60, "Você ganhou\n25 fichas!", {{COLOR, 0xFFE27A}, {FONT_SIZE, 24}}));
    // The flip is around the left edge, so X = cell moves the text back into its box.
    box.addChild(text(90, 40, "mirrored", {{SCALE_X, -1}, {X, cell}, {FONT_SIZE, 26}}));
  });
  show("a text that fits", [&](Container& box) {
    box.addChild(text(30, 100, "VIDEOBINGO", {{AUTO_SCALE, true}, {FONT_SIZE, 90}, {BORDER, true}}));
  });
  show("a bitmap font", [&](Container& box) {
    // An example font, made from the picture of a ball. Its "o" is the whole ball, and its "1" is the dark
    // bar in the ball's middle.
    FontRegistry::ME->registerBitmapFont("Balls",
                                         std::make_shared<BitmapFont>(ball, R"(<font><info size="100"/>
        <common lineHeight="110" base="96"/><chars>
        <char id="111" x="0" y="0" width="100" height="100" xoffset="0" yoffset="0" xadvance="104"/>
        <char id="49" x="42" y="32" width="18" height="38" xoffset="4" yoffset="58" xadvance="26"/></chars>
        <kernings><kerning first="111" second="111" amount="-30"/></kernings></font>)"));
    // In the font's units the letters of the first line begin at 0, 104, 130 and 204. The last is
    // 204 and not 234, because the kerning pulls two neighbouring o's together by 30. Size 46
    // scales all of this by 0.46.
    box.addChild(text(20, 110, "o1oo\n11oo", {{FONT_NAME, "Balls"}, {FONT_SIZE, 46}}));
  });
  show("particles", [&](Container& box) {
    auto sparks = std::make_shared<ParticleSystem>(
        R"(<particles maxNumParticles="60" lifespan="1" lifespanVariance="0.4" emitAngleVariance="180" speed="70"
           speedVariance="30" startSize="22" endSize="4" startColor="#FFFFE27A" endColor="#00FF4020" blendMode="add"/>)",
        ball);
    apply(*sparks, {{EMITTER_X, cell / 2}, {EMITTER_Y, 80}});
    // The juggler moves the particles on; without it the step below would leave the system as it
    // was at its start.
    juggler().add(*sparks);
    sparks->start();
    box.addChild(sparks);
  });
  show("a faded group", [&](Container& box) {
    auto group = std::make_shared<Container>();
    // The balls are 100 wide and 40 apart, so the picture shows how the group's alpha treats
    // places where they overlap.
    group->alpha(0.5);
    for (int i = 0; i < 3; ++i) group->addChild(image({{X, 56 + 40 * i}}));
    box.addChild(group);
  });
  layer().showStats = true;
  // Moves on by 1.5, which is past the longest life of a particle, 1 + 0.4, so the stream is fully
  // grown.
  step(1.5);
  picture("gallery");
  for (int i = 0; i < cells; ++i) {
    int drawn = 0;
    // Looks at 28 by 34 points, 952 in all, and wants more than 40 of them drawn on. The rows end
    // before 150, above the title, so that a title alone cannot make an empty cell pass.
    for (double y = 10; y < 150; y += 5) {
      for (double x = 10; x < 180; x += 5)
        drawn += !near(0x1D4F6E, pixel(i % 4 * cell + x, i / 4 * cell + y));
    }
    EXPECT_GT(drawn, 40) << "cell " << i;
  }
}

}  // namespace
}  // namespace platform
