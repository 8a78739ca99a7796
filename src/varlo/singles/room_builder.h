#pragma once

#include "varlo/base.h"
#include "varlo/navigation/singles_navigation_services.h"

namespace mob {
class CommonLoaderSplash;
}

namespace varlo {

/// Loads the room's content and builds the room. Also rebuilds it after an error.
class SinglesRoomBuilder : public RoomBuilder {
 public:
  static inline SingletonAs<SinglesRoomBuilder, RoomBuilder> ME;

  /// Loads packs and sounds, from the server or the device. The room can open without sounds, but not without
  /// pictures.
  void loadContent(Callback<bool> done);
  /// Builds and shows the room.
  void build();
  void rebuild(Callback<bool> done) override;

 private:
  bool reopen();

  Ref<CommonLoaderSplash> splash_;  ///< the loading picture while the room is being rebuilt
};

}  // namespace varlo
