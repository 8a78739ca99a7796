#pragma once

#include "platform/texture/texture.h"
#include "view/base.h"

namespace view {

class BitmapUtils {
 public:
  BitmapUtils() = delete;

  /// Copies a picture to a new bitmap with this width and height. The picture is scaled, and edges that do
  /// not fit are cut off.
  static Ref<Bitmap> cropBitmap(const Bitmap& bmp, int width, int height);
  /// Scales and cuts a picture to fit into a frame with a border of 7 pixels. The frame can be tilted by
  /// `rotation` degrees; the picture behind it stays upright.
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
