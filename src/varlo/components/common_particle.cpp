/*
 * Borrows a particle system from a pool for each run, places it on the parent and hands it back at
 * the end. A run that completes and a call from outside both end in `stop`.
 */
#include "varlo/components/common_particle.h"

#include "qorbin/log/utils.h"

namespace varlo {

void CommonParticle::setEmitter(int emitterX, int emitterY) {
  emitterX_ = emitterX;
  emitterY_ = emitterY;
  if (!particle_) return;
  particle_->emitterX = emitterX;
  particle_->emitterY = emitterY;
}

void CommonParticle::start(double duration, double delay) {
  if (particle_ || !parent_ || !pool_) return;
  particle_ = pool_->retrieveParticle(name_);
  if (!particle_) return Utils::log("PARTICLE NULL " + name_);
  particle_->name(name_);
  particle_->completed().listen({this, &CommonParticle::stop});
  parent_->addChildAt(particle_, addFirst ? 0 : parent_->numChildren());
  particle_->x(x_);
  particle_->y(y_);
  setEmitter(emitterX_, emitterY_);
  juggler->add(*particle_);
  if (delay <= 0) return particle_->start(duration);
  delayed_ = juggler->delayCall({this, [this, duration] { particle_->start(duration); }}, delay);
}

void CommonParticle::stop() {
  // The fields are emptied before anything else is called. If stopping the system fires
  // `completed`, the nested `stop` finds nothing left, and the system is not offered to the pool
  // twice.
  juggler->remove(std::exchange(delayed_, nullptr));
  auto particle = std::exchange(particle_, nullptr);
  if (!particle) return;
  particle->stop();
  particle->completed().unlisten({this, &CommonParticle::stop});
  particle->removeFromParent();
  if (pool_) pool_->offerParticle(name_, particle);
}

}  // namespace varlo
