#pragma once

#include "view/touchable_component.h"

namespace view {

/// A component with two layers whose drawings are kept: one layer never changes, the other changes now and
/// then. Use it as `FlattenedComponent` or `FlattenedTouchableComponent`.
template <std::derived_from<Component> Base>
class Flattened : public Base {
 protected:
  /// Adds the content to the two layers. Children that are added to the component itself lie above them.
  virtual void drawIntern() = 0;

  /// Call this once, when the first layer is complete.
  void flattenImmutable() {
    if (immutableFlats->isFlattened()) throw MorveskError();
    immutableFlats->flatten();
  }
  /// Call this with false before you change the second layer, and with true afterwards.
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
