#pragma once

#include "varlo/base.h"
#include "view/component.h"
#include "view/particles/particles.h"

namespace varlo {

/// A particle effect on a component. This example emits particles at the position (120, 40) for two seconds:
///
///   shine = make<CommonParticle>("vipIconShine", this, 120, 40);
///   shine->start(2);
class CommonParticle : public Object {
 public:
  CommonParticle(std::string name, Component* parent, int x = 0, int y = 0)
      : CommonParticle(*CommonParticles::ME, std::move(name), parent, x, y) {}
  ~CommonParticle() override { stop(); }

  /// Sets the effect's position on its parent. A running effect keeps its old position until the next
  /// `start`.
  void pos(int x, int y) { x_ = x, y_ = y; }
  void setEmitter(int emitterX = 0, int emitterY = 0);
  /// Emits particles for `duration` seconds, after a delay. Does nothing while the effect is running.
  void start(double duration = ParticleSystem::ENDLESS, double delay = 0);
  /// Stops at once. Also removes particles that are still flying.
  void stop();

  /// The particle system of the running effect, or null while nothing runs.
  const Ref<ParticleSystem>& particle() const { return particle_; }

  bool addFirst = false;  ///< puts the effect behind the parent's other children, instead of in front of them

 protected:
  /// Constructor for subclasses. They use the particle effects of a single room or of the HUD, instead of
  /// those that all rooms share.
  CommonParticle(Particles& pool, std::string name, Component* parent, int x, int y)
      : pool_(&pool), name_(std::move(name)), parent_(parent), x_(x), y_(y) {}

 private:
  Weak<Particles> pool_;
  std::string name_;
  Weak<Component> parent_;
  int x_;
  int y_;
  int emitterX_ = 0;
  int emitterY_ = 0;
  Ref<ParticleSystem> particle_;
  Ref<DelayedCall> delayed_;
};

}  // namespace varlo
