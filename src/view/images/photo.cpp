/*
 * Draws loaded pictures into a render texture and cuts them to a shape. `ask` prepares the
 * component, clears the old picture and sends a `Request` to `ExternalImageManager`; the answer
 * returns through the request to `show`, which needs the render texture and mask made in `draww`.
 * `PhotoCallback` serves callers that want a finished component instead of a `Photo`.
 */
#include "view/images/photo.h"

#include <cmath>

#include "domain/context/context.h"
#include "platform/texture/drawing.h"
#include "qorbin/log/utils.h"
#include "view/gpu_view_utils.h"

namespace view {

/// One request for a picture. A new request replaces the photo's older one, whose answer is then ignored.
struct Photo::Request : ExternalImageCallback {
  Request(Photo* photo, Callback<> callback) : photo(photo), callback(std::move(callback)) {}

  // The last test makes an older request count as disposed as soon as `newest_` holds another one.
  bool isDisposed() const override { return !photo || photo->isDisposed() || photo->newest_.get() != this; }
  void callbackBitmap(const Ref<Bitmap>& bitmap) override {
    callbackTexture(bitmap && !bitmap->disposed() ? Texture::fromBitmap("photoImage_bitmap", bitmap)
                                                  : nullptr);
  }
  void callbackTexture(const Ref<Texture>& texture) override {
    if (isDisposed()) return;
    if (texture) photo->show(texture);
    // Also runs when the bitmap was unusable and nothing was shown, so the caller still learns
    // that the request has ended.
    callback();
  }

  // Weak, because the photo holds its request in `newest_`; a strong reference back would keep
  // both alive.
  Weak<Photo> photo;
  Callback<> callback;
};

void Photo::draww() {
  // Must be set before `mask()`, which uses it. At 2 pixels a unit, a size of 75 gives a texture
  // of 150 by 150 pixels, shown at 75 by 75 units.
  pixels_ = size_ * GpuViewUtils::pixelsAUnit();
  containerPhoto_ = addComp({{TOUCHABLE, false}});
  mask_ = mask();
  texturePhoto_ = RenderTexture::create("TexturePhoto", pixels_, pixels_);
  containerPhoto_->addImage(texturePhoto_, {{SMOOTHING, "bilinear"}, {WIDTH, size_}, {HEIGHT, size_}});
}

/// The shape to which the photo is cut.
Ref<Texture> Photo::mask() const {
  // The size is part of the name because the round corners depend on `pixels_ / size_`, not on the
  // pixels alone.
  std::string name = "Photo_" + typeMask_ + "_" + std::to_string(size_) + "_" + std::to_string(pixels_);
  return Texture::shared(name, [&] { return Texture::fromBitmap(name, drawMask()); });
}

Ref<Bitmap> Photo::drawMask() const {
  auto mask = make<Bitmap>(pixels_, pixels_, true, 0);
  Drawing shape(*mask);
  shape.fill(0);
  double side = pixels_;
  if (typeMask_ == MASK_CIRCLE) {
    // On phones the picture is a little smaller, to leave room for a frame.
    double radius = MorveskContext::ME->mobile() ? std::round(side * 0.5 * 0.93) : side * 0.5;
    // With 150 pixels the radius is 75, or 69.75 rounded to 70 on phones.
    shape.circle({side * 0.5, side * 0.5}, radius);
  } else {
    // Corners are 10 units wide: 20 pixels for a size of 75 drawn with 150 pixels. Any other mask
    // type gets sharp corners.
    double corner = typeMask_ == MASK_SQUARE ? 10.0 * pixels_ / size_ : 0;
    shape.roundRect({0, 0, side, side}, corner, corner);
  }
  return mask;
}

void Photo::setPortrait(const UserPicture& picture) { setPicture(picture.uid, "", size_, {}, picture); }
void Photo::setPortrait(const UserInfo& user) {
  setPortrait(user.annex() ? user.annex()->picture() : UserPicture());
}

void Photo::setPicture(const UserInfo& user, const std::string& type, int size, Callback<> callback,
                       const std::optional<UserPicture>& picture) {
  ask(FacebookAssetUtils::getImageURL(user, type, size), std::move(callback), picture);
}
void Photo::setPicture(const std::string& uid, const std::string& type, int size, Callback<> callback,
                       const std::optional<UserPicture>& picture) {
  ask(FacebookAssetUtils::getImageURL(uid, type, size), std::move(callback), picture);
}
void Photo::setUrlPicture(const std::string& imgUrl, Callback<> callback) {
  ask(imgUrl, std::move(callback), {});
}

void Photo::ask(const std::string& url, Callback<> callback, const std::optional<UserPicture>& picture) {
  if (isDisposed()) return;
  draw();
  cleanImage();
  // The request must be in `newest_` before `retrieveUrl` runs. A portrait or a cached bitmap is
  // delivered during that call, and would be ignored if the request were not yet the newest.
  newest_ = make<Request>(this, std::move(callback));
  ExternalImageManager::ME->retrieveUrl(url, newest_, picture);
}

void Photo::cleanImage() {
  if (texturePhoto_) texturePhoto_->clear();
}

/// Shows a loaded picture, scaled to the photo's size and cut to its shape, such as a disc.
void Photo::show(const Ref<Texture>& texture) {
  // The size is in pixels, as the image is drawn into the render texture. The mask comes last,
  // because it cuts what has been drawn.
  auto image = createImage(texture, {{WIDTH, pixels_}, {HEIGHT, pixels_}, {SMOOTHING, "trilinear"}});
  texturePhoto_->clear();
  texturePhoto_->draw(*image);
  texturePhoto_->keep(*mask_);
}

void PhotoCallback::callbackBitmap(const Ref<Bitmap>& bitmap) {
  if (!bitmap || bitmap->disposed()) return Utils::log("invalid bitmap");
  // The component gets its own cropped copy, so it does not depend on the shared bitmap.
  auto image = make<ExternalImage>(bitmap);
  image->adjustImage("PhotoCallback", sizeWidth_, sizeHeight_);
  callBack_(image);
}

void PhotoCallback::callbackTexture(const Ref<Texture>& texture) {
  auto component = make<Component>();
  // Unlike a bitmap, a portrait is stretched to the size and not cropped.
  component->addImage(texture, {{SMOOTHING, "bilinear"}, {WIDTH, sizeWidth_}, {HEIGHT, sizeHeight_}});
  callBack_(component);
}

}  // namespace view
