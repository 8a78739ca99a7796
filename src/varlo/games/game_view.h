#pragma once

#include "domain/context/controller.h"
#include "varlo/base.h"

namespace varlo {

/// Marks the view of a room.
class VarloGameView : public View {};

/// That of a room whose cards the player daubs.
class VarloBingoGameView : public VarloGameView {
 public:
  /// The player has chosen another dauber.
  virtual void updateMarkers() = 0;
};

}  // namespace varlo
