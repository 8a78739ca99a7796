#pragma once

#include <deque>
#include <map>

#include "platform/particles/particle_system.h"
#include "view/base.h"

namespace view {

class EmbedClass;

/// A pool of particle effects, by the names of their templates. Stopped effects are used again. Each area of
/// the app has its own pool.
class Particles : public Object {
 public:
  /// Adds a template from the text of its particle file and its picture. Replaces an older one of that name.
  void load(const std::string& name, std::string configuration, Ref<Texture> texture);
  /// Adds a template for each particle effect whose files are in `table`.
  void load(const EmbedClass* table);
  /// Returns a particle effect with this name. Null if no such effect has been loaded.
  Ref<ParticleSystem> retrieveParticle(const std::string& name);
  /// Returns a stopped effect to the pool.
  void offerParticle(const std::string& name, Ref<ParticleSystem> particle);
  /// Empties the pool and frees its memory. To use the pool again, call `load`.
  void dispose();
  std::string toString() const;

 private:
  struct Template {
    std::string configuration;
    Ref<Texture> texture;
  };
  std::map<std::string, Template> assets_;
  std::map<std::string, std::deque<Ref<ParticleSystem>>> cache_;
  int hits_ = 0;
  int misses_ = 0;
  bool disposed_ = false;
};

/// The effects that all rooms share.
class CommonParticles : public Particles {
 public:
  static inline Singleton<CommonParticles> ME;
};

/// The particle effects of the bar, the profile and the VIP screens.
class HudParticles : public Particles {
 public:
  static inline Singleton<HudParticles> ME;
};

}  // namespace view
