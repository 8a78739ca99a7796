#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "platform/core/callback.h"
#include "platform/core/geometry.h"

namespace platform {

class Bitmap;
class DisplayObject;
class PictureFile;

/// Pixels on the graphics card. Several textures can show parts of the same pixels. The last of these
/// textures frees them.
class GpuTexture;

/// A picture that can be drawn. It has pixels of its own, or is a region of another texture. Textures are
/// shared, so a picture that is still on the screen stays when others release its texture.
class Texture : public Object {
 public:
  struct Options {
    double scale = 1;  ///< pixels for one unit
    bool repeat = false;
    /// Whether the texture keeps its bitmap, to upload it again after the graphics context was lost.
    bool restore = true;
  };
  static Ref<Texture> fromBitmap(std::string name, Ref<Bitmap> bitmap, const Options& options);
  static Ref<Texture> fromBitmap(std::string name, Ref<Bitmap> bitmap) {
    return fromBitmap(name, bitmap, {});
  }
  /// Makes a texture from the bytes of a picture file. The bytes are not kept, so set `onRestore` to load
  /// them again when the graphics card has lost its textures.
  static Ref<Texture> fromBytes(std::string name, std::vector<std::uint8_t> bytes, double scale = 1);
  /// The same for a file that may have been unpacked already.
  static Ref<Texture> fromFile(std::string name, Ref<PictureFile> file, double scale = 1);
  /// Whether the decoding of picture files waits until they are first drawn. Only for tests: a player would
  /// notice the delay, and damaged files would not be reported.
  static inline bool late = false;
  /// Makes a texture from a region of another one. The region is in the parent's units. A trimmed picture has
  /// lost its transparent edges. Its `frame` has the size before trimming; x and y are the negative position
  /// of the remaining part in it. `density` is the resolution, relative to the parent.
  static Ref<Texture> fromRegion(std::string name, Ref<Texture> parent, const Rectangle& region,
                                 const Rectangle& frame = {}, bool rotated = false, double density = 1);

  /// For pictures that the program draws itself: returns the texture of this name while somebody shows it, and else
  /// makes it. To draw and upload one for each button would take longer than a frame.
  static Ref<Texture> shared(const std::string& name, const std::function<Ref<Texture>()>& make);

  const std::string& name() const { return name_; }
  double width() const;  ///< width in the stage's units, including transparent edges that were cut off
  double height() const;
  double scale() const { return scale_; }
  const Rectangle& region() const { return region_; }
  const Rectangle& frame() const { return frame_; }
  bool rotated() const { return rotated_; }
  const Ref<Texture>& parent() const { return parent_; }
  const Texture& root() const { return parent_ ? parent_->root() : *this; }
  /// Returns the area of the texture that has pixels. Transparent edges that were cut off are not part of it.
  Rectangle picture() const;
  /// Converts a point of this texture to a point of the large texture that contains it. Both are fractions of
  /// the width and height, from 0 to 1.
  Point coords(Point part) const;

  /// Sets a function that uploads the pixels again after the graphics context was lost.
  void onRestore(Callback<Texture&> callback);
  void upload(const Bitmap& bitmap);
  void upload(const std::vector<std::uint8_t>& pictureFile);
  /// Uploads a part of the bitmap to the same place in the texture. The part is given in pixels.
  void upload(const Bitmap& bitmap, int x, int y, int width, int height);

  /// Ends the use of this texture. The pixels are freed when no other texture uses them.
  void dispose();
  bool disposed() const { return disposed_; }

  GpuTexture* gpu() const { return gpu_.get(); }

 protected:
  Texture() = default;
  void restoreFrom(Ref<Bitmap> bitmap);

  std::string name_;
  Ref<Texture> parent_;
  std::shared_ptr<GpuTexture> gpu_;
  Rectangle region_;
  Rectangle frame_;
  double scale_ = 1;
  bool rotated_ = false;
  bool disposed_ = false;
};

/// A texture that display objects can be drawn into.
class RenderTexture : public Texture {
 public:
  static Ref<RenderTexture> create(std::string name, double width, double height);
  void clear(std::uint32_t color = 0, double alpha = 0);
  /// Draws an object. An object with the blend mode "mask" is not drawn: of the old content, only what it
  /// covers is kept. Without a matrix, the object's position in its parent is used.
  void draw(DisplayObject& object);
  void draw(DisplayObject& object, const Matrix& matrix);
  /// Keeps only what a mask of the same size covers. This does the same as to draw it, in a third of the time.
  void keep(const Texture& mask) { keep(*mask.gpu()); }
  /// A copy of the current content.
  Ref<Bitmap> toBitmap() const;

 private:
  void keep(const GpuTexture& mask);
};

}  // namespace platform
