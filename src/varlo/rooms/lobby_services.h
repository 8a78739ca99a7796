#pragma once

#include "mob/services.h"
#include "varlo/base.h"

namespace varlo {

/// The lobby's services. The lobby asks new players for their age.
class VarloLobbyServices : public LobbyServices {
 public:
  static inline OneOf<VarloLobbyServices, LobbyServices> ME;
  void initiate() override;
};

}  // namespace varlo
