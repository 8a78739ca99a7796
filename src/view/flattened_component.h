#pragma once

#include "view/touchable_component.h"

namespace view {

/// A component in two layers that are drawn once and kept: one that never changes, and one that changes now
/// and then. `FlattenedComponent` and `FlattenedTouchableComponent` are its two forms.
template <std::derived_from<Component> Base>
class Flattened : public Base {
 protected:
  /// Puts the content into the two layers; what is added to the component itself lies above them.
  virtual void drawIntern() = 0;

  /// Once: the first layer never changes again.
  void flattenImmutable() {
    if (immutableFlats->isFlattened()) throw MorveskError();
    immutableFlats->flatten();
  }
  /// Off to change the second layer, on when that is done.
  void flattenMutable(bool flatten = true) { flatten ? mutableFlats->flatten() : mutableFlats->unflatten(); }

  Ref<Component> immutableFlats;
  Ref<Component> mutableFlats;

 private:
  void draww() final {
    immutableFlats = this->addComp();
    mutableFlats = this->addComp();
    drawIntern();
    immutableFlats->numChildren() > 0 ? flattenImmutable() : this->removeChild(immutableFlats);
    mutableFlats->numChildren() > 0 ? flattenMutable() : this->removeChild(mutableFlats);
  }
};

using FlattenedComponent = Flattened<Component>;
using FlattenedTouchableComponent = Flattened<TouchableComponent>;

}  // namespace view
