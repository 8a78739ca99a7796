/*
 * Exercises the loading of pictures from addresses against a local server: one load shared among
 * several askers, the cache, refused answers, and the photos and crops made from the result. A
 * request goes through ExternalImageManager to Http and comes back to the receiver while settle
 * turns the loop. A cached picture or a texture from the assets arrives within the call itself.
 * loads counts the requests for /face and /text, which tells a fresh answer from a remembered one.
 */
#include "view/images/external_images.h"

#include "host/server.h"
#include "platform/files/file.h"
#include "platform/net/http.h"
#include "support/model.h"
#include "support/screens.h"
#include "support/turning.h"
#include "view/assets/common_assets.h"
#include "view/images/bitmap_utils.h"
#include "view/images/photo.h"

namespace view {
namespace {

constexpr std::uint32_t RED = 0xFF0000, GREEN = 0x00FF00, BLUE = 0x0000FF;

struct Receiver : ExternalImageCallback {
  bool isDisposed() const override { return disposed; }
  void callbackBitmap(const Ref<Bitmap>& bitmap) override {
    bitmaps.push_back(bitmap);
    if (fails) throw MorveskError("no");
  }
  void callbackTexture(const Ref<Texture>& texture) override { textures.push_back(texture->name()); }

  bool disposed = false;
  bool fails = false;
  std::vector<Ref<Bitmap>> bitmaps;
  std::vector<std::string> textures;
};

struct ExternalImagesTest : OnScreen {
  ExternalImagesTest() {
    MorveskContext::ME->platformServices(&services);
    server.page("/face", [this](const auto& query) {
      ++loads;
      auto color = query.contains("green") ? GREEN : RED;
      auto file = Bitmap(20, 10, false, 0xFF000000 | color).encodePng();
      return host::Server::Page{std::string(file.begin(), file.end()), "image/png"};
    });
    server.page("/text", [this](const auto&) {
      ++loads;
      return host::Server::Page{"no picture"};
    });
    // A whole picture with 9 << 20 = 9,437,184 blanks behind it, so its start alone gives no
    // ground for refusal. This page does not raise loads.
    server.page("/huge", [](const auto&) {
      auto file = Bitmap(4, 4).encodePng();
      return host::Server::Page{std::string(file.begin(), file.end()) + std::string(9 << 20, ' ')};
    });
    push(*CommonAssets::ME, "main0", {"avatar_default_sk", "prof_06_sk"}, BLUE);
    CommonAssets::ME->PROFL_TEXTURES = {"prof_01_sk", "prof_06_sk"};
  }
  // closes the client's connections, because the test's server does not end while one is open
  ~ExternalImagesTest() override { Http::ME.reset(); }

  void settle() {
    EXPECT_TRUE(turnUntil([] { return !Http::ME->busy(); }));
  }
  std::string url(const std::string& query = "") { return server.address() + "/face?" + query; }

