#pragma once

#include "varlo/base.h"
#include "view/images/external_images.h"

namespace varlo {

/// Returns the full address of a picture that the server has named by its path on our content server. The path
/// may contain `@screen@`, which stands for the device's kind of screen, such as "m1x2", so that each device
/// loads a picture of its own sharpness. Returns an empty text if the path leads to another server.
std::string servedPicture(std::string path);

/// A picture from the network that fills a box. Parts that do not fit are cut off. It fades in when it has
/// been loaded. If loading fails, nothing is shown.
class RemotePicture : public Component, public ExternalImageCallback {
 public:
  /// Without a height, the box gets the height of the scaled picture.
  explicit RemotePicture(double width, double height = 0) : width_(width), height_(height) {}

  /// Loads the picture at an address. Does nothing if that is the address of the last call.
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
