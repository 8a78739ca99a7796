#pragma once

#include <optional>

#include "varlo/hud/live/feature_card.h"

namespace domain {
class VarloProduct;
}

namespace varlo {

class CommonParticle;
class MotionMoney3d;

/// The piggy bank, a fish that grows with what is in it. From a fifth on it can be bought, and bursts on the card.
class ZivovoFeatureCard : public FeatureCard {
 public:
  void dispose() override;

 protected:
  void build() override;
  void onUpdate() override;

 private:
  struct Savings {
    int coins;
    int capacity;
    double fraction;
  };
  void addFill(const Savings& savings);
  void addPrice(const VarloProduct& product, bool canBuy);
  void buy(const Ref<VarloProduct>& product, const Savings& savings);
  void burst(const Savings& savings);
  void payOut();

  Ref<Component> fish_;
  Ref<MotionMoney3d> motionMoney3d_;
  std::vector<Ref<CommonParticle>> splinters_;
  std::optional<Savings> broken_;  ///< what was in it, from a paid purchase until the money has landed
  int keptBack_ = 0;               ///< coins that are booked and do not fly yet
};

}  // namespace varlo
