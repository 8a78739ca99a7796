/*
 * Checks bitmaps and the shapes drawn on them by reading single pixels back as alpha, red, green
 * and blue, eight bits each from the top. Files go through encodePng and decode, and damaged ones
 * must end in an Error or a picture within the memory limit. The drawing tests compare pixels with
 * positions worked out from the geometry.
 */
#include "platform/texture/bitmap.h"

#include <cmath>
#include <numbers>

#include <gtest/gtest.h>
#include <zlib.h>

#include "platform/core/error.h"
#include "platform/texture/drawing.h"
#include "support/files.h"
#include "support/fuzz.h"

using namespace platform;

namespace {

TEST(BitmapTest, KeepsEveryPixelThroughAFile) {
  Bitmap bitmap(3, 2, true, 0);
  const std::uint32_t colors[] = {0xFFFF0000, 0x8000FF00, 0x010000FF, 0x00000000, 0xFFFFFFFF, 0x7F123456};
  for (int i = 0; i < 6; ++i) bitmap.setPixel32(i % 3, i / 3, colors[i]);
  auto read = Bitmap::decode(bitmap.encodePng());
  ASSERT_EQ(read->width(), 3);
  ASSERT_EQ(read->height(), 2);
  for (int i = 0; i < 6; ++i) EXPECT_EQ(read->getPixel32(i % 3, i / 3), colors[i]) << i;
  // With a width of 3, x = 3 lies outside, and reading there gives 0 instead of an error.
  EXPECT_EQ(read->getPixel32(3, 0), 0U);
}

TEST(BitmapTest, ReadsPhotos) {
  // the photo's quarters are red and green above, blue and white below
  auto photo = Bitmap::decode(readTestFile("corners.jpg"));
  ASSERT_EQ(photo->width(), 16);
  // JPEG does not keep colors exactly, so each channel may differ by 12. The points lie well
  // inside their quarters, away from the blurred borders at 8.
  auto near = [&](int x, int y, std::uint32_t color) {
    for (int shift : {0, 8, 16, 24}) {
      int found = photo->getPixel32(x, y) >> shift & 0xFF, wanted = color >> shift & 0xFF;
      EXPECT_NEAR(found, wanted, 12) << x << "," << y;
    }
  };
  near(2, 2, 0xFFFF0000);
  near(13, 2, 0xFF00FF00);
  near(2, 13, 0xFF0000FF);
  near(13, 13, 0xFFFFFFFF);
}

TEST(BitmapTest, RefusesWhatIsNoPicture) {
  auto photo = readTestFile("corners.jpg");
  photo.resize(photo.size() / 2);
  EXPECT_THROW(Bitmap::decode(photo), Error);
  EXPECT_THROW(Bitmap::decode({}), Error);
  EXPECT_THROW(Bitmap(0, 10), Error);
  // This asks for 2 to the power of 40 pixels, a product that does not fit in 32 bits.
  EXPECT_THROW(Bitmap(1 << 20, 1 << 20), Error);
}

/// Corrects the checksums in a damaged PNG, so that the decoder does not refuse the file at once.
void mendChecksums(Fuzz::Bytes& file) {
  // Chunks follow the 8 bytes of the PNG signature: 4 for the length, 4 for the type, the data,
  // and 4 for the checksum of type and data. A first chunk with 13 bytes of data has its checksum
  // at 29, and the next chunk starts at 33.
  for (std::size_t at = 8; at + 12 <= file.size();) {
    std::size_t length = std::size_t(file[at]) << 24 | std::size_t(file[at + 1]) << 16 |
                         std::size_t(file[at + 2]) << 8 | file[at + 3];
    // A damaged length may point past the end, so the rest stays as it is. The loop condition
    // keeps this subtraction from going below zero.
    if (length > file.size() - at - 12) return;
    auto sum = crc32(0, &file[at + 4], static_cast<uInt>(length + 4));
    for (std::size_t i = 0; i < 4; ++i)
      file[at + 8 + length + i] = static_cast<std::uint8_t>(sum >> (24 - 8 * i));
    at += length + 12;
  }
}

TEST(BitmapTest, TakesDamagedPictures) {
  Bitmap drawn(9, 7, true, 0x80112233);
  Drawing(drawn).fill(0xFF8800).circle({4, 3}, 3);
  Fuzz({drawn.encodePng(), readTestFile("corners.jpg")})
      .repair(mendChecksums)
      // a damaged picture must not take more memory than the largest allowed one, with 16 million pixels
      .memory(200 << 20)
      .run([](Fuzz::Input file) { Bitmap::decode(file); });
}

TEST(BitmapTest, DrawsScaledAndClipped) {
  Bitmap half(4, 4, false, 0xFF0000FF);
  for (int y = 0; y < 4; ++y) {
    for (int x = 0; x < 2; ++x) half.setPixel32(x, y, 0xFFFF0000);
  }
  Bitmap target(12, 8, true, 0);
  // Doubled and moved right by 2, the picture covers x from 2 to 10, with red turning to blue at
  // 6. The clip keeps only the rows above 4.
  target.draw(half, {2, 0, 0, 2, 2, 0}, {0, 0, 12, 4});
  EXPECT_EQ(target.getPixel32(1, 1), 0U);
  EXPECT_EQ(target.getPixel32(2, 0), 0xFFFF0000) << "edges stay sharp";
  EXPECT_EQ(target.getPixel32(9, 3), 0xFF0000FF);
  EXPECT_EQ(target.getPixel32(5, 4), 0U) << "outside the clip";
  target.dispose();
  target.dispose();
  EXPECT_THROW(target.draw(half), Error);
}

TEST(DrawingTest, GradientsSpanTheWholeBitmap) {
  constexpr int width = 40, height = 20;
  double angle = std::numbers::pi / 9;
  Bitmap bitmap(width, height, true, 0);
  Drawing(bitmap).fillGradient(0xFF0080, 0x00FF80, angle).rect({0, 0, width, height});
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      // At the pixel 0, 0 this is 0.5 - 0.47 - 0.17, which is clamped to 0 and gives the first
      // color; the middle gives 0.5. Blue is 0x80 in both colors and must not change at all.
      double t = std::clamp(
          0.5 + std::cos(angle) * (x - width / 2.0) / width + std::sin(angle) * (y - height / 2.0) / height,
          0.0, 1.0);
      auto found = bitmap.getPixel32(x, y);
      ASSERT_NEAR(found >> 16 & 0xFF, 255 * (1 - t), 1.5) << x << "," << y;
      ASSERT_NEAR(found >> 8 & 0xFF, 255 * t, 1.5);
      ASSERT_EQ(found & 0xFF, 0x80U);
    }
  }
}

