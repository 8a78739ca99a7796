#pragma once

#include "varlo/hud/store/screen/home_purchase.h"

namespace varlo {

/// Makes the cards for the store's tab with deals. The app with many rooms chooses this class by
/// `DealCardsMaker::ME.use<StoreCardsMaker>()`.
class StoreCardsMaker : public DealCardsMaker {
 public:
  Ref<DealCards> createCards() override;
};

}  // namespace varlo
