#pragma once

#include "platform/scene3d/particle_group.h"
#include "view/base.h"

namespace view {

class Assets;

/// A group of solid things that fly over the screen, loaded from the data of a pack.
class MorveskParticle3D : public Object {
 public:
  /// The name of the group file, and the members of the pack's table that it refers to: each ends in "Bytes" or
  /// "Bitmap". Loading begins at once and ends on a later turn. Throws when the pack lacks any of them.
  MorveskParticle3D(Assets& baseAssetsClass, std::string particleName,
                    const std::vector<std::string>& particleDependences);
  ~MorveskParticle3D() override;

  /// Called once, when loading has ended, well or badly.
  Callback<> completeCallback;
  bool loaded() const { return loaded_; }
  /// What flies; null until it is loaded, and for good when it is damaged, which is reported.
  const Ref<ParticleGroup>& player() const { return group_; }

  /// Takes the group out of the scene. What still loads does not appear any more.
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
