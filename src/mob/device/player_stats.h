#pragma once

#include "engine/data/dto.h"
#include "mob/base.h"

namespace mob {

/// Tells the server about the player's device: its processor, its system and the program's version.
class MobPlayerStats : public RequestDto {
 public:
  void fields(Fields& f) override;
};

}  // namespace mob
