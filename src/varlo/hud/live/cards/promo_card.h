#pragma once

#include "varlo/hud/live/feature_card.h"

namespace varlo {

class MotionMoney3d;
class Promo;
class PromoTask;
class RemotePicture;

/// The card of the promo: picture, prize, time, and the tasks. When they are accomplished, there is a button
/// for the prize instead.
class PromoFeatureCard : public FeatureCard {
 protected:
  void build() override;
  void onUpdate() override;

 private:
  void onPromo();
  void addSteps(const Promo& promo);
  void addStep(const Ref<PromoTask>& task, int count, int y, bool running);
  void addCollectButton(const Promo& promo);
  void addTime(const Promo& promo);
  void follow(const std::string& category);
  void collect();

  Ref<RemotePicture> imagePromo_;
  Ref<MotionMoney3d> motionMoney3d_;
};

}  // namespace varlo
