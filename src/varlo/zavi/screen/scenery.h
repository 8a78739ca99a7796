#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo::zavi {

/// The coast behind the room: the sky, the beach on which the dice board lies, and the sea below, which
/// becomes visible when the dice board opens.
class Scenery : public Component {
 protected:
  void draww() override;
};

}  // namespace varlo::zavi
