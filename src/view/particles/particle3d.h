#pragma once

#include "platform/scene3d/particle_group.h"
#include "view/base.h"

namespace view {

class Assets;

/// A group of solid objects that fly over the screen, loaded from a pack.
class MorveskParticle3D : public Object {
 public:
  /// Loads flying objects from a pack. `particleName` is the file that describes them, and
  /// `particleDependences` are the other files that they need.
  MorveskParticle3D(Assets& baseAssetsClass, std::string particleName,
                    const std::vector<std::string>& particleDependences);
  ~MorveskParticle3D() override;

  /// Called once, when loading has succeeded or failed.
  Callback<> completeCallback;
  bool loaded() const { return loaded_; }
  /// The flying objects. Null until they are loaded, or if their file is damaged.
  const Ref<ParticleGroup>& player() const { return group_; }

  /// Removes the flying objects from the screen. If they are still loading, they will not appear.
  virtual void dispose();

 private:
  void load();

  std::string particleName_;
  std::string file_;
  SceneFiles files_;
  Ref<ParticleGroup> group_;
  bool loaded_ = false;
  bool disposed_ = false;
};

}  // namespace view