TEST(DrawingTest, ShapesCoverWhatTheySay) {
  Bitmap bitmap(40, 40, true, 0);
  Drawing(bitmap).fill(0xFFFFFF).roundRect({0, 0, 40, 40}, 10, 10);
  EXPECT_EQ(bitmap.getPixel32(0, 0), 0U);
  // The corner's circle has its center at 10, 10 and a radius of 10. This pixel is about 12 away
  // from it, while 4, 4 is well within.
  EXPECT_EQ(bitmap.getPixel32(1, 1) >> 24, 0U);
  EXPECT_EQ(bitmap.getPixel32(4, 4), 0xFFFFFFFF);
  EXPECT_EQ(bitmap.getPixel32(10, 0), 0xFFFFFFFF);

  Bitmap corner(20, 20, true, 0);
  // The curve bends toward 20, 20 and passes through 15, 15 halfway, so 13, 13 is inside and 17,
  // 17 outside.
  Drawing(corner).fill(0x00FF00).moveTo({0, 0}).lineTo({0, 20}).curveTo({20, 20}, {20, 0}).end();
  EXPECT_EQ(corner.getPixel32(0, 18), 0xFF00FF00);
  EXPECT_EQ(corner.getPixel32(13, 13), 0xFF00FF00);
  EXPECT_EQ(corner.getPixel32(17, 17), 0U);
}

}  // namespace
