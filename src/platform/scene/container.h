#pragma once

#include <vector>

#include "platform/scene/display_object.h"
#include "platform/scene/painter.h"

namespace platform {

/// Contains other objects. They are drawn in order, with the last one in front.
class Container : public DisplayObject {
 public:
  Container();
  ~Container() override;

  /// Adds an object on top. It is removed from its old parent first.
  virtual void addChild(Ref<DisplayObject> child);
  virtual void addChildAt(Ref<DisplayObject> child, int index);
  void removeChild(DisplayObject* child, bool dispose = false);
  template <class T>
  void removeChild(const Ref<T>& child, bool dispose = false) {
    removeChild(child.get(), dispose);
  }
  void removeChildAt(int index, bool dispose = false);
  /// Removes the children from index `from` to `to`, both included. -1 means the last child.
  void removeChildren(int from = 0, int to = -1, bool dispose = false);

  int numChildren() const { return static_cast<int>(children_.size()); }
  const Ref<DisplayObject>& getChildAt(int index) const;
  Ref<DisplayObject> getChildByName(std::string_view name) const;
  int getChildIndex(const DisplayObject* child) const;  ///< -1 when it is no child
  bool has(const DisplayObject* child) const { return child && child->parent() == this; }
  void setChildIndex(DisplayObject* child, int index);
  void swapChildren(DisplayObject* a, DisplayObject* b);
  /// Whether the object is this container or anywhere in it.
  bool contains(const DisplayObject* object) const;
  const std::vector<Ref<DisplayObject>>& children() const { return children_; }

  /// The part of the container that can be seen and touched, in its own coordinates. An empty rectangle means
  /// everything.
  const Rectangle& clipRect() const { return clipRect_; }
  void clipRect(const Rectangle& value);
  /// Whether the container gets the touches instead of its children.
  bool touchGroup() const { return touchGroup_; }
  void touchGroup(bool value) { touchGroup_ = value; }

  /// Only makes `isFlattened()` true. It does not make drawing faster, because the drawing of every container
  /// is kept anyway until something in it changes.
  void flatten();
  void unflatten();
  bool isFlattened() const { return flattened_; }

  Rectangle localBounds() const override { return boundsIn({}); }
  Rectangle boundsIn(const Matrix& matrix) const override;
  DisplayObject* hitTest(Point local) override;
  void render(Painter& painter) override;
  void set(Key key, const Value& value) override;
  Value get(Key key) const override;
  /// Disposes of the container and all of its children, beginning with the last one.
  void dispose() override;

 private:
  friend class Painter;
  Ref<DisplayObject> take(std::size_t index);
  std::size_t place(int index) const;

  std::vector<Ref<DisplayObject>> children_;
  KeptDrawing kept_;
  Rectangle clipRect_;
  bool touchGroup_ = false;
  bool flattened_ = false;
};

}  // namespace platform
