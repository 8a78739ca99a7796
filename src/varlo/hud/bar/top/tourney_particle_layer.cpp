/*
 * Prepares the particle effects in `draww`, plays them in `trigger` and removes the whole layer
 * after a fixed time. `trigger` must follow `draww`, which makes the effects.
 */
#include "varlo/hud/bar/top/tourney_particle_layer.h"

#include "varlo/hud/base/hud_layout.h"

namespace varlo {

void TourneyParticleLayer::draww() {
  confetti_ = make<HudParticle>("tourneyStartConfeti", this);
  for (Point at : {Point{-250, -250}, Point{150, -150}, Point{-50, 0}}) {
    fireworks_.push_back(make<HudParticle>("vipLvUpFireworks", this, HudLayout::units(at.x),
                                           HudLayout::height() / 2 + HudLayout::units(at.y)));
  }
}

void TourneyParticleLayer::trigger() {
  constexpr double FIREWORK_DELAYS[] = {0.5, 1.2, 2};
  stopAll();
  confetti_->start(3.5);
  // Needs a delay for each firework, so extend both lists together.
  for (std::size_t i = 0; i < fireworks_.size(); ++i) fireworks_[i]->start(0.3, FIREWORK_DELAYS[i]);
  delayCall("end", juggler->delayCall({this, &TourneyParticleLayer::dispose}, 10));
}

void TourneyParticleLayer::stopAll() {
  // The confetti is null if the layer is disposed of before it was drawn.
  if (confetti_) confetti_->stop();
  for (const auto& firework : fireworks_) firework->stop();
}

void TourneyParticleLayer::dispose() {
  stopAll();
  Component::dispose();
}

}  // namespace varlo
