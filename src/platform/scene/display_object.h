#pragma once

#include <string>

#include "platform/core/signal.h"
#include "platform/core/value.h"

namespace platform {

class Container;
class Filter;
class Painter;
class Stage;
struct TouchEvent;

enum class BlendMode : std::uint8_t { AUTO, NONE, NORMAL, ADD, MULTIPLY, MASK };
BlendMode blendModeNamed(std::string_view name);  ///< "auto", "none", "normal", "add", "multiply", "mask"
std::string_view nameOf(BlendMode mode);

/// Everything that can be on screen. It has a place in its parent, a look, and hears touches.
///
/// Members read as `image->x()` and are set as `image->x(150)`; in a property list the same member is `{X,
/// 150}`.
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
  const Ref<DisplayObject>& mask() const { return mask_; }
  void mask(Ref<DisplayObject> value);
  const Ref<Filter>& filter() const { return filter_; }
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
  Point localToGlobal(Point local) const;
  Point globalToLocal(Point global) const;
  /// From this object's coordinates to the parent's. What is written into it in place holds until position,
  /// scale, rotation or pivot is set.
  Matrix& transformationMatrix();
  const Matrix& transformationMatrix() const {
    return const_cast<DisplayObject*>(this)->transformationMatrix();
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
  /// Draws the object and what is below it. A subclass may skip it.
  virtual void render(Painter& painter) = 0;

 protected:
  /// Something below or about this object looks different now: cached drawings above it are renewed.
  void changed();
  bool disposed_ = false;

 private:
  friend class Container;
  friend class Painter;
  struct Listeners;

  double x_ = 0, y_ = 0, pivotX_ = 0, pivotY_ = 0, scaleX_ = 1, scaleY_ = 1, rotation_ = 0, alpha_ = 1;
  Matrix matrix_;
  bool matrixStale_ = false;
  bool visible_ = true;
  bool touchable_ = true;
  bool useHandCursor_ = false;
  BlendMode blendMode_ = BlendMode::AUTO;
  Container* parent_ = nullptr;
  Ref<DisplayObject> mask_;
  Ref<Filter> filter_;
  std::string name_;
  std::unique_ptr<Listeners> listeners_;
};

}  // namespace platform
