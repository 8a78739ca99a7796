#pragma once

#include <string>

#include "platform/core/one.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"

namespace varlo {

/// The player's own name and picture: when he may change them, and telling the server.
class ProflController : public Object {
 public:
  static inline One<ProflController> ME;
  /// In the place of a picture's number: his photo in the social network.
  static constexpr int SOCIAL_PICTURE = -1;

  /// With every record of the player.
  void initiate();

  bool canCreateProfl() const;
  bool canEditProflPicture() const { return guest_ || daysToEditProflPicture() <= 0; }
  int daysToEditProflPicture() const;

  // Both throw when it is not allowed, and begin the wait for the next change of the picture.
  void createProfl(int pix, const std::string& firstName, const std::string& lastName);
  void useProflPicture(int pix);

  Event<> UPDATE_EVENT{"UPDATE_EVENT"};
  Event<> GUEST_TO_PROFL_EVENT{"GUEST_TO_PROFL_EVENT"};

 private:
  static int remoteDay();
  void propagate(int pix, const std::string& firstName, const std::string& lastName);

  bool guest_ = false;
};

}  // namespace varlo
