#pragma once

#include "domain/navigation/screens.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"

namespace varlo {

/// Brings in what a room needs once its pack is on the device: the effects, the announcer's lines in the player's
/// language, and the pictures.
class RoomContent : public Object {
 public:
  static inline One<RoomContent> ME;
  /// Sounds may stay out; answers whether the pictures are there.
  virtual void load(PrimaryScreen& screen, Callback<bool> done);

  Event<int> PROGRESS{"ROOM_CONTENT_PROGRESS"};  ///< of the announcer's download, in percent

 private:
  void loadVoices(PrimaryScreen& screen, Callback<bool> done);
};

}  // namespace varlo
