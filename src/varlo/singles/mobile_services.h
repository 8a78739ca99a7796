#pragma once

#include "mob/payments/products_manager.h"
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

/// Makes the products of one room's store.
class SinglesProductsManager : public ProductsManager {
 protected:
  Ref<Product> createProductInstance(const MobProduct& product) override;
};

}  // namespace varlo
