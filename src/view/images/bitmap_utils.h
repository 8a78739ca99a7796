#pragma once

#include "platform/texture/texture.h"
#include "view/base.h"

namespace view {

class BitmapUtils {
 public:
  BitmapUtils() = delete;

  /// Copies the middle of a picture to a new bitmap of that size. The picture is scaled so that its shorter
  /// side is as long as `width`.
  static Ref<Bitmap> cropBitmap(const Bitmap& bmp, int width, int height);
  /// Like `cropBitmap`, but with a transparent border, 7 pixels wide, which leaves room for a frame. With
  /// `rotation`, the visible part is a rectangle that is turned by so many degrees about its upper left
  /// corner. The picture in it is not turned.
  static Ref<Bitmap> cropLobbyBitmap(const Bitmap& bmp, int width = 116, int height = 116,
                                     double rotation = 0);
};

/// Bitmaps that are freed together.
class BitmapDataContainer : public Object {
 public:
  void push(Ref<Bitmap> bd) { list_.push_back(std::move(bd)); }
  void dispose();

 private:
  std::vector<Ref<Bitmap>> list_;
};

/// Textures that were made from drawn bitmaps, and are freed together with them.
class DynamicTextures : public Object {
 public:
  Ref<Texture> createTexture(const std::string& name, const Ref<Bitmap>& bmp, double scale = 1,
                             bool repeat = false);
  /// Keeps a bitmap, and frees it together with the textures.
  void pushBitmapData(Ref<Bitmap> bmp) { bitmapDataContainer_.push(std::move(bmp)); }
  const Ref<Texture>& retrieveTexture(int ix) const { return textures_.at(static_cast<std::size_t>(ix)); }
  void dispose();
  /// Frees all textures and bitmaps, so that new ones can be added in their place.
  void init() { dispose(); }

 private:
  BitmapDataContainer bitmapDataContainer_;
  std::vector<Ref<Texture>> textures_;
};

}  // namespace view