  TestServices services;
  RecordedLog log;
  std::atomic<int> loads = 0;
  // Declared after loads, and so destroyed before it, because the page handlers count there.
  host::Server server;
  ExternalImageManager& images = *ExternalImageManager::ME;
};

TEST_F(ExternalImagesTest, OneLoadServesAllWhoAsk) {
  auto failing = make<Receiver>(), gone = make<Receiver>(), last = make<Receiver>();
  failing->fails = true;
  // The failing receiver comes first, so its exception would cut off the others if it were not
  // held back. All three ask before the answer is there, which makes three misses but one load.
  for (const auto& receiver : {failing, gone, last}) images.retrieveUrl(url(), receiver);
  gone->disposed = true;
  settle();
  EXPECT_EQ(loads, 1);
  EXPECT_EQ(failing->bitmaps.size(), 1u);
  EXPECT_EQ(gone->bitmaps.size(), 0u);
  ASSERT_EQ(last->bitmaps.size(), 1u) << "behind a failing one";
  images.retrieveUrl(url(), last);
  EXPECT_EQ(last->bitmaps.size(), 2u) << "at once";
  EXPECT_EQ(images.hits(), 1u);
  EXPECT_EQ(images.misses(), 3u);
}

TEST_F(ExternalImagesTest, AComponentAsksForItselfAndMayGoMeanwhile) {
  struct Card : Component, ExternalImageCallback {
    explicit Card(int& pictures) : pictures(pictures) {}
    bool isDisposed() const override { return Component::isDisposed(); }
    void callbackBitmap(const Ref<Bitmap>&) override { ++pictures; }
    void callbackTexture(const Ref<Texture>&) override {}
    int& pictures;
  };
  int pictures = 0;
  std::vector cards{make<Card>(pictures), make<Card>(pictures), make<Card>(pictures)};
  for (const auto& card : cards) images.retrieveUrl(url(), card.get());
  cards[0]->dispose();
  // Frees the card while its load is under way. The manager was handed a bare pointer and must
  // find out that the card is gone. Of the three cards one is left to count.
  cards[1] = nullptr;
  settle();
  EXPECT_EQ(pictures, 1);
}

TEST_F(ExternalImagesTest, TheLeastUsedGoesFirst) {
  auto receiver = make<Receiver>();
  for (int i = 0; i < 81; ++i) {
    images.retrieveUrl(url(std::to_string(i)), receiver);
    settle();
    // Asking for 0 after each load keeps it the most used, while 1 to 80 are asked for once. 81
    // pictures are more than the cache keeps: 0 still comes from memory afterwards, 1 is loaded
    // anew as number 82.
    images.retrieveUrl(url("0"), receiver);
  }
  EXPECT_EQ(loads, 81);
  images.retrieveUrl(url("0"), receiver);
  images.retrieveUrl(url("1"), receiver);
  settle();
  EXPECT_EQ(loads, 82);
}

TEST_F(ExternalImagesTest, BadAddressesAndAnswersReachNobody) {
  auto receiver = make<Receiver>();
  // A real picture in a file, so that the refusal rests on the address and not on the content.
  auto local = File::storage("picture.png");
  local.write(Bitmap(4, 4).encodePng());
  for (int i = 0; i < 2; ++i) {
    for (const auto& address :
         {std::string(), server.address() + "/null/picture", server.address() + "/text",
          server.address() + "/absent", server.address() + "/huge", "file://" + local.path().string()}) {
      images.retrieveUrl(address, receiver);
      settle();
    }
  }
  Loop::ME->turn();
  EXPECT_TRUE(receiver->bitmaps.empty());
  EXPECT_EQ(loads, 1) << "a failed one is not asked for again";
}

TEST_F(ExternalImagesTest, APictureWhoseLineWasLostComesTheNextTime) {
  auto receiver = make<Receiver>();
  // A cut line is not held against the address, unlike the bad answer in the test before: the
  // second round loads again and delivers.
  server.faults.next(host::Fault::CUT);
  for (std::size_t expected : {0, 1}) {
    images.retrieveUrl(url(), receiver);
    settle();
    EXPECT_EQ(receiver->bitmaps.size(), expected);
  }
}

TEST_F(ExternalImagesTest, UsersShowThePictureTheyChose) {
  auto receiver = make<Receiver>();
  UserInfo user;
  EXPECT_THROW(images.retrieve(user, receiver), MorveskError);
  user.setAnnex(make<FBUserAnnex>());
  // The number counts from 1 in PROFL_TEXTURES: 2 gives its second name, while 0 and 9 lie outside
  // and give the default picture.
  for (int picture : {0, 2, 9}) {
    user.annex()->pix = picture;
    images.retrieve(user, receiver);
  }
  images.retrieveUrl(url(), receiver, UserPicture{"uid", 2});
  EXPECT_EQ(receiver->textures,
            (std::vector<std::string>{"avatar_default_sk", "prof_06_sk", "avatar_default_sk", "prof_06_sk"}));
  EXPECT_EQ(loads, 0);
}

TEST_F(ExternalImagesTest, APhotoShowsTheLastOneAskedFor) {
  auto photo = show(make<Photo>(100), {{X, 10}});
  int first = 0, second = 0;
  photo->setUrlPicture(url("red"), {photo.get(), [&] { ++first; }});
  photo->setUrlPicture(url("green"), {photo.get(), [&] { ++second; }});
  settle();
  step();
  EXPECT_COLOR(GREEN, pixel(57, 47));
  EXPECT_EQ(first, 0);
  EXPECT_EQ(second, 1);

  // A picture from the assets needs no load, so the callback runs within the call. first was still
  // 0, because the replaced request stayed silent.
  photo->setPicture("", "square", -1, {photo.get(), [&] { ++first; }}, UserPicture{"", 2});
  EXPECT_EQ(first, 1) << "before it returns";
  photo->setUrlPicture(url("late"));
  photo->dispose();
  settle();
}

TEST_F(ExternalImagesTest, PhotosAreCutToTheirMask) {
  struct Look {
    const char* mask;
    Point inside, outside;
  };
  double x = 0;
  // Circle: 50, 94 is 44 from the middle and 2, 50 is 48, so the edge runs between them. Square:
  // the corner at 1, 1 is cut away. No mask: the corner is filled, and 101 lies in the gap between
  // photos that stand 110 apart.
  for (const auto& [mask, inside, outside] :
       {Look{"circle", {50, 94}, {2, 50}}, Look{"square", {98, 50}, {1, 1}}, Look{"", {1, 1}, {101, 50}}}) {
    auto photo = show(make<Photo>(100, mask), {{X, x}});
    photo->setUrlPicture(url());
    settle();
    step();
    EXPECT_COLOR(RED, pixel(x + inside.x, inside.y)) << mask;
    EXPECT_COLOR(0, pixel(x + outside.x, outside.y)) << mask;
    x += 110;
  }
  picture("photos");
}

TEST_F(ExternalImagesTest, ACallerGetsAComponentOfItsSize) {
  std::vector<Ref<Component>> made;
  auto receiver = make<PhotoCallback>(
      Callback<const Ref<Component>&>{&services, [&](const Ref<Component>& c) { made.push_back(c); }}, 40,
      30);
  images.retrieveUrl(url(), receiver);
  settle();
  images.retrieveUrl("", receiver, UserPicture{});
  auto gone = make<Bitmap>(4, 4);
  // A bitmap that was disposed of yields no component, so made stays at two.
  gone->dispose();
  receiver->callbackBitmap(gone);
  ASSERT_EQ(made.size(), 2u);
  for (const auto& component : made) EXPECT_EQ(component->bounds(), (Rectangle{0, 0, 40, 30}));
}

TEST(BitmapUtilsTest, CropsTheMiddle) {
  Bitmap wide(200, 100, false, 0xFFFF0000);
  for (int x = 50; x < 150; ++x) {
    for (int y = 0; y < 100; ++y) wide.setPixel32(x, y, 0xFF00FF00);
  }
  auto square = BitmapUtils::cropBitmap(wide, 100, 100);
  EXPECT_EQ(square->getPixel32(1, 1), 0xFF00FF00);
  EXPECT_EQ(square->getPixel32(98, 98), 0xFF00FF00);
  // The middle, 100 wide, is halved to the width of 50, so the 100 rows become 50 of the 80: row
  // 40 is filled, row 5 stays empty.
  auto half = BitmapUtils::cropBitmap(wide, 50, 80);
  EXPECT_EQ(half->getPixel32(25, 40), 0xFF00FF00);
  EXPECT_EQ(half->getPixel32(25, 5), 0u) << "the height has no part in the scale";
  auto framed = BitmapUtils::cropLobbyBitmap(wide, 100, 100);
  // The shift leaves the alpha: the top margin covers row 5 and has ended by row 8.
  EXPECT_EQ(framed->getPixel32(50, 5) >> 24, 0u);
  EXPECT_EQ(framed->getPixel32(50, 8), 0xFF00FF00);
}

}  // namespace
}  // namespace view
