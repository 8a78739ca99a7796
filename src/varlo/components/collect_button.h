#pragma once

#include "domain/texts/dictio.h"
#include "varlo/components/plate_button.h"
#include "varlo/components/play_keys.h"

namespace varlo {

/// The only button of a box that opens while somebody plays, such as that for a prize. The keys that play
/// press it as well. Otherwise the game would seem to be stuck for a player without a mouse in his hand.
class CollectButton : public PlateButton {
 public:
  CollectButton() : PlateButton(Dictio::upper("collect")) {}

 protected:
  void draww() override {
    PlateButton::draww();
    assignKeys(PLAY_KEYS);
  }
};

}  // namespace varlo
