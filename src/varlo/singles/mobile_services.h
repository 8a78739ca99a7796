#pragma once

#include "mob/services.h"
#include "varlo/base.h"

namespace varlo {

/// The phone's services in the order of the program with one room.
class SinglesMobServices : public MobServices {
 public:
  static inline OneOf<SinglesMobServices, MobServices> ME;
  void initiate() override;
  void notifyWelcomeReceived() override { tellPlayer(); }
};

}  // namespace varlo
