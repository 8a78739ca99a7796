#pragma once

#include "platform/texture/texture.h"
#include "view/base.h"

namespace view {

class BitmapUtils {
 public:
  BitmapUtils() = delete;

  /// The picture in a new bitmap of that size: its shorter side becomes as long as the width, and its middle
  /// is what shows.
  static Ref<Bitmap> cropBitmap(const Bitmap& bmp, int width, int height);
  /// The same behind a frame: only a rectangle 7 pixels smaller on each side is left, turned by so many
  /// degrees about its upper left corner.
  static Ref<Bitmap> cropLobbyBitmap(const Bitmap& bmp, int width = 116, int height = 116,
                                     double rotation = 0);
};

/// Bitmaps whose pixels are let go together.
class BitmapDataContainer : public Object {
 public:
  void push(Ref<Bitmap> bd) { list_.push_back(std::move(bd)); }
  void dispose();

 private:
  std::vector<Ref<Bitmap>> list_;
};

/// Textures made from drawn bitmaps, which go together with them.
class DynamicTextures : public Object {
 public:
  Ref<Texture> createTexture(const std::string& name, const Ref<Bitmap>& bmp, double scale = 1,
                             bool repeat = false);
  /// Keeps another bitmap until the set goes.
  void pushBitmapData(Ref<Bitmap> bmp) { bitmapDataContainer_.push(std::move(bmp)); }
  const Ref<Texture>& retrieveTexture(int ix) const { return textures_.at(static_cast<std::size_t>(ix)); }
  void dispose();
  /// Begins a new set.
  void init() { dispose(); }

 private:
  BitmapDataContainer bitmapDataContainer_;
  std::vector<Ref<Texture>> textures_;
};

}  // namespace view
