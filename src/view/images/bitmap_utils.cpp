/*
 * Cuts pictures to a given size and keeps textures made at run time together with their bitmaps.
 * The lobby variant builds on the plain crop and then applies a tilted mask. Created textures are
 * collected until one dispose call frees them all.
 */
#include "view/images/bitmap_utils.h"

#include <algorithm>
#include <numbers>

#include "platform/texture/bitmap.h"
#include "platform/texture/drawing.h"

namespace view {

Ref<Bitmap> BitmapUtils::cropBitmap(const Bitmap& bmp, int width, int height) {
  // The shorter side is scaled to the target width and the result is centred. For a 50 by 50
  // target, a 200 by 100 picture shrinks to 100 by 50 and starts at x -25, which cuts 25 off both
  // sides.
  double scale = double(width) / std::min(bmp.width(), bmp.height());
  auto cropped = make<Bitmap>(width, height, true, 0);
  cropped->draw(bmp,
                {scale, 0, 0, scale, (width - bmp.width() * scale) / 2, (height - bmp.height() * scale) / 2});
  return cropped;
}

Ref<Bitmap> BitmapUtils::cropLobbyBitmap(const Bitmap& bmp, int width, int height, double rotation) {
  constexpr double border = 7;
  Bitmap mask(width, height, true, 0);
  double angle = rotation * std::numbers::pi / 180, cos = std::cos(angle), sin = std::sin(angle);
  auto corner = [&](double x, double y) {
    // The rectangle turns around its top left corner at 7, 7, not around its middle.
    return Point{border + x * cos - y * sin, border + x * sin + y * cos};
  };
  double w = width - 2 * border, h = height - 2 * border;
  Drawing(mask)
      .fill(0)
      .moveTo(corner(0, 0))
      .lineTo(corner(w, 0))
      .lineTo(corner(w, h))
      .lineTo(corner(0, h))
      .end();
  auto cropped = cropBitmap(bmp, width, height);
  // Pixels have four bytes with alpha last. Both bitmaps have the same size, so one index fits
  // both.
  for (std::size_t alpha = 3; alpha < mask.pixels().size(); alpha += 4) {
    auto& pixel = cropped->pixels()[alpha];
    pixel = static_cast<std::uint8_t>(pixel * mask.pixels()[alpha] / 255);
  }
  return cropped;
}

void BitmapDataContainer::dispose() {
  // The list is emptied first, so a second call finds nothing to free.
  for (const auto& bitmap : std::exchange(list_, {})) bitmap->dispose();
}

Ref<Texture> DynamicTextures::createTexture(const std::string& name, const Ref<Bitmap>& bmp, double scale,
                                            bool repeat) {
  pushBitmapData(bmp);
  return textures_.emplace_back(Texture::fromBitmap(name, bmp, {.scale = scale, .repeat = repeat}));
}

void DynamicTextures::dispose() {
  for (const auto& texture : std::exchange(textures_, {})) texture->dispose();
  bitmapDataContainer_.dispose();
}

}  // namespace view
