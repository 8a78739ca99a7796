#pragma once

#include "mob/services.h"
#include "varlo/base.h"

namespace varlo {

/// Starts the phone's services that the program with one room needs, such as push notifications.
class SinglesMobServices : public MobServices {
 public:
  static inline SingletonAs<SinglesMobServices, MobServices> ME;
  void initiate() override;
  void notifyWelcomeReceived() override { tellPlayer(); }
};

}  // namespace varlo
