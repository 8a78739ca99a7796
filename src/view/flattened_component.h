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

  /// Marks the layer that never changes as complete. This happens by itself after `drawIntern`; a second call
  /// throws.
  void flattenImmutable() {
    if (immutableFlats->isFlattened()) throw MorveskError();
    immutableFlats->flatten();
  }
  /// Marks `mutableFlats` as flattened, or with `false` as not flattened. It looks the same in both cases;
  /// only `isFlattened()` tells the difference.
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
