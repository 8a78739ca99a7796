#pragma once

#include <string>
#include <utility>

#include "platform/core/signal.h"
#include "platform/core/value.h"

namespace platform {

class Container;
class Filter;
class GpuTexture;
class Painter;
class Stage;
struct TouchEvent;

enum class BlendMode : std::uint8_t { AUTO, NONE, NORMAL, ADD, MULTIPLY, MASK };
BlendMode blendModeNamed(std::string_view name);  ///< "auto", "none", "normal", "add", "multiply", "mask"
std::string_view nameOf(BlendMode mode);

/// Everything that can be on screen. It has a place in its parent, a look, and hears touches.
///
/// Members read as `image->x()` and are set as `image->x(150)`; in a property list the same member is
/// `{X, 150}`.
class DisplayObject : public Object, public std::enable_shared_from_this<DisplayObject> {
 public:
  DisplayObject();
  ~DisplayObject() override;

  double x() const { return x_; }
  double y() const { return y_; }
  virtual void x(double value);
  virtual void y(double value);
  double pivotX() const { return pivotX_; }
  double pivotY() const { return pivotY_; }
  void pivotX(double value);
  void pivotY(double value);
  double scaleX() const { return scaleX_; }
  double scaleY() const { return scaleY_; }
  virtual void scaleX(double value);
  virtual void scaleY(double value);
  double scale() const { return scaleX_; }
  void scale(double value);
  /// In radians, clockwise, kept within -pi and pi when it is set.
  double rotation() const { return rotation_; }
  virtual void rotation(double value);

  /// The size of the bounds in the parent. Setting one scales the object.
  double width() const { return bounds().width; }
  double height() const { return bounds().height; }
  virtual void width(double value);
  virtual void height(double value);

  double alpha() const { return alpha_; }
  virtual void alpha(double value);
  bool visible() const { return visible_; }
  virtual void visible(bool value);
  /// Visible, and neither transparent nor without a size.
  bool hasVisibleArea() const;
  BlendMode blendMode() const { return blendMode_; }
  void blendMode(BlendMode value);
  const std::string& name() const { return name_; }
  void name(std::string value) { name_ = std::move(value); }

  bool touchable() const { return touchable_; }
  virtual void touchable(bool value) { touchable_ = value; }
  bool useHandCursor() const { return useHandCursor_; }
  void useHandCursor(bool value) { useHandCursor_ = value; }

  /// Draws this object only where the mask covers it. The mask itself is never drawn.
  const Ref<DisplayObject>& mask() const;
  void mask(Ref<DisplayObject> value);
  bool isMask() const { return isMask_; }
  const Ref<Filter>& filter() const;
  void filter(Ref<Filter> value);

  Container* parent() const { return parent_; }
  void removeFromParent(bool dispose = false);
  DisplayObject* root();
  /// The stage that it is on, or null.
  Stage* stage();

  /// The upright rectangle around the object in its own coordinates, invisible children included.
  virtual Rectangle localBounds() const = 0;
  /// The same in the coordinates of another object above or beside it; in the parent's by default.
  Rectangle bounds() const;
  Rectangle bounds(const DisplayObject& space) const;
  /// The same after a matrix: exact also when turned containers hold turned objects.
  virtual Rectangle boundsIn(const Matrix& matrix) const { return matrix.bounds(localBounds()); }
  Point localToGlobal(Point local) const;
  Point globalToLocal(Point global) const;
  /// From this object's coordinates to the parent's. What is written into it in place holds until position,
  /// scale, rotation or pivot is set. Ask anew for each writing: that is how the change is noticed.
  Matrix& transformationMatrix() {
    moved();
    return const_cast<Matrix&>(std::as_const(*this).transformationMatrix());
  }
  const Matrix& transformationMatrix() const {
    if (matrixStale_) updateMatrix();
    return matrix_;
  }
  Matrix matrixTo(const DisplayObject* space) const;  ///< null: to the root

  // Layout that acts once, when it is called, with the sizes of that moment.
  void centerRelativeTo(const DisplayObject& base);
  void centerXRelativeTo(const DisplayObject& base);
  void centerYRelativeTo(const DisplayObject& base);
  void centerPivots();
  void pivotRatioX(double ratio);
  void pivotRatioY(double ratio);

  void set(Key key, const Value& value) override;
  Value get(Key key) const override;

  /// Touches on it or below it, made on first use.
  Signal<TouchEvent&>& touched();
  bool hearsTouches() const;
  /// What ends (a movie, a path, a particle system) tells it here.
  Signal<Object*>& completed();
  /// Added to a stage, and taken off it.
  Signal<>& addedToStage();
  Signal<>& removedFromStage();
  virtual void removeEventListeners();

  /// Takes it out of its parent and ends its use; the memory goes when the last owner lets go.
  virtual void dispose();
  bool disposed() const { return disposed_; }

  /// The front-most object at that point, or null. Untouchable and invisible objects let the touch through.
  virtual DisplayObject* hitTest(Point local);
  /// Draws the object and what is below it. A subclass may skip it; it says `changed()` when that choice
  /// changes.
  virtual void render(Painter& painter) = 0;

 protected:
  /// The object draws itself differently from now on. Drawings are kept between frames; this renews them.
  void changed();
  /// Whether it fills the rectangle of its bounds: such a mask or clip is cheap.
  virtual bool isPlainRectangle() const { return false; }
  /// Tells `completed()`, when somebody listens.
  void tellCompleted();
  bool disposed_ = false;

 private:
  friend class Container;
  friend class Painter;
  struct Listeners;
  struct Effects;

  void moved();  ///< its place or look in the parent changed, not the drawing itself
  void tellMasked();
  void letGoOfMask();
  void updateMatrix() const;
  /// Tells the object and all below it that they have come to a stage, or left one.
  void tellStage(bool added);
  Effects& effects();
  Listeners& listeners();

  // What drawing reads comes first and together.
  mutable Matrix matrix_;
  double alpha_ = 1;
  Container* parent_ = nullptr;
  std::unique_ptr<Effects> effects_;  ///< mask and filter, which few objects have
  mutable bool matrixStale_ = false;
  bool visible_ = true;
  bool touchable_ = true;
  bool useHandCursor_ = false;
  bool isMask_ = false;
  bool isContainer_ = false;
  bool stale_ = true;  ///< the kept drawing is out of date; then those of all containers around it are too
  BlendMode blendMode_ = BlendMode::AUTO;
  double x_ = 0, y_ = 0, pivotX_ = 0, pivotY_ = 0, scaleX_ = 1, scaleY_ = 1, rotation_ = 0;
  std::unique_ptr<Listeners> listeners_;
  std::string name_;
};

}  // namespace platform
