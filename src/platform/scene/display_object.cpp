/*
 * Keeps the position, look and relations of one object in the scene tree, and marks what must be
 * drawn anew. Setters store a value and then call moved(), which marks the parents, or changed(),
 * which marks the object itself as well. Both also pass the mark from a mask to the object it
 * masks. The matrix is only flagged as stale and is computed at the next read. Mask, filter and
 * listeners are in structs that are created at first use, so their pointers may be null.
 */
#include "platform/scene/display_object.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "platform/scene/container.h"
#include "platform/scene/effects.h"
#include "platform/scene/stage.h"

namespace platform {

namespace {

// The order must be that of BlendMode, because both functions below convert by position: "add" is
// at index 3, and so is BlendMode::ADD.
constexpr std::array<std::string_view, 6> blendModes = {"auto", "none", "normal", "add", "multiply", "mask"};

}  // namespace

BlendMode blendModeNamed(std::string_view name) {
  auto found = std::ranges::find(blendModes, name);
  if (found == blendModes.end()) throw Error("there is no blend mode " + std::string(name));
  return static_cast<BlendMode>(found - blendModes.begin());
}

std::string_view nameOf(BlendMode mode) { return blendModes[static_cast<std::size_t>(mode)]; }

struct DisplayObject::Listeners {
  Signal<TouchEvent&> touched;
  Signal<Object*> completed;
};

DisplayObject::DisplayObject() = default;

DisplayObject::~DisplayObject() {
  // A mask may have no shared owner, as owned() below allows. Then it can end before the object it
  // masks, which must not keep a pointer to it.
  if (effects_ && effects_->masked) effects_->masked->effects_->mask = nullptr;
  letGoOfMask();
}

/// Separates the object from its mask when the object is disposed of. `mask(nullptr)` would show the mask on
/// the screen as a normal object. This leaves it hidden.
void DisplayObject::letGoOfMask() {
  if (!effects_ || !effects_->mask) return;
  // Clear the pointer back first. The next line may free the mask, and its destructor would follow
  // that pointer. isMask_ stays true, which is why tellMasked() must expect a null masked.
  effects_->mask->effects_->masked = nullptr;
  effects_->mask = nullptr;
}

DisplayObject::Effects& DisplayObject::effects() {
  if (!effects_) effects_ = std::make_unique<Effects>();
  return *effects_;
}

DisplayObject::Listeners& DisplayObject::listeners() {
  if (!listeners_) listeners_ = std::make_unique<Listeners>();
  return *listeners_;
}

// Stop at the first parent that is marked as changed already, because its parents are marked, too.
void DisplayObject::moved() {
  // The mask shapes the picture of the object it masks, so that object must be drawn anew, even if
  // it is not a parent.
  if (isMask_) tellMasked();
  for (DisplayObject* up = parent_; up && !up->stale_; up = up->parent_) {
    up->stale_ = true;
    if (up->isMask_) up->tellMasked();
  }
}

void DisplayObject::tellMasked() {
  DisplayObject* masked = effects_->masked;
  if (masked && !masked->stale_) masked->changed();
}

void DisplayObject::changed() {
  stale_ = true;
  moved();
}

void DisplayObject::x(double value) {
  x_ = value;
  matrixStale_ = true;
  moved();
}

void DisplayObject::y(double value) {
  y_ = value;
  matrixStale_ = true;
  moved();
}

void DisplayObject::pivotX(double value) {
  pivotX_ = value;
  matrixStale_ = true;
  moved();
}

void DisplayObject::pivotY(double value) {
  pivotY_ = value;
  matrixStale_ = true;
  moved();
}

void DisplayObject::scaleX(double value) {
  scaleX_ = value;
  matrixStale_ = true;
  moved();
}

void DisplayObject::scaleY(double value) {
  scaleY_ = value;
  matrixStale_ = true;
  moved();
}

void DisplayObject::scale(double value) {
  scaleX(value);
  scaleY(value);
}

void DisplayObject::rotation(double value) {
  constexpr double pi = std::numbers::pi;
  // The remainder lies between -pi and pi: 1.5 pi becomes -0.5 pi, which is the same direction.
  if (value < -pi || value > pi) value = std::remainder(value, 2 * pi);
  rotation_ = value;
  matrixStale_ = true;
  moved();
}

// Builds the matrix so that the pivot lands on x_, y_. With x 100, pivot 10, scale 2 and no
// rotation, tx is 80, and the local point 10 arrives at 2 * 10 + 80 = 100.
void DisplayObject::updateMatrix() const {
  matrixStale_ = false;
  if (rotation_ == 0) {
    matrix_ = {scaleX_, 0, 0, scaleY_, x_ - pivotX_ * scaleX_, y_ - pivotY_ * scaleY_};
    return;
  }
  double cos = std::cos(rotation_), sin = std::sin(rotation_);
  Matrix& m = matrix_;
  m = {cos * scaleX_, sin * scaleX_, -sin * scaleY_, cos * scaleY_, 0, 0};
  m.tx = x_ - pivotX_ * m.a - pivotY_ * m.c;
  m.ty = y_ - pivotX_ * m.b - pivotY_ * m.d;
}

// Measures the object at scale 1 and derives the new scale from that. Without rotation, an object
// 50 wide gets scale 4 for a value of 200. With a width of 0 the scale stays 1, which avoids
// dividing by zero.
void DisplayObject::width(double value) {
  scaleX(1);
  if (double now = width(); now != 0) scaleX(value / now);
}

void DisplayObject::height(double value) {
  scaleY(1);
  if (double now = height(); now != 0) scaleY(value / now);
}

void DisplayObject::alpha(double value) {
  value = std::clamp(value, 0.0, 1.0);
  if (value == alpha_) return;
  alpha_ = value;
  moved();
}

void DisplayObject::visible(bool value) {
  if (value == visible_) return;
  visible_ = value;
  moved();
}

bool DisplayObject::hasVisibleArea() const { return visible_ && alpha_ != 0 && scaleX_ != 0 && scaleY_ != 0; }

void DisplayObject::blendMode(BlendMode value) {
  if (value == blendMode_) return;
  blendMode_ = value;
  moved();
}

const Ref<DisplayObject>& DisplayObject::mask() const {
  static const Ref<DisplayObject> none;
  return effects_ ? effects_->mask : none;
}

void DisplayObject::mask(Ref<DisplayObject> value) {
  if (value == mask()) return;
  // Follow the chain of masks from the new one. This rejects the object itself and also longer
  // circles, such as A masked by B while B is masked by A.
  for (auto* masking = value.get(); masking; masking = masking->mask().get()) {
    if (masking == this) throw Error("an object cannot mask itself");
  }
  // effects() creates the struct, so effects_ can be used directly further down. The old mask
  // becomes a normal object again, and its parents must be drawn with it.
  if (auto& old = effects().mask) {
    old->effects_->masked = nullptr;
    old->isMask_ = false;
    old->moved();
  }
  if (value) {
    // An object can mask only one other, because masked is a single pointer. So take it away from
    // the earlier one.
    if (value->isMask_ && value->effects_->masked) value->effects_->masked->mask(nullptr);
    value->moved();
    value->effects().masked = this;
    value->isMask_ = true;
  }
  effects_->mask = std::move(value);
  changed();
}

const Ref<Filter>& DisplayObject::filter() const {
  static const Ref<Filter> none;
  return effects_ ? effects_->filter : none;
}

// There is no early return for the same filter: setting it again discards the kept picture, so
// that changed values in the filter take effect.
void DisplayObject::filter(Ref<Filter> value) {
  effects().filter = std::move(value);
  effects_->picture = nullptr;
  changed();
}

void DisplayObject::removeFromParent(bool dispose) {
  if (parent_) {
    parent_->removeChild(this, dispose);
  } else if (dispose) {
    this->dispose();
  }
}

DisplayObject* DisplayObject::root() {
  DisplayObject* top = this;
  while (top->parent_) top = top->parent_;
  return top;
}

Stage* DisplayObject::stage() { return dynamic_cast<Stage*>(root()); }

Rectangle DisplayObject::bounds() const { return boundsIn(transformationMatrix()); }
Rectangle DisplayObject::bounds(const DisplayObject& space) const { return boundsIn(matrixTo(&space)); }

// Multiplies the matrices from this object upwards, each parent on the left because it applies
// last. The matrix of the other object itself is left out. With null the root's own matrix is
// included.
Matrix DisplayObject::matrixTo(const DisplayObject* space) const {
  Matrix up;
  const DisplayObject* object = this;
  for (; object && object != space; object = object->parent_) up = object->transformationMatrix() * up;
  if (object == space) return up;
  // The other object is not a parent of this one. So convert to the root's coordinates, and from those to the
  // other object's.
  return space->matrixTo(nullptr).inverse() * up;
}

Point DisplayObject::localToGlobal(Point local) const { return matrixTo(nullptr) * local; }
Point DisplayObject::globalToLocal(Point global) const { return matrixTo(nullptr).inverse() * global; }

// Takes both objects to have the same parent and x to be the left edge. Truncating gives whole
// pixels: with a base at 0 that is 101 wide, an object 50 wide goes to 25 instead of 25.5.
void DisplayObject::centerXRelativeTo(const DisplayObject& base) {
  x(std::trunc(base.x() + base.width() * 0.5 - width() * 0.5));
}

void DisplayObject::centerYRelativeTo(const DisplayObject& base) {
  y(std::trunc(base.y() + base.height() * 0.5 - height() * 0.5));
}

void DisplayObject::centerRelativeTo(const DisplayObject& base) {
  centerXRelativeTo(base);
  centerYRelativeTo(base);
}

// The ratio is of the unscaled size and counts from the local origin: 0.5 of a width of 80 puts
// the pivot at 40.
void DisplayObject::pivotRatioX(double ratio) { pivotX(localBounds().width * ratio); }
void DisplayObject::pivotRatioY(double ratio) { pivotY(localBounds().height * ratio); }

void DisplayObject::centerPivots() {
  pivotRatioX(0.5);
  pivotRatioY(0.5);
}

namespace {

/// Returns the object in a property's value, such as a mask, with a reference that keeps it alive. The value
/// itself may hold only a plain pointer.
Ref<DisplayObject> owned(const Value& value) {
  auto object = value.object<DisplayObject>();
  if (!object) return nullptr;
  // lock() gives null when no shared pointer owns the object. Then the pointer from the value must
  // do, and the caller has to keep the object alive.
  auto shared = object->weak_from_this().lock();
  return shared ? shared : object;
}

const DisplayObject& base(const Value& value) {
  auto object = value.object<DisplayObject>();
  if (!object) throw Error("there is nothing to be centred on");
  return *object;
}

}  // namespace

void DisplayObject::set(Key key, const Value& value) {
  switch (key) {
    case Key::X:
      return x(value.toNumber());
    case Key::Y:
      return y(value.toNumber());
    case Key::XD:
      return x(x_ + value.toNumber());
    case Key::YD:
      return y(y_ + value.toNumber());
    case Key::WIDTH:
      return width(value.toNumber());
    case Key::HEIGHT:
      return height(value.toNumber());
    case Key::SCALE:
      return scale(value.toNumber());
    case Key::SCALE_X:
      return scaleX(value.toNumber());
    case Key::SCALE_Y:
      return scaleY(value.toNumber());
    case Key::ROTATION:
      return rotation(value.toNumber());
    case Key::PIVOT_X:
      return pivotX(value.toNumber());
    case Key::PIVOT_Y:
      return pivotY(value.toNumber());
    case Key::ALPHA:
      return alpha(value.toNumber());
    case Key::VISIBLE:
      return visible(value.toBoolean());
    case Key::NAME:
      return name(value.toText());
    case Key::TOUCHABLE:
      return touchable(value.toBoolean());
    case Key::USE_HAND_CURSOR:
      return useHandCursor(value.toBoolean());
    case Key::BLEND_MODE:
      return blendMode(blendModeNamed(value.toText()));
    case Key::MASK:
      return mask(owned(value));
    case Key::FILTER:
      return filter(value.object<Filter>());
    case Key::CENTER_RELATIVE_TO:
      return centerRelativeTo(base(value));
    case Key::CENTER_X_RELATIVE_TO:
      return centerXRelativeTo(base(value));
    case Key::CENTER_Y_RELATIVE_TO:
      return centerYRelativeTo(base(value));
    case Key::PIVOT_RATIO_X:
      return pivotRatioX(value.toNumber());
    case Key::PIVOT_RATIO_Y:
      return pivotRatioY(value.toNumber());
    case Key::CENTER_PIVOTS:
      // False does nothing. It does not restore an earlier pivot.
      if (value.toBoolean()) centerPivots();
      return;
    case Key::CENTER_PIVOT_X:
      if (value.toBoolean()) pivotRatioX(0.5);
      return;
    case Key::CENTER_PIVOT_Y:
      if (value.toBoolean()) pivotRatioY(0.5);
      return;
    default:
      Object::set(key, value);
  }
}

Value DisplayObject::get(Key key) const {
  switch (key) {
    case Key::X:
      return x_;
    case Key::Y:
      return y_;
    case Key::WIDTH:
      return width();
    case Key::HEIGHT:
      return height();
    case Key::SCALE:
    case Key::SCALE_X:
      return scaleX_;
    case Key::SCALE_Y:
      return scaleY_;
    case Key::ROTATION:
      return rotation_;
    case Key::PIVOT_X:
      return pivotX_;
    case Key::PIVOT_Y:
      return pivotY_;
    case Key::ALPHA:
      return alpha_;
    case Key::VISIBLE:
      return visible_;
    case Key::NAME:
      return name_;
    case Key::TOUCHABLE:
      return touchable_;
    case Key::USE_HAND_CURSOR:
      return useHandCursor_;
    case Key::BLEND_MODE:
      return nameOf(blendMode_);
    case Key::MASK:
      return mask();
    case Key::FILTER:
      return filter();
    default:
      return Object::get(key);
  }
}

Signal<TouchEvent&>& DisplayObject::touched() { return listeners().touched; }
bool DisplayObject::hearsTouches() const { return listeners_ && !listeners_->touched.empty(); }
Signal<Object*>& DisplayObject::completed() { return listeners().completed; }

void DisplayObject::tellCompleted() {
  if (listeners_) listeners_->completed(this);
}

// Empties the signals but keeps the struct, so references from touched() and completed() stay
// valid.
void DisplayObject::removeEventListeners() {
  if (!listeners_) return;
  listeners_->touched.clear();
  listeners_->completed.clear();
}

void DisplayObject::dispose() {
  // This must not pass true: without a parent, removeFromParent(true) calls dispose() again,
  // without end.
  removeFromParent();
  letGoOfMask();
  if (effects_) filter(nullptr);
  removeEventListeners();
  disposed_ = true;
}

// A shape that does not fill its bounds is hit in the empty corners, too, unless a subclass
// overrides this.
DisplayObject* DisplayObject::hitTest(Point local) { return localBounds().contains(local) ? this : nullptr; }

}  // namespace platform
