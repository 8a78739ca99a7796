#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

class ScrollView;

/// The boardwalk: a pavilion for each room, and below them the cards of what is going on. One page that scrolls.
class Lobby : public Component {
 protected:
  void draww() override;

 private:
  class Decoration;

  void addRooms();
  /// Lays planks down to the end of what stands on them.
  void layOut();
  void decorate();
  void letFall(const std::string& description, const Ref<Texture>& picture);

  Ref<ScrollView> page_;
  Ref<Component> planks_;
  int roomsEnd_ = 0;
  Ref<Decoration> top_;
  Ref<Decoration> bottom_;
};

}  // namespace varlo
