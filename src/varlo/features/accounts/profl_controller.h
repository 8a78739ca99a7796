#pragma once

#include <string>

#include "platform/core/singleton.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"

namespace varlo {

/// Changes the player's name and picture, and knows when that is allowed.
class ProflController : public Object {
 public:
  static inline Singleton<ProflController> ME;
  /// The picture number that means the photo of the social network.
  static constexpr int SOCIAL_PICTURE = -1;

  /// Finds out whether the player is a guest. Called whenever the server has sent the player's data.
  void initiate();

  bool canCreateProfl() const;
  bool canEditProflPicture() const { return guest_ || daysToEditProflPicture() <= 0; }
  int daysToEditProflPicture() const;

  // These two functions change the player's name and picture. They throw when that is not allowed. After a
  // change of the picture, the player must wait some days before the next one.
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
