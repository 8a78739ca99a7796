/*
 * Finds pictures by name in the packs and makes images that own their texture. Both factories
 * create a new texture for the image, so `dispose` frees that one and, if a bitmap was attached,
 * the bitmap too.
 */
#include "view/images/image.h"

#include "view/assets/assets_aggregator.h"

namespace view {

Picture::Picture(std::string_view name) : texture_(AssetsAggregator::ME->texture(name)) {}
Pictures::Pictures(std::string_view prefix) : textures_(AssetsAggregator::ME->textures(prefix)) {}

namespace {
std::string ownName(const std::string& name) { return "DisposableImage:" + name; }
}  // namespace

Ref<DisposableImage> DisposableImage::fromBitmapData(const std::string& name, Ref<Bitmap> bitmap,
                                                     bool disposeBitmapData) {
  auto image = make<DisposableImage>(Texture::fromBitmap(ownName(name), bitmap));
  // Comes last because the move empties `bitmap`, which the texture above needs.
  if (disposeBitmapData) image->attachBitmapData(std::move(bitmap));
  return image;
}

Ref<DisposableImage> DisposableImage::fromTexture(const Ref<Texture>& texture, const Rectangle& region,
                                                  const Rectangle& frame, bool rotated) {
  // The image owns just the new region texture, so disposing of it does not call `dispose` on
  // `texture`.
  return make<DisposableImage>(
      Texture::fromRegion(ownName(texture->name()), texture, region, frame, rotated));
}

DisposableImage* DisposableImage::attachBitmapData(Ref<Bitmap> bitmap) {
  bitmap_ = std::move(bitmap);
  return this;
}

void DisposableImage::dispose() {
  MorveskImage::dispose();
  // The texture goes before the bitmap from which it was made.
  texture()->dispose();
  if (bitmap_) bitmap_->dispose();
}

}  // namespace view
