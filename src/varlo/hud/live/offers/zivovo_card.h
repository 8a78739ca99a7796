#pragma once

#include <optional>

#include "varlo/hud/live/feature_card.h"

namespace domain {
class VarloProduct;
}

namespace varlo {

class CommonParticle;
class MotionMoney3d;

/// The piggy bank, shown as a fish that grows. It can be bought when it is at least a fifth full, and then
/// bursts.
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
  /// content of the piggy bank that the player has just bought; no value once its coins have arrived
  std::optional<Savings> broken_;
  int keptBack_ = 0;  ///< coins that are booked but wait for their flight; the counter does not show them yet
};

}  // namespace varlo
