#pragma once

#include "mob/services.h"
#include "varlo/base.h"

namespace varlo {

/// Asks players on Android for their age, if the server demands it.
class VarloLobbyServices : public LobbyServices {
 public:
  static inline SingletonAs<VarloLobbyServices, LobbyServices> ME;
  void initiate() override;
};

}  // namespace varlo
