#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

class FeatureCardsContainer;
class RemotePicture;
class ScrollView;

/// The boardwalk: a pavilion for each room, and below them the cards of what is going on. One page that scrolls.
class Lobby : public Component {
 protected:
  void draww() override;

 private:
  void addRooms();
  void addCards();
  /// Lays planks down to the end of what stands on them.
  void layOut();
  void decorate();
  void letFall(const std::string& description, const Ref<Texture>& picture);

  Ref<ScrollView> page_;
  Ref<Component> planks_;
  int roomsEnd_ = 0;
  Ref<Component> news_;  ///< the cards under their heading
  Ref<FeatureCardsContainer> cards_;
  Ref<RemotePicture> top_;  ///< of the theme, as the next
  Ref<RemotePicture> bottom_;
};

}  // namespace varlo
