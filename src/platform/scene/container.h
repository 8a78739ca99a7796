#pragma once

#include <vector>

#include "platform/scene/display_object.h"
#include "platform/scene/painter.h"

namespace platform {

/// Holds other objects and draws them in their order, the last one in front.
class Container : public DisplayObject {
 public:
  Container();
  ~Container() override;

  /// Adds on top. An object that has a parent leaves it first; one that is already in here moves.
  virtual void addChild(Ref<DisplayObject> child);
  virtual void addChildAt(Ref<DisplayObject> child, int index);
  void removeChild(DisplayObject* child, bool dispose = false);
  template <class T>
  void removeChild(const Ref<T>& child, bool dispose = false) {
    removeChild(child.get(), dispose);
  }
  void removeChildAt(int index, bool dispose = false);
  /// Removes from one index to another, the end included; -1 is the last child.
  void removeChildren(int from = 0, int to = -1, bool dispose = false);

  int numChildren() const { return static_cast<int>(children_.size()); }
  const Ref<DisplayObject>& getChildAt(int index) const;
  Ref<DisplayObject> getChildByName(std::string_view name) const;
  int getChildIndex(const DisplayObject* child) const;  ///< -1 when it is not in here
  bool has(const DisplayObject* child) const { return child && child->parent() == this; }
  void setChildIndex(DisplayObject* child, int index);
  void swapChildren(DisplayObject* a, DisplayObject* b);
  void swapChildrenAt(int a, int b);
  /// At any depth; the container contains itself.
  bool contains(const DisplayObject* object) const;
  const std::vector<Ref<DisplayObject>>& children() const { return children_; }

  /// Nothing outside this rectangle (in the container's own coordinates) is drawn or touched; an empty one
  /// clips nothing.
  const Rectangle& clipRect() const { return clipRect_; }
  void clipRect(const Rectangle& value);
  /// When on, the container answers touches as one object.
  bool touchGroup() const { return touchGroup_; }
  void touchGroup(bool value) { touchGroup_ = value; }

  /// Asks to keep the drawing of what is below. A hint: it is renewed when something below changes.
  void flatten();
  void unflatten();
  bool isFlattened() const { return flattened_; }

  Rectangle localBounds() const override { return boundsIn({}); }
  Rectangle boundsIn(const Matrix& matrix) const override;
  DisplayObject* hitTest(Point local) override;
  void render(Painter& painter) override;
  void set(Key key, const Value& value) override;
  Value get(Key key) const override;
  /// Disposes the children too, the last one first.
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
