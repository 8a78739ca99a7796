#pragma once

#include "view/images/external_images.h"

namespace platform {
class RenderTexture;
}

namespace view {

/// Shows the picture of a user, or any picture from the network, in a square. It can be cut to a disc or to
/// round corners. A new picture replaces the old one, even when that is still loading.
///
///   face = addComp(make<Photo>(75), {{X, 20}});
///   face->setPortrait(user);
class Photo : public Component {
 public:
  static constexpr const char* MASK_CIRCLE = "circle";
  static constexpr const char* MASK_SQUARE = "square";

  explicit Photo(int size, std::string type = MASK_CIRCLE) : size_(size), typeMask_(std::move(type)) {}

  /// Shows what a user has chosen: one of the game's portraits, or the photo from the social network.
  void setPortrait(const UserPicture& picture);
  void setPortrait(const UserInfo& user);
  /// Shows a user's photo from the social network, and then calls `callback`. If `picture` is one of the
  /// game's portraits, this portrait is shown instead.
  void setPicture(const UserInfo& user, const std::string& type = "square", int size = -1,
                  Callback<> callback = {}, const std::optional<UserPicture>& picture = {});
  void setPicture(const std::string& uid, const std::string& type = "square", int size = -1,
                  Callback<> callback = {}, const std::optional<UserPicture>& picture = {});
  void setUrlPicture(const std::string& imgUrl, Callback<> callback = {});
  void cleanImage();
  void reset() { cleanImage(); }
  void setTouch(bool touchable) { containerPhoto_->touchable(touchable); }

 protected:
  void draww() override;

 private:
  struct Request;
  void ask(const std::string& url, Callback<> callback, const std::optional<UserPicture>& picture);
  Ref<Texture> mask() const;
  Ref<Bitmap> drawMask() const;
  void show(const Ref<Texture>& texture);

  int size_;
  int pixels_ = 0;  ///< width and height of the drawn picture
  std::string typeMask_;
  Ref<Component> containerPhoto_;
  Ref<Texture> mask_;
  Ref<RenderTexture> texturePhoto_;
  Ref<Request> newest_;  ///< the latest request for a picture; answers to older ones are ignored
};

/// Makes a component of a given size from the loaded picture. The caller owns it.
class PhotoCallback : public ExternalImageCallback {
 public:
  PhotoCallback(Callback<const Ref<Component>&> callBack, int sizeWidth, int sizeHeight)
      : callBack_(std::move(callBack)), sizeWidth_(sizeWidth), sizeHeight_(sizeHeight) {}

  bool isDisposed() const override { return !callBack_; }
  void callbackBitmap(const Ref<Bitmap>& bitmap) override;
  void callbackTexture(const Ref<Texture>& texture) override;

 private:
  Callback<const Ref<Component>&> callBack_;
  int sizeWidth_;
  int sizeHeight_;
};

}  // namespace view
