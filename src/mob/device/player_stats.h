#pragma once

#include "engine/data/dto.h"
#include "mob/base.h"

namespace mob {

/// Describes the device in detail.
class MobPlayerStats : public RequestDto {
 public:
  void fields(Fields& f) override;
};

}  // namespace mob
