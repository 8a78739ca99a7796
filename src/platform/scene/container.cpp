/*
 * Keeps an ordered list of child objects and passes drawing, bounds and touches down to them.
 * Order is depth: drawing runs from first to last, hit testing from last to first. The list holds
 * a counted reference to each child, while the child has a plain pointer back, so both must change
 * together; adding and taking out do this. The methods that remove children all go through `take`,
 * and each change of the list ends with `changed()`.
 */
#include "platform/scene/container.h"

#include <algorithm>

#include "platform/core/loop.h"
#include "platform/scene/stage.h"

namespace platform {

namespace {

/// Whether the matrix squeezes an object to a line or a point. Such an object cannot be touched.
bool isSqueezed(const Matrix& matrix) { return matrix.a * matrix.d == matrix.b * matrix.c; }

/// Whether the mask leaves the masked object visible at a point. The point is in the masked object's
/// coordinates.
bool covers(const DisplayObject& mask, const DisplayObject& masked, Point point) {
  // A mask without a parent is placed in the coordinates of the object it masks, so its own matrix
  // is enough. Only the mask's bounds are tested here, and the squeeze check comes first because
  // such a matrix has no inverse.
  Matrix matrix = mask.parent() ? mask.matrixTo(&masked) : mask.transformationMatrix();
  return !isSqueezed(matrix) && mask.localBounds().contains(matrix.inverse() * point);
}

}  // namespace

Container::Container() { isContainer_ = true; }

// Children can outlive the container when others hold references to them, so their pointers back
// must not stay.
Container::~Container() {
  for (auto& child : children_) child->parent_ = nullptr;
}

void Container::addChild(Ref<DisplayObject> child) { addChildAt(std::move(child), numChildren()); }

void Container::addChildAt(Ref<DisplayObject> child, int index) {
  if (!child) throw Error("there is no child to be added");
  // A child that is here already only changes its place. The limit is needed because `addChild`
  // passes the number of children: with 3 children, index 3 becomes 2.
  if (child->parent_ == this) return setChildIndex(child.get(), std::min(index, numChildren() - 1));
  // `contains` is also true for the container itself. A loop of parents would make every walk up
  // the tree endless.
  if (auto* container = dynamic_cast<Container*>(child.get()); container && container->contains(this)) {
    throw Error("an object cannot be added to itself or below itself");
  }
  if (index < 0 || index > numChildren()) throw Error("there is no place " + std::to_string(index));
  // The child leaves its old parent only after all checks, so an error changes neither container.
  // It is not buried or disposed of, since it goes on living here.
  if (child->parent_) child->parent_->take(child->parent_->place(child->parent_->getChildIndex(child.get())));
  children_.insert(children_.begin() + index, child);
  child->parent_ = this;
  if (child->isMask_) child->tellMasked();
  changed();
}

// Also catches the -1 that `getChildIndex` returns for a stranger, before it could turn into a
// huge unsigned index.
std::size_t Container::place(int index) const {
  if (index < 0 || index >= numChildren()) throw Error("there is no child " + std::to_string(index));
  return static_cast<std::size_t>(index);
}

// The reference is moved out before the slot is erased, so the child lives on until the caller
// lets go of the result.
Ref<DisplayObject> Container::take(std::size_t index) {
  auto child = std::move(children_[index]);
  children_.erase(children_.begin() + static_cast<std::ptrdiff_t>(index));
  child->parent_ = nullptr;
  if (child->isMask_) child->tellMasked();
  changed();
  return child;
}

// Ignores an object that is not a child here, whereas `removeChildAt` throws for a wrong index.
void Container::removeChild(DisplayObject* child, bool dispose) {
  if (has(child)) removeChildAt(getChildIndex(child), dispose);
}

void Container::removeChildAt(int index, bool dispose) {
  auto child = take(place(index));
  // keep the child until the end of the frame, because one of its own handlers may be removing it
  Loop::ME->bury(child);
  if (dispose) child->dispose();
}

// A negative `to` means up to the last child. It runs backwards so that a removal does not shift
// the indices still to come: from 1 to -1 with 4 children removes 3, 2 and 1. The check in the
// loop is for children whose disposal removes others.
void Container::removeChildren(int from, int to, bool dispose) {
  int last = to < 0 ? numChildren() - 1 : std::min(to, numChildren() - 1);
  for (int index = last; index >= std::max(from, 0); --index) {
    if (index < numChildren()) removeChildAt(index, dispose);
  }
}

const Ref<DisplayObject>& Container::getChildAt(int index) const { return children_[place(index)]; }

Ref<DisplayObject> Container::getChildByName(std::string_view name) const {
  auto found = std::ranges::find_if(children_, [&](const auto& child) { return child->name() == name; });
  return found == children_.end() ? nullptr : *found;
}

int Container::getChildIndex(const DisplayObject* child) const {
  if (!has(child)) return -1;
  return static_cast<int>(std::ranges::find(children_, child, &Ref<DisplayObject>::get) - children_.begin());
}

// `index` is the place after the move. In A B C D, moving A to 2 gives B C A D, and moving D to 1
// gives A D B C.
void Container::setChildIndex(DisplayObject* child, int index) {
  auto from = children_.begin() + static_cast<std::ptrdiff_t>(place(getChildIndex(child)));
  auto to = children_.begin() + static_cast<std::ptrdiff_t>(place(index));
  if (from < to) {
    std::rotate(from, from + 1, to + 1);
  } else if (to < from) {
    std::rotate(to, from, from + 1);
  }
  changed();
}

void Container::swapChildren(DisplayObject* a, DisplayObject* b) {
  // Both places are checked before the swap, so a stranger causes an error and leaves the order as
  // it was.
  std::swap(children_[place(getChildIndex(a))], children_[place(getChildIndex(b))]);
  changed();
}

bool Container::contains(const DisplayObject* object) const {
  while (object && object != this) object = object->parent();
  return object != nullptr;
}

// An empty rectangle means no clipping, not that everything is hidden; bounds and hit testing
// follow the same rule.
void Container::clipRect(const Rectangle& value) {
  clipRect_ = value;
  changed();
}

void Container::flatten() { flattened_ = true; }
void Container::unflatten() { flattened_ = false; }

Rectangle Container::boundsIn(const Matrix& matrix) const {
  Rectangle all;
  for (const auto& child : children_)
    all = all.united(child->boundsIn(matrix * std::as_const(*child).transformationMatrix()));
  return clipRect_.empty() ? all : all.intersected(matrix.bounds(clipRect_));
}

DisplayObject* Container::hitTest(Point local) {
  if (!clipRect_.empty() && !clipRect_.contains(local)) return nullptr;
  for (std::size_t i = children_.size(); i-- > 0;) {
    DisplayObject& child = *children_[i];
    if (!child.visible_ || !child.touchable_ || child.isMask_) continue;
    const Matrix& matrix = std::as_const(child).transformationMatrix();
    if (isSqueezed(matrix)) continue;
    // Brings the point into the child's coordinates: for a child at x 100 with scale 2, 130
    // becomes 15.
    Point inside = matrix.inverse() * local;
    if (child.mask() && !covers(*child.mask(), child, inside)) continue;
    // The container itself is hit only as a touch group, and even then only where a child is hit.
    // Gaps between the children return null.
    if (DisplayObject* hit = child.hitTest(inside)) return touchGroup_ ? this : hit;
  }
  return nullptr;
}

void Container::render(Painter& painter) {
  for (const auto& child : children_) painter.draw(*child);
}

void Container::set(Key key, const Value& value) {
  switch (key) {
    case Key::TOUCH_GROUP:
      return touchGroup(value.toBoolean());
    case Key::CLIP_RECT:
      // A value that is not a rectangle removes the clipping.
      return clipRect(value.as<Rectangle>() ? *value.as<Rectangle>() : Rectangle{});
    default:
      DisplayObject::set(key, value);
  }
}

Value Container::get(Key key) const {
  switch (key) {
    case Key::TOUCH_GROUP:
      return touchGroup_;
    case Key::CLIP_RECT:
      return clipRect_;
    default:
      return DisplayObject::get(key);
  }
}

void Container::dispose() {
  // The temporary reference in the loop keeps a child alive while its own `dispose` runs, even if
  // that takes it out of the list.
  for (int index = numChildren() - 1; index >= 0; --index) {
    // Disposing of a child may remove other children too, so check each index. Do not loop until the
    // container is empty: some children are removed only later, and the loop would never end.
    if (index < numChildren()) Ref<DisplayObject>(children_[static_cast<std::size_t>(index)])->dispose();
  }
  DisplayObject::dispose();
}

}  // namespace platform
