#pragma once

#include "varlo/base.h"
#include "varlo/navigation/singles_navigation_services.h"

namespace mob {
class CommonLoaderSplash;
}

namespace varlo {

/// Fetches what the one room needs, builds it, and builds it anew after a fault.
class SinglesRoomBuilder : public RoomBuilder {
 public:
  static inline OneOf<SinglesRoomBuilder, RoomBuilder> ME;

  /// The room's packs and sounds, from the host or from the device. Sounds may stay out; without its pictures
  /// there is no room.
  void loadContent(Callback<bool> done);
  /// Puts the room on the screen.
  void build();
  void rebuild(Callback<bool> done) override;

 private:
  bool reopen();

  Ref<CommonLoaderSplash> splash_;  ///< while the room is built anew
};

}  // namespace varlo
