#pragma once

#include "domain/context/controller.h"
#include "varlo/base.h"

namespace varlo {

/// The base of the rooms' views.
class VarloGameView : public View {};

/// The view of a room where the player marks the cards.
class VarloBingoGameView : public VarloGameView {
 public:
  /// Called when the player has chosen another mark for the numbers on the cards.
  virtual void updateMarkers() = 0;
};

}  // namespace varlo
