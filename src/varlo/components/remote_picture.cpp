/*
 * Builds addresses on the static server and shows downloaded pictures cropped to a box. `load`
 * starts a download that ends in one of two callbacks; the bitmap one wraps its data in a texture
 * and hands over to the other, which crops, scales and fades in. `arrived` runs last, when the
 * picture is already a child.
 */
#include "varlo/components/remote_picture.h"

#include <algorithm>

#include "mob/context.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"

namespace varlo {

namespace {

/// The beginning of `url` that names the server, such as "https://example.com".
std::string_view originOf(std::string_view url) {
  auto host = url.find("//");
  return host == url.npos ? "" : url.substr(0, url.find_first_of("/?#", host + 2));
}

}  // namespace

std::string servedPicture(std::string path) {
  constexpr std::string_view SCREEN = "@screen@";
  if (auto place = path.find(SCREEN); place != path.npos)
    path.replace(place, SCREEN.size(), MobContext::ME->screenId);
  std::string host = Utils::props().asString("staticUrl"), url = host + path;
  // The path is joined directly to the host, so without a slash between them ".net/a.png" would
  // lengthen the server's name. Comparing origins after joining catches this.
  if (originOf(url) == originOf(host)) return url;
  Utils::log("THIS PICTURE IS NOT OURS");
  return "";
}

void RemotePicture::load(const std::string& url) {
  // The address is stored before the download, so repeating it starts nothing, even after a
  // failure.
  if (std::exchange(url_, url) == url) return;
  removeChildren(0, -1, true);
  ExternalImageManager::ME->retrieveUrl(url, this);
}

void RemotePicture::callbackBitmap(const Ref<Bitmap>& bitmap) {
  callbackTexture(Texture::fromBitmap("containerImage", bitmap));
}

void RemotePicture::callbackTexture(const Ref<Texture>& texture) {
  removeChildren(0, -1, true);
  // The larger ratio covers the box. A 400x400 texture in a 200x100 box gets scale 0.5, and its
  // middle 400x200 is kept. A height of 0 makes the second ratio 0, so the width decides.
  double scale = std::max(width_ / texture->width(), height_ / texture->height());
  double wide = width_ / scale, high = height_ > 0 ? height_ / scale : texture->height();
  Rectangle middle{(texture->width() - wide) / 2, (texture->height() - high) / 2, wide, high};
  auto picture =
      addImage(Texture::fromRegion("containerImage", texture, middle), {{SCALE, scale}, {ALPHA, 0}});
  MTween->fadeIn(picture, 0.3, 0, "linear", true);
  arrived();
}

}  // namespace varlo
