
/*
 * Each test pushes small one-colour atlases into packs, then asks for pictures by name and reads
 * the colour back from a drawn frame, so a lookup is judged by what reaches the screen. The packs
 * share one aggregator, which is why a test can load a picture into one pack and find it through
 * another. Loads are counted: a pack loaded twice has to be disposed twice before its pictures go.
 * The later tests add a lost graphics context, memory growth, and packs and particle effects read
 * from files.
 */
#include "platform/gpu/live_textures.h"
#include "platform/text/fonts.h"
#include "support/files.h"
#include "support/memory.h"
#include "support/model.h"
#include "support/screens.h"
#include "view/assets/assets_aggregator.h"
#include "view/assets/common_assets.h"
#include "view/assets/embed_class.h"
#include "view/images/bitmap_utils.h"
#include "view/particles/particles.h"

namespace view {
namespace {

// Colours are 0xRRGGBB. MAGENTA is what the tests expect on the screen for a picture that no pack
// holds.
constexpr std::uint32_t RED = 0xFF0000, GREEN = 0x00FF00, BLUE = 0x0000FF, MAGENTA = 0xFF00FF;

/// Tests packs. The test adds small pictures of one colour to them, as a download would.
struct PacksTest : OnScreen {
  PacksTest() {
    engine::AssetDumper::ME->REMOTE_DUMP_USES = false;
    // Tests that read installed files undo this: the constructor of EmbeddedPacksTest runs after
    // this one and sets the services to null.
    MorveskContext::ME->platformServices(&services);
  }

  /// The colour that an image with this texture has on the screen.
  std::uint32_t look(const Ref<Texture>& texture) {
    // The image has to leave the stage again, or it would still lie there when the next colour is
    // read.
    auto image = add(make<Image>(texture));
    // The comma sets the order: a frame is drawn first, and only then is the pixel read.
    auto color = (step(), pixel(2, 2));
    image->removeFromParent();
    return color;
  }
  // Asks the aggregator rather than one pack, so the answer depends on which packs are loaded and
  // which came last.
  std::uint32_t look(const char* name) { return look(AssetsAggregator::ME->texture(name)); }

  // Puts a space after every name, the last one too, so two frames give "run1 run2 ".
  static std::string names(const std::vector<Ref<Texture>>& frames) {
    std::string all;
    for (const auto& frame : frames) all += frame->name() + " ";
    return all;
  }

