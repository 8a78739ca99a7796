#pragma once

#include <memory>

#include "platform/core/geometry.h"
#include "platform/scene/painter.h"

namespace platform {

class Filter;

/// The filtered drawing of an object. It is made again only when the object changes.
class FilterPicture {
 public:
  void draw(DisplayObject& object, const Filter& filter, const Matrix& matrix, bool once);
  /// The object has changed, so the picture must be made again.
  void outdate() { frame_.width = -1; }

  /// The object's drawing with the filter. Null when there is nothing to see.
  const GpuTexture* texture() const { return result_.get(); }
  /// The picture's area in the object's coordinates.
  const Rectangle& area() const { return area_; }

 private:
  /// The size in pixels of the picture with the effect, where the object is drawn in it, and the offset of a
  /// shadow.
  struct Frame {
    int width = 0;
    int height = 0;
    Matrix matrix;
    Point shadow;
    bool operator==(const Frame&) const = default;
  };
  Frame frame(const Filter& filter, const Rectangle& bounds, const Matrix& matrix);
  void shade(const Filter& filter);

  Painter painter_;
  Rectangle area_;
  Frame frame_;
  std::shared_ptr<GpuTexture> drawn_;
  std::shared_ptr<GpuTexture> spare_;
  std::shared_ptr<GpuTexture> result_;
  /// How many frames in a row have changed the picture. The effect is computed with the textures `drawn_` and
  /// `spare_`. After the first such frame they are freed. From the second one on they are kept until a frame
  /// does not change the picture.
  int renewals_ = 0;
  unsigned context_ = 0;
};

}  // namespace platform
