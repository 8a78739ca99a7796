#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// The one dim behind whatever is over the room. It keeps touches from what lies behind it; its `PRESS` closes
/// what may be closed.
class AlphaBackground : public TouchableComponent {
 public:
  static constexpr double NONE = -1;

  /// `NONE` hides it and lets touches through.
  void setAlpha(double alpha);
  void setMessage(const std::string& text);

 protected:
  void draww() override;

 private:
  Ref<Quad> quad_;
  Ref<MorveskTextField> message_;
};

}  // namespace varlo
