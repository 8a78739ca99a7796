#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/core/callback.h"
#include "platform/core/geometry.h"

namespace platform {

class Bitmap;
class DisplayObject;

/// The pixels on the graphics card. Shared by all textures cut from them; gone with the last one.
class GpuTexture;

/// A picture that can be drawn: a whole one, or a region of another. Textures are shared, so releasing a pack
/// frees nothing that is still on screen.
class Texture : public Object {
 public:
  struct Options {
    double scale = 1;  ///< pixels for one unit
    bool repeat = false;
    /// After a loss of the context upload the bitmap again; it stays alive as long as the texture.
    bool restore = true;
  };
  static Ref<Texture> fromBitmap(std::string name, Ref<Bitmap> bitmap, const Options& options);
  static Ref<Texture> fromBitmap(std::string name, Ref<Bitmap> bitmap) {
    return fromBitmap(name, bitmap, {});
  }
  /// From the bytes of a picture file. The bytes are not kept: set `onRestore`.
  static Ref<Texture> fromBytes(std::string name, std::vector<std::uint8_t> bytes, double scale = 1);
  /// Such files are decoded when something is first drawn with them. For who looks only now and then: a player would
  /// see the picture stand still, and a damaged file shows nothing.
  static inline bool late = false;
  /// A region, in units of the parent. The frame, when there is one, is the full size around a trimmed
  /// picture, at the trimmed part's negative offset. The density is its pixels for one unit, in parts of the
  /// parent's.
  static Ref<Texture> fromRegion(std::string name, Ref<Texture> parent, const Rectangle& region,
                                 const Rectangle& frame = {}, bool rotated = false, double density = 1);

  const std::string& name() const { return name_; }
  double width() const;  ///< in units, the frame's when there is one
  double height() const;
  double scale() const { return scale_; }
  const Rectangle& region() const { return region_; }
  const Rectangle& frame() const { return frame_; }
  bool rotated() const { return rotated_; }
  const Ref<Texture>& parent() const { return parent_; }
  const Texture& root() const { return parent_ ? parent_->root() : *this; }
  /// Where the pixels lie within the frame, in units.
  Rectangle picture() const;
  /// Where a point of the pixels, in parts of their width and height, lies on the whole picture on the card.
  Point coords(Point part) const;

  /// Runs after a loss of the context, to upload the pixels again.
  void onRestore(Callback<Texture&> callback);
  void upload(const Bitmap& bitmap);
  void upload(const std::vector<std::uint8_t>& pictureFile);
  /// Uploads a part, which has the same place in both. In pixels.
  void upload(const Bitmap& bitmap, int x, int y, int width, int height);

  /// Ends the use of this texture. The pixels go with their last user.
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

/// A texture into which display objects can be drawn.
class RenderTexture : public Texture {
 public:
  static Ref<RenderTexture> create(std::string name, double width, double height);
  void clear(std::uint32_t color = 0, double alpha = 0);
  /// With the blend mode "mask" only what lies below the object's opaque parts stays. The first form draws it
  /// at its place in its parent.
  void draw(DisplayObject& object);
  void draw(DisplayObject& object, const Matrix& matrix);
  /// What has been drawn so far.
  Ref<Bitmap> toBitmap() const;
};

}  // namespace platform
