#pragma once

#include "platform/scene/leaves.h"
#include "platform/texture/bitmap.h"
#include "platform/texture/texture.h"
#include "view/base.h"

namespace view {

/// A texture, or a picture's name in the packs. An unknown name gives a magenta square.
class Picture {
 public:
  template <std::derived_from<Texture> T>
  Picture(Ref<T> texture) : texture_(std::move(texture)) {}
  Picture(std::string_view name);
  Picture(const std::string& name) : Picture(std::string_view(name)) {}
  Picture(const char* name) : Picture(std::string_view(name)) {}

  const Ref<Texture>& texture() const { return texture_; }

 private:
  Ref<Texture> texture_;
};

/// The pictures of an animation, as textures or by the beginning of their names: "run" means "run1", "run2"
/// and so on.
class Pictures {
 public:
  Pictures(std::vector<Ref<Texture>> textures) : textures_(std::move(textures)) {}
  Pictures(std::string_view prefix);
  Pictures(const std::string& prefix) : Pictures(std::string_view(prefix)) {}
  Pictures(const char* prefix) : Pictures(std::string_view(prefix)) {}

  const std::vector<Ref<Texture>>& textures() const { return textures_; }

 private:
  std::vector<Ref<Texture>> textures_;
};

/// An image with a picture from a pack. It does not free the texture, because others may use it too.
class MorveskImage : public Image {
 public:
  explicit MorveskImage(const Picture& picture) : Image(picture.texture()) {}
  std::string toString() const { return "MorveskImage[" + name() + "]"; }
};

/// An image that owns its texture. It is for pictures that are drawn or loaded while the game runs. The
/// texture's bitmap must live as long as the image, so pass it to `attachBitmapData` if nobody else keeps it.
class DisposableImage : public MorveskImage {
 public:
  explicit DisposableImage(Ref<Texture> texture) : MorveskImage(std::move(texture)) {}
  static Ref<DisposableImage> fromBitmapData(const std::string& name, Ref<Bitmap> bitmap,
                                             bool disposeBitmapData = false);
  /// Shows a part of a texture, which still belongs to its owner.
  static Ref<DisposableImage> fromTexture(const Ref<Texture>& texture, const Rectangle& region,
                                          const Rectangle& frame = {}, bool rotated = false);

  /// The image keeps the bitmap, and disposes of it when the image itself is disposed of.
  DisposableImage* attachBitmapData(Ref<Bitmap> bitmap);
  void dispose() override;

  std::string key;  ///< a name that the image's owner may give it; the image itself does not use it

 private:
  Ref<Bitmap> bitmap_;
};

/// A bitmap or a texture, from which a `DisposableImage` is made. When the image is disposed of, it frees the
/// texture.
struct Pixels {
  Pixels(Ref<Bitmap> bitmap) : bitmap(std::move(bitmap)) {}
  template <std::derived_from<Texture> T>
  Pixels(Ref<T> texture) : texture(std::move(texture)) {}

  Ref<Bitmap> bitmap;
  Ref<Texture> texture;
};

}  // namespace view
