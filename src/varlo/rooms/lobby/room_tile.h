#pragma once

#include "domain/games/gamee.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class PlateButton;

/// The pavilion of a room in the lobby. A press anywhere on it opens the room. Now and then the sun above it
/// moves, to attract attention.
class RoomTile : public TouchableComponent {
 public:
  static constexpr int WIDTH = 620, HEIGHT = 660;

  explicit RoomTile(Ref<Gamee> game) : game_(std::move(game)) {}

 protected:
  void draww() override;

 private:
  void addPlayButton();
  void beckon();
  void enter();

  Ref<Gamee> game_;
  Ref<MorveskImage> rays_;
  Ref<MorveskImage> smile_;
  Ref<PlateButton> play_;
};

}  // namespace varlo
