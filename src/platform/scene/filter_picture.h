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
  /// Call this when the object has changed, so that its filtered picture is made again.
  void outdate() { frame_.width = -1; }

  /// The object's drawing with the filter. Null when there is nothing to see.
  const GpuTexture* texture() const { return result_.get(); }
  /// The picture's area in the object's coordinates.
  const Rectangle& area() const { return area_; }

 private:
  /// The measures of the picture with the effect, in pixels. `matrix` converts the object's coordinates to
  /// the picture's. `shadow` is the offset of a shadow.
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
  /// How many frames in a row have changed the picture. Each change needs the textures `drawn_` and `spare_`.
  /// They are freed after a single change, but kept while every frame changes the picture.
  int renewals_ = 0;
  unsigned context_ = 0;
};

}  // namespace platform