  TestServices services;
  RecordedLog log;
};

// A pack prefers its own picture: room answers "chest" in red although hud brought a green one
// later. For "bell", which it lacks, it finds the one in hud. The aggregator has no pack of its
// own to prefer and takes the newest.
TEST_F(PacksTest, AnswerByNameWhicheverPackHoldsIt) {
  missingContent.allow(Missing::PICTURE, {"nowhere"});
  Assets room("room"), hud("hud");
  push(room, "a", {"chest", "run10", "run1", "run2"}, RED);
  push(hud, "b", {"chest", "bell"}, GREEN);
  EXPECT_EQ(look(room.texture("chest")), RED);
  EXPECT_EQ(look(room.texture("bell")), GREEN);
  EXPECT_EQ(look("chest"), GREEN) << "the last one that came";
  // Frames come in the order of their text, not of their numbers, so run10 stands before run2. An
  // animation with ten or more frames needs leading zeros to play in order.
  EXPECT_EQ(names(AssetsAggregator::ME->textures("run")), "run1 run10 run2 ");
  EXPECT_EQ(names(hud.textures("run")), "run1 run10 run2 ");

  log.lines.clear();
  EXPECT_EQ(look("nowhere"), MAGENTA);
  EXPECT_EQ(look("nowhere"), MAGENTA);
  EXPECT_EQ(AssetsAggregator::ME->textures("nowhere").size(), 1u);
  EXPECT_EQ(log.lines.size(), 1u);
}

TEST_F(PacksTest, AReleasedPackTakesOnlyItsOwnNamesAlong) {
  missingContent.allow(Missing::PICTURE, {"star"});
  Assets first("first"), second("second");
  for (auto* pack : {&first, &second}) {
    ASSERT_TRUE(pack->checkLoad());
    push(*pack, "atlas", {"star", "run1", "run2"}, pack == &first ? RED : GREEN);
  }
  second.dispose();
  EXPECT_EQ(look("star"), RED);
  ASSERT_TRUE(second.checkLoad());
  // The second pack comes back without run2. When the first pack then goes, run2 goes with it and
  // only run1 is left of the movie.
  push(second, "atlas", {"star", "run1"}, GREEN);
  first.dispose();
  EXPECT_EQ(look("star"), GREEN);
  EXPECT_EQ(names(AssetsAggregator::ME->textures("run")), "run1 ");
  second.dispose();
  EXPECT_EQ(look("star"), MAGENTA);
}

TEST_F(PacksTest, AMovieGrowsWhileItsAtlasesArrive) {
  Assets pack("pack");
  push(pack, "a", {"run1"}, RED);
  // Asking now is deliberate: a frame list remembered from this call would still hold one frame
  // after atlas "b" has come.
  EXPECT_EQ(pack.textures("run").size(), 1u);
  push(pack, "b", {"run2"}, RED);
  EXPECT_EQ(pack.textures("run").size(), 2u);
}

TEST_F(PacksTest, AnAtlasThatComesAgainTakesOnlyItsOwnPlace) {
  missingContent.allow(Missing::PICTURE, {"old"});
  Assets pack("pack");
  pack.checkLoad();
  push(pack, "a", {"old", "both"}, RED);
  push(pack, "b", {"sibling"}, BLUE);
  // The new "a" replaces the old one as a whole: "both" turns green and "old" disappears, while
  // "sibling" in atlas "b" stays. The load count remains 1, because a replaced atlas is no further
  // load.
  push(pack, "a", {"both"}, GREEN);
  EXPECT_EQ(pack.loadCount(), 1);
  EXPECT_EQ(look("sibling"), BLUE);
  EXPECT_EQ(look("both"), GREEN);
  EXPECT_EQ(look("old"), MAGENTA);
  // The picture is a valid PNG, but the description is cut off after its first character. The old
  // atlas has to stay in place, and one error is logged.
  pack.loadTextureFromByteArrays("a", Bytes{'<'}, Bitmap(4, 4).encodePng());
  EXPECT_EQ(look("both"), GREEN) << "a damaged one changes nothing";
  EXPECT_EQ(log.errors.size(), 1u);
}

TEST_F(PacksTest, TheCommonPackTakesFontsInAndStays) {
  // The missing picture is reported under the name with its kind added, so the font "absent"
  // appears here as "absentTexture".
  missingContent.allow(Missing::PICTURE, {"absentTexture", "digits"});
  auto& common = *CommonAssets::ME;
  std::string folder = SOURCE_DIR "/build/content/work/m1x1/zavi/SourceSansProBlack_40_M1";
  auto description = readFile(folder + ".fnt");
  auto page = Bitmap::decode(readFile(folder + "_0.png"));
  push(common, "star", {"star"}, RED);
  push(common, "digits", {"digits"}, RED);
  push(common, "star", {"star"}, GREEN);
  EXPECT_EQ(look("star"), RED) << "its atlases are never replaced";

  // The font takes over the page called "digits", so that name no longer answers as a picture. A
  // second call with the same name throws.
  EXPECT_TRUE(common.loadFontTextureFromBitmap("digits", description, page));
  EXPECT_EQ(look("digits"), MAGENTA);
  EXPECT_EQ(look("star"), RED);
  EXPECT_THROW(common.loadFontTextureFromBitmap("digits", description, page), MorveskError);
  common.loadBitmapFonts({"digits", "absent"});
  EXPECT_TRUE(FontRegistry::ME->getBitmapFont("digits")->has(U'7'));
  EXPECT_FALSE(FontRegistry::ME->getBitmapFont("absent"));
  EXPECT_THROW(common.dispose(), MorveskError);
}

TEST_F(PacksTest, DataOutlivesTheRelease) {
  missingContent.allow(Missing::PICTURE, {"patternBitmap"});
  Assets pack("pack");
  pack.checkLoad();
  push(pack, "a", {"star"}, RED);
  pack.loadBytes("movie", {1, 2});
  // For bytes as for bitmaps the first one under a name wins. Only the bitmap leaves an error in
  // the log, as the exact comparison below shows.
  pack.loadBytes("movie", {3});
  auto picture = make<Bitmap>(2, 2);
  EXPECT_THROW(pack.getBitmap("pattern"), MorveskError) << "too early";
  pack.loadBitmapFromByteArray("pattern", picture);
  pack.loadBitmapFromByteArray("pattern", make<Bitmap>(3, 3));
  EXPECT_EQ(pack.getBitmap("pattern"), picture);
  EXPECT_EQ(log.errors, std::vector<std::string>{"@Assets duplicate bitmap pattern"});
  pack.dispose();
  EXPECT_EQ(pack.getBytes("movie"), (Bytes{1, 2}));
  EXPECT_THROW(pack.getBitmap("pattern"), MorveskError);
}

TEST_F(PacksTest, WhatIsOnScreenOutlivesItsPack) {
  Assets pack("pack");
  // Two loads need two releases, so the pack still counts as cached after the first dispose.
  pack.checkLoad(), pack.checkLoad();
  push(pack, "a", {"star"}, RED);
  auto screen = show<Component>();
  screen->addImage("star");
  pack.dispose();
  EXPECT_TRUE(pack.isCached());
  pack.dispose();
  EXPECT_FALSE(pack.isCached());
  step();
  EXPECT_COLOR(RED, pixel(2, 2));
}

TEST_F(PacksTest, AnImageFreesOnlyWhatItOwns) {
  push(*Pack::ME, "a", {"star"}, RED);
  auto own = make<Bitmap>(4, 4), lent = make<Bitmap>(4, 4);
  for (const auto& bitmap : {own, lent}) {
    // The last argument says whether the image owns the bitmap. It is true for "own" only, so
    // disposing the second image must leave "lent" usable.
    auto image = DisposableImage::fromBitmapData("spot", bitmap, bitmap == own);
    EXPECT_EQ(image->texture()->name(), "DisposableImage:spot");
    image->dispose();
  }
  EXPECT_TRUE(own->disposed());
  EXPECT_FALSE(lent->disposed());
  DynamicTextures marks;
  // Here the bitmap is handed over, and disposing the marks disposes it too.
  marks.createTexture("mark", lent);
  marks.dispose();
  EXPECT_TRUE(lent->disposed());
  DisposableImage::fromTexture(AssetsAggregator::ME->texture("star"), {0, 0, 5, 5})->dispose();
  EXPECT_EQ(look("star"), RED);
}

TEST_F(PacksTest, SurviveALostContext) {
  struct Loader : Object {
    int asked = 0;
  } loader;
  Assets pack("pack");
  std::string atlas = SOURCE_DIR "/build/content/work/m1x1/commons/main0_M1";
  auto description = readFile(atlas + ".xml"), page = readFile(atlas + "_E.atf");
  // After a loss the pack asks this handler for the compressed page, and the handler must answer
  // with restoreAtf. The counter shows that it is asked once.
  pack.loadTextureFromByteArrays("main0", description, page, {&loader, [&] {
                                                                ++loader.asked;
                                                                pack.restoreAtf("main0", page);
                                                              }});
  auto button = show<Component>();
  button->addImage("btn_back_sk");
  step();
  auto before = pixel(30, 30);
  ASSERT_NE(before, 0u);

  Surface::ME->loseContext();
  // An atlas that arrives while the context is lost is kept back. It can be found once the context
  // is restored and the app has woken up.
  push(pack, "late", {"star"}, RED);
  EXPECT_FALSE(pack.getRegistry().texture("star")) << "there is nothing to put it on";
  Surface::ME->restoreContext();
  ActivationController::ME->wakeup();
  EXPECT_TRUE(pack.getRegistry().texture("star"));
  EXPECT_EQ(loader.asked, 1);
  step();
  EXPECT_COLOR(before, pixel(30, 30));
}

TEST_F(PacksTest, ComingAndGoingLeavesNothingBehind) {
  Assets pack("pack");
  auto comeAndGo = [&] {
    pack.checkLoad();
    push(pack, "a", {"star", "run1", "run2"}, RED, 64, 64);
    push(pack, "b", {"moon", "run3"}, RED, 64, 64);
    pack.textures("run");
    AssetsAggregator::ME->texture("moon");
    pack.dispose();
    Loop::ME->endFrame();
  };
  // The first round is a warm-up, so that what is allocated once and kept does not count. The 200
  // rounds after it may add less than 4096 bytes together, so a leak of 21 bytes a round (4200)
  // would fail.
  comeAndGo();
  auto textures = liveTextures().size();
  auto memory = memoryInUse();
  for (int i = 0; i < 200; ++i) comeAndGo();
  EXPECT_EQ(liveTextures().size(), textures);
  EXPECT_LT(memoryInUse(), memory + 4096);
}

TEST_F(PacksTest, TellWhatNobodyLooksAt) {
  engine::AssetDumper::ME->REMOTE_DUMP_USES = true;
  Assets pack("pack");
  push(pack, "a", {"moon", "star", "run1"}, RED);
  pack.loadBytes("movie", {1});
  pack.texture("star");
  pack.textures("run");
  // "star" was asked for by name and "run1" through its prefix, which leaves the moon and the
  // bytes. Pictures are listed with their atlas, data without one.
  EXPECT_EQ(pack.getUnusedTextureList(), "\npack:a.moon\npack:movie...");
  EXPECT_EQ(pack.getUnusedTextureList(true), "\n1:: pack:a.moon\n2:: pack:movie...");
}

/// Tests packs whose pictures are installed with the program.
struct EmbeddedPacksTest : PacksTest {
  EmbeddedPacksTest() {
    MorveskContext::ME->platformServices(nullptr);
    // Lets the files written below be found as if they had been installed.
    Folders::ME->install = Folders::ME->storage;
    File::storage("art/Sheet.png").write(Bitmap(10, 10, false, 0xFF000000 | GREEN).encodePng());
    File::storage("art/Sheet.xml")
        .write("<atlas><region name=\"star\" x=\"0\" y=\"0\" w=\"10\" h=\"10\"/></atlas>");
    File::storage("art/movie").write("abc");
    File::storage("art/spark.png").write(Bitmap(4, 4).encodePng());
    File::storage("art/spark.pex").write("<particles maxNumParticles=\"5\" lifespan=\"1\"/>");
  }
  const EmbedClass art{"Art", "art", {{{"Sheet"}, {"Texture", "XML"}}, {{"movie"}, {"Bytes"}}}};
};

TEST_F(EmbeddedPacksTest, BuildTheirAtlasesOnceForAllUsers) {
  missingContent.allow(Missing::PICTURE, {"otherBytes", "star"});
  Assets pack("pack");
  EXPECT_THROW(pack.loadAtlases(), MorveskError);
  // Clears what the failed attempt left, so the two calls that follow bring the count to exactly
  // 2.
  pack.dispose(true);
  pack.setTextureClass(&art);
  pack.setTextureClass(&art);
  EXPECT_EQ(pack.loadCount(), 2);
  EXPECT_EQ(look("star"), GREEN);
  EXPECT_EQ(textOf(pack.getBytes("movie")), "abc");
  EXPECT_THROW(pack.getBytes("other"), MorveskError);
  Surface::ME->loseContext();
  Surface::ME->restoreContext();
  EXPECT_EQ(look("star"), GREEN);
  pack.dispose();
  EXPECT_EQ(look("star"), GREEN);
  pack.dispose();
  EXPECT_EQ(look("star"), MAGENTA);

  pack.setTextureClassIgnoreFonts(&art, {"Sheet"});
  EXPECT_FALSE(pack.isCached());
}

TEST_F(EmbeddedPacksTest, EffectsAreUsedAgain) {
  missingContent.allow(Missing::PARTICLE, {"absent"});
  const EmbedClass effects{"Effects", "art", {{{"spark"}, {"Pex", "Texture"}}}};
  Particles pool;
  pool.load(&effects);
  auto first = pool.retrieveParticle("spark"), second = pool.retrieveParticle("spark");
  ASSERT_TRUE(first && second && first != second);
  second->values.lifespan = 9;
  pool.offerParticle("spark", second);
  pool.offerParticle("spark", first);
  // The effect offered first comes out first: "second" went back before "first". Its lifespan of 9
  // is back at the 1 from the file.
  EXPECT_EQ(pool.retrieveParticle("spark"), second);
  EXPECT_EQ(second->values.lifespan, 1) << "as good as new";
  EXPECT_EQ(pool.retrieveParticle("spark"), first);
  EXPECT_FALSE(pool.retrieveParticle("absent"));
  pool.dispose();
  EXPECT_FALSE(pool.retrieveParticle("spark"));
  // There is a Sheet.png, but no Sheet.pex was written, so loading has to fail.
  const EmbedClass damaged{"Damaged", "art", {{{"Sheet"}, {"Pex", "Texture"}}}};
  EXPECT_ANY_THROW(pool.load(&damaged));
}

}  // namespace
}  // namespace view
