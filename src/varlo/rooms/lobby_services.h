#pragma once

#include "mob/services.h"
#include "varlo/base.h"

namespace varlo {

/// The lobby's services. On Android, they ask for the player's age if that is still necessary.
class VarloLobbyServices : public LobbyServices {
 public:
  static inline OneOf<VarloLobbyServices, LobbyServices> ME;
  void initiate() override;
};

}  // namespace varlo
