/*
 * Loads a group of 3D particles in steps on the loop. The constructor collects the files from the
 * pack and posts `load`, which reads the group, adds it to the scene and posts the step that
 * reports the end. `dispose` may come between these steps, so both check `disposed_` first.
 */
#include "view/particles/particle3d.h"

#include "platform/core/loop.h"
#include "platform/core/missing.h"
#include "platform/scene3d/scene3d.h"
#include "qorbin/log/utils.h"
#include "view/assets/assets.h"
#include "view/assets/embed_class.h"

namespace view {

MorveskParticle3D::MorveskParticle3D(Assets& baseAssetsClass, std::string particleName,
                                     const std::vector<std::string>& particleDependences)
    : particleName_(std::move(particleName)) {
  const EmbedClass* table = baseAssetsClass.getTextureClass();
  if (!table) throw MorveskError("currentTextureClass is null");
  for (const auto& member : particleDependences) {
    if (!table->has(member)) {
      Missing::note(Missing::PARTICLE, member);
      throw MorveskError("particle dependence not found: " + member);
    }
    std::string file = table->file(member);
    // Leaves the bare file name: "a/b/coin.png" becomes "coin.png". Without a slash, `rfind` gives
    // `npos`, and adding 1 wraps to 0, so nothing is erased.
    file.erase(0, file.rfind('/') + 1);
    // Cuts the ending off: "coinBitmap" becomes "coin".
    std::string name = member.substr(0, member.find(member.ends_with("Bitmap") ? "Bitmap" : "Bytes"));
    if (member.ends_with("Bitmap")) {
      files_.bitmaps[file] = baseAssetsClass.getBitmap(name);
    } else {
      files_.data[file] = baseAssetsClass.getBytes(name);
    }
  }
  file_ = textOf(baseAssetsClass.getBytes(particleName_));
  // Posted, so that the creator can set `completeCallback` first.
  Loop::ME->post({this, &MorveskParticle3D::load});
}

MorveskParticle3D::~MorveskParticle3D() { MorveskParticle3D::dispose(); }

void MorveskParticle3D::load() {
  if (disposed_) return;
  try {
    group_ = ParticleGroup::read(file_, files_);
    Scene3D::ME->addChild(group_);
  } catch (const std::exception& error) {
    // The error goes no further, so `completeCallback` is still called after a failure.
    Utils::logError(MorveskError("particle " + particleName_ + " Error: " + error.what()), false);
  }
  files_ = {};
  // The window gets ready for the group in this turn, so that the first frame of the flight has less to do.
  Loop::ME->post({this, [this] {
                    if (disposed_) return;
                    loaded_ = true;
                    completeCallback();
                  }});
}

void MorveskParticle3D::dispose() {
  disposed_ = true;
  // The exchange lets `dispose` run again, as it does in the destructor, without removing the
  // group twice.
  if (auto group = std::exchange(group_, nullptr)) {
    group->stop();
    Scene3D::ME->removeChild(group);
  }
}

}  // namespace view
