#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// The dimming behind pages and popups. It keeps touches from the things behind it. Its `PRESS` closes the
/// open page or popup, if that is allowed.
class AlphaBackground : public TouchableComponent {
 public:
  static constexpr double NONE = -1;

  /// Sets the darkness. `NONE` hides the dimming and lets touches through.
  void setAlpha(double alpha);
  void setMessage(const std::string& text);

 protected:
  void draww() override;

 private:
  Ref<Quad> quad_;
  Ref<MorveskTextField> message_;
};

}  // namespace varlo
