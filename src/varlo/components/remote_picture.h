#pragma once

#include "varlo/base.h"
#include "view/images/external_images.h"

namespace varlo {

/// A picture from the network that fills a box, cut off where it is wider or higher. It fades in when it has come;
/// one that does not come leaves what lies behind.
class RemotePicture : public Component, public ExternalImageCallback {
 public:
  /// Without a height the box is as high as the picture is at that width.
  explicit RemotePicture(double width, double height = 0) : width_(width), height_(height) {}

  /// Nothing for the address that it has already.
  void load(const std::string& url);
  Callback<> arrived;

  bool isDisposed() const override { return Component::isDisposed(); }
  void callbackBitmap(const Ref<Bitmap>& bitmap) override;
  void callbackTexture(const Ref<Texture>& texture) override;

 private:
  double width_, height_;
  std::string url_;
};

}  // namespace varlo
