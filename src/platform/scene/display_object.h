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
/// These two functions convert between a blend mode and its name: "auto", "none", "normal", "add", "multiply"
/// or "mask".
BlendMode blendModeNamed(std::string_view name);
std::string_view nameOf(BlendMode mode);

/// The base of everything on the screen. It has a position in its parent and can be touched.
///
/// `image->x()` reads a property, `image->x(150)` sets it. In a property list this is `{X, 150}`.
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
  /// The rotation in radians, clockwise. Setting it converts it to the range from -pi to pi.
  double rotation() const { return rotation_; }
  virtual void rotation(double value);

  /// The size of the object in its parent. Setting it changes the scale.
  double width() const { return bounds().width; }
  double height() const { return bounds().height; }
  virtual void width(double value);
  virtual void height(double value);

  double alpha() const { return alpha_; }
  virtual void alpha(double value);
  bool visible() const { return visible_; }
  virtual void visible(bool value);
  /// Whether the object is visible, not transparent, and has a size.
  bool hasVisibleArea() const;
  BlendMode blendMode() const { return blendMode_; }
  void blendMode(BlendMode value);
  const std::string& name() const { return name_; }
  void name(std::string value) { name_ = std::move(value); }

  bool touchable() const { return touchable_; }
  virtual void touchable(bool value) { touchable_ = value; }
  bool useHandCursor() const { return useHandCursor_; }
  void useHandCursor(bool value) { useHandCursor_ = value; }

  /// The mask. Only the part of this object that it covers is drawn. The mask itself is not drawn.
  const Ref<DisplayObject>& mask() const;
  void mask(Ref<DisplayObject> value);
  const Ref<Filter>& filter() const;
  void filter(Ref<Filter> value);

  Container* parent() const { return parent_; }
  void removeFromParent(bool dispose = false);
  DisplayObject* root();
  /// The stage that contains this object, or null.
  Stage* stage();

  /// The smallest rectangle around the object in its own coordinates. Invisible children count as well.
  virtual Rectangle localBounds() const = 0;
  /// The smallest rectangle around the object, in the coordinates of another one. By default that is the
  /// parent.
  Rectangle bounds() const;
  Rectangle bounds(const DisplayObject& space) const;
  /// The smallest rectangle around the object after a transformation. Exact even when containers and children
  /// are rotated.
  virtual Rectangle boundsIn(const Matrix& matrix) const { return matrix.bounds(localBounds()); }
  Point localToGlobal(Point local) const;
  Point globalToLocal(Point global) const;
  /// Converts this object's coordinates to the parent's. The caller may change the matrix. Setting the
  /// position, scale, rotation or pivot overwrites such changes. Do not keep the reference for later changes:
  /// only this call marks the object as changed, so that it is drawn anew.
  Matrix& transformationMatrix() {
    moved();
    return const_cast<Matrix&>(std::as_const(*this).transformationMatrix());
  }
  const Matrix& transformationMatrix() const {
    if (matrixStale_) updateMatrix();
    return matrix_;
  }
  Matrix matrixTo(const DisplayObject* space) const;  ///< null means the root

  // These functions compute a position or a pivot from the current sizes. After a size has changed, call them
  // again.
  void centerRelativeTo(const DisplayObject& base);
  void centerXRelativeTo(const DisplayObject& base);
  void centerYRelativeTo(const DisplayObject& base);
  void centerPivots();
  void pivotRatioX(double ratio);
  void pivotRatioY(double ratio);

  void set(Key key, const Value& value) override;
  Value get(Key key) const override;

  /// Dispatched for touches on this object or its children.
  Signal<TouchEvent&>& touched();
  bool hearsTouches() const;
  /// Dispatched at the end of an animation: a movie, a path, a particle system.
  Signal<Object*>& completed();
  virtual void removeEventListeners();

  /// Removes the object from its parent for good, and forgets its listeners. Its memory is freed with the
  /// last reference to it.
  virtual void dispose();
  bool disposed() const { return disposed_; }

  /// The front-most object at that point, or null. Ignores invisible objects and those that cannot be
  /// touched.
  virtual DisplayObject* hitTest(Point local);
  /// Draws the object and its children. A subclass may decide to draw nothing; it must call `changed()` when
  /// that decision changes.
  virtual void render(Painter& painter) = 0;

 protected:
  /// Call this when the object will look different. Otherwise the drawing of the last frame is used again.
  void changed();
  /// Whether the object fills its bounds completely. As a mask, such an object is faster than others.
  virtual bool isPlainRectangle() const { return false; }
  /// Tells the listeners of `completed()` that the object's animation has ended.
  void tellCompleted();
  bool disposed_ = false;

 private:
  friend class Container;
  friend class Painter;
  struct Listeners;
  struct Effects;

  /// Marks all parents as changed, but not this object. That is enough when it has only moved, faded or been
  /// hidden.
  void moved();
  void tellMasked();
  void letGoOfMask();
  void updateMatrix() const;
  Effects& effects();
  Listeners& listeners();

  // Members that drawing needs are first, so that they are close together in memory.
  mutable Matrix matrix_;
  double alpha_ = 1;
  Container* parent_ = nullptr;
  std::unique_ptr<Effects> effects_;  ///< mask and filter; null for most objects
  mutable bool matrixStale_ = false;
  bool visible_ = true;
  bool touchable_ = true;
  bool useHandCursor_ = false;
  bool isMask_ = false;
  bool isContainer_ = false;
  bool stale_ = true;  ///< whether the object must be drawn anew; if so, all of its parents must be, too
  BlendMode blendMode_ = BlendMode::AUTO;
  double x_ = 0, y_ = 0, pivotX_ = 0, pivotY_ = 0, scaleX_ = 1, scaleY_ = 1, rotation_ = 0;
  std::unique_ptr<Listeners> listeners_;
  std::string name_;
};

}  // namespace platform
