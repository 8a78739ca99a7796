#pragma once

#include <memory>

#include "platform/core/geometry.h"
#include "platform/scene/painter.h"

namespace platform {

class Filter;

/// The filtered drawing of one object, renewed only when something about it changes.
class FilterPicture {
 public:
  void draw(DisplayObject& object, const Filter& filter, const Matrix& matrix, bool once);
  /// The object looks different: the next drawing is a new one.
  void outdate() { frame_.width = -1; }

  /// Null when there is nothing to be seen.
  const GpuTexture* texture() const { return result_.get(); }
  /// Where it lies in the coordinates of the object.
  const Rectangle& area() const { return area_; }

 private:
  /// The size in pixels, where the object's origin lies in it, and which way a shadow falls.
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
  int renewals_ = 0;  ///< in a row: only while the picture changes all the time, what shades it stays
  unsigned context_ = 0;
};

}  // namespace platform
