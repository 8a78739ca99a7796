#include "varlo/components/remote_picture.h"

#include <algorithm>

namespace varlo {

void RemotePicture::load(const std::string& url) {
  if (std::exchange(url_, url) == url) return;
  removeChildren(0, -1, true);
  ExternalImageManager::ME->retrieveUrl(url, this);
}

void RemotePicture::callbackBitmap(const Ref<Bitmap>& bitmap) {
  callbackTexture(Texture::fromBitmap("containerImage", bitmap));
}

void RemotePicture::callbackTexture(const Ref<Texture>& texture) {
  removeChildren(0, -1, true);
  double scale = std::max(width_ / texture->width(), height_ / texture->height());
  double wide = width_ / scale, high = height_ > 0 ? height_ / scale : texture->height();
  Rectangle middle{(texture->width() - wide) / 2, (texture->height() - high) / 2, wide, high};
  auto picture =
      addImage(Texture::fromRegion("containerImage", texture, middle), {{SCALE, scale}, {ALPHA, 0}});
  MTween->fadeIn(picture, 0.3, 0, "linear", true);
  arrived();
}

}  // namespace varlo
