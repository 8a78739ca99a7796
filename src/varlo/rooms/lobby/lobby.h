#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

class FeatureCardsContainer;
class RemotePicture;
class ScrollView;

/// The lobby: a boardwalk with a pavilion for each room, and below them the live cards. It is one page that
/// scrolls.
class Lobby : public Component {
 protected:
  void draww() override;

 private:
  void addRooms();
  void addNews();
  /// Makes the page long enough for all rooms and cards, and extends the planks of the boardwalk to its end.
  void layOut();
  void decorate();
  void letFall(const std::string& description, const Ref<Texture>& picture);

  Ref<ScrollView> page_;
  Ref<Component> planks_;
  int roomsEnd_ = 0;
  Ref<Component> news_;  ///< the live cards and their heading
  Ref<FeatureCardsContainer> cards_;
  Ref<RemotePicture> top_;  ///< the theme's picture at the page's upper edge
  Ref<RemotePicture> bottom_;
};

}  // namespace varlo
