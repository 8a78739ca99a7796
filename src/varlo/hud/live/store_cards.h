#pragma once

#include "varlo/hud/store/screen/home_purchase.h"

namespace varlo {

/// Gives the store's deals tab the cards of the store list: `DealCardsMaker::ME.use<StoreCardsMaker>()`.
class StoreCardsMaker : public DealCardsMaker {
 public:
  Ref<DealCards> createCards() override;
};

}  // namespace varlo
