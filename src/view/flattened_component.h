#pragma once

#include "view/touchable_component.h"

namespace view {

/// A component with two layers whose drawings are kept: one layer never changes, the other changes now and
/// then. Use it as `FlattenedComponent` or `FlattenedTouchableComponent`.
template <std::derived_from<Component> Base>
class Flattened : public Base {
 protected:
  /// Subclasses add their content to the two layers here. Children that are added to the component itself lie
  /// above both layers.
  virtual void drawIntern() = 0;

  /// Marks `immutableFlats` as complete. Subclasses need not call this: it is done after their `drawIntern`.
  /// A second call throws.
  void flattenImmutable() {
    if (immutableFlats->isFlattened()) throw MorveskError();
    immutableFlats->flatten();
  }
  /// Sets what `mutableFlats->isFlattened()` returns. It changes nothing on the screen.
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
