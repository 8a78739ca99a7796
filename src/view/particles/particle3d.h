#pragma once

#include "platform/scene3d/particle_group.h"
#include "view/base.h"

namespace view {

class Assets;

/// A group of solid objects that fly over the screen, loaded from a pack.
class MorveskParticle3D : public Object {
 public:
  /// `particleName` is the file that describes the group. `particleDependences` are the other files that it
  /// needs, by their names in the pack's table, which end in "Bytes" or "Bitmap". Loading starts at once and
  /// ends later. Throws when the pack lacks one of them.
  MorveskParticle3D(Assets& baseAssetsClass, std::string particleName,
                    const std::vector<std::string>& particleDependences);
  ~MorveskParticle3D() override;

  /// Called once, when loading has succeeded or failed.
  Callback<> completeCallback;
  bool loaded() const { return loaded_; }
  /// The flying group. Null until it is loaded, and when the data is damaged, which is reported.
  const Ref<ParticleGroup>& player() const { return group_; }

  /// Removes the group from the scene. If it is still loading, it will not appear.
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
