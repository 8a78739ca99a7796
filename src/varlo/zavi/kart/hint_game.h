#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo::zavi {

/// A blinking arrow that shows new players where to press. It is never shown to others.
class HintGame : public Component {
 public:
  void showHandHint();
  void hideHandHint();

 protected:
  void draww() override;

 private:
  Ref<MorveskImage> arrow_;
};

}  // namespace varlo::zavi
