#pragma once

#include "view/touchable_component.h"

namespace view {

/// A component with two layers whose drawings are kept: one layer never changes, the other changes now and
/// then. Use it as `FlattenedComponent` or `FlattenedTouchableComponent`.
template <std::derived_from<Component> Base>
class Flattened : public Base {
 protected:
  /// Adds the component's content to two layers. What never changes goes into `immutableFlats`, which need
  /// not be drawn again when something in `mutableFlats` changes.
  virtual void drawIntern() = 0;

  void flattenImmutable() {
    if (immutableFlats->isFlattened()) throw MorveskError();
    immutableFlats->flatten();
  }
  /// Shortens the tree of display objects that developers can print: a flattened layer appears there without
  /// its children. The screen stays the same.
  void flattenMutable(bool flatten = true) {
    if (flatten) {
      mutableFlats->flatten();
    } else {
      mutableFlats->unflatten();
    }
  }

  Ref<Component> immutableFlats;
  Ref<Component> mutableFlats;

 private:
  void draww() final {
    immutableFlats = this->addComp();
    mutableFlats = this->addComp();
    drawIntern();
    if (immutableFlats->numChildren() > 0) {
      flattenImmutable();
    } else {
      this->removeChild(immutableFlats);
    }
    if (mutableFlats->numChildren() > 0) {
      flattenMutable();
    } else {
      this->removeChild(mutableFlats);
    }
  }
};

using FlattenedComponent = Flattened<Component>;
using FlattenedTouchableComponent = Flattened<TouchableComponent>;

}  // namespace view
