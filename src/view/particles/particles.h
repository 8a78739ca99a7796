#pragma once

#include <deque>
#include <map>

#include "platform/particles/particle_system.h"
#include "view/base.h"

namespace view {

class EmbedClass;

/// A pool of particle effects, by the names of their templates. An effect that is shown again takes a system
/// that is already there. Each area of the app has a pool of its own.
class Particles : public Object {
 public:
  /// Adds a template: the text of its particle file, and its picture. A known name is replaced.
  void load(const std::string& name, std::string configuration, Ref<Texture> texture);
  /// Adds every effect of a table of files that ship with the program.
  void load(const EmbedClass* table);
  /// Null, and reported, when there is no such template.
  Ref<ParticleSystem> retrieveParticle(const std::string& name);
  /// Gives a stopped system back.
  void offerParticle(const std::string& name, Ref<ParticleSystem> particle);
  /// Frees all templates and idle systems; the next `load` makes the pool usable again.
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
  static inline One<CommonParticles> ME;
};

/// The effects of the player's bar and its screens.
class HudParticles : public Particles {
 public:
  static inline One<HudParticles> ME;
};

}  // namespace view
