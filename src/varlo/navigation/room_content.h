#pragma once

#include "domain/navigation/screens.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"

namespace varlo {

/// Loads a room's content from the device: effects, the announcer's lines in the player's language, and
/// pictures.
class RoomContent : public Object {
 public:
  static inline Singleton<RoomContent> ME;
  /// Loads the room's sounds and pictures. Calls back with true if the pictures are there, even if sounds are
  /// missing.
  virtual void load(PrimaryScreen& screen, Callback<bool> done);

  /// progress of downloading the announcer's sounds, in percent
  Event<int> PROGRESS{"ROOM_CONTENT_PROGRESS"};

 private:
  void loadVoices(PrimaryScreen& screen, Callback<bool> done);
};

}  // namespace varlo
