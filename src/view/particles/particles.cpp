/*
 * Pools particle effects by name. `load` fills `assets_` with templates; `retrieveParticle` takes
 * an idle effect from `cache_` or builds one from its template, and `offerParticle` puts it back
 * for the next user. `dispose` empties both maps and closes the pool until `load` opens it again.
 */
#include "view/particles/particles.h"

#include "platform/core/missing.h"
#include "platform/texture/bitmap.h"
#include "platform/texture/texture.h"
#include "qorbin/log/tried.h"
#include "view/assets/embed_class.h"

namespace view {

void Particles::load(const std::string& name, std::string configuration, Ref<Texture> texture) {
  disposed_ = false;
  assets_[name] = {std::move(configuration), std::move(texture)};
}

void Particles::load(const EmbedClass* table) {
  if (!table) throw MorveskError("clazz is null");
  disposed_ = false;
  try {
    table->eachTexture([&](const std::string& member, const std::string& name) {
      // An effect has two members in the table: for the name "smoke", the configuration is in
      // "smokePex" and the picture in `member`.
      auto configuration = table->create(name + "Pex");
      load(name, std::string(textOf(configuration)),
           Texture::fromBitmap("ParticleAsset:" + name, Bitmap::decode(table->create(member))));
    });
  } catch (const std::exception& error) {
    Utils::log("Assets.loadTextureAtlas", error);
    // The caller gets the error too. Templates added before it stay in the pool.
    throw;
  }
}

Ref<ParticleSystem> Particles::retrieveParticle(const std::string& name) {
  if (disposed_) {
    Utils::log("do not retrieve a particle from the buffer after it has been disposed");
    return nullptr;
  }
  // `cache_[name]` adds an empty queue for a new name, so `toString` may list names with 0 idle
  // effects. The effect that was offered first is used first.
  if (auto& idle = cache_[name]; !idle.empty()) {
    auto particle = std::move(idle.front());
    idle.pop_front();
    ++hits_;
    particle->restore();
    return particle;
  }
  auto found = assets_.find(name);
  if (found == assets_.end()) {
    Missing::note(Missing::PARTICLE, name);
    Utils::log("particle not found " + name);
    Utils::logError(MorveskError("cannot find particle"), false);
    return nullptr;
  }
  // Counts only names that have a template; unknown names have returned above.
  ++misses_;
  Ref<ParticleSystem> particle;
  // If the effect cannot be built, `particle` stays null, so callers must expect null for a loaded
  // name too.
  tried([&] { particle = make<ParticleSystem>(found->second.configuration, found->second.texture); });
  return particle;
}

void Particles::offerParticle(const std::string& name, Ref<ParticleSystem> particle) {
  if (disposed_) return Utils::log("do not offer a particle to the buffer after it has been disposed");
  // Offer an effect once after each use. If it were in the queue twice, two users would get the
  // same one.
  cache_[name].push_back(std::move(particle));
}

void Particles::dispose() {
  // The maps are emptied before the loops, so nothing can find a disposed effect or texture in
  // them. Effects in use are not in `cache_` and are not disposed of here.
  for (auto& [name, idle] : std::exchange(cache_, {})) {
    for (const auto& particle : idle) particle->dispose();
  }
  for (auto& [name, asset] : std::exchange(assets_, {})) {
    if (asset.texture) asset.texture->dispose();
  }
  hits_ = misses_ = 0;
  disposed_ = true;
}

std::string Particles::toString() const {
  std::string names, pools;
  for (const auto& [name, asset] : assets_) names += name + ",";
  for (const auto& [name, idle] : cache_) pools += " " + name + ":" + std::to_string(idle.size());
  return "Particles[CACHE_MODE=true\n" + names + "\n" + pools + ",\nhits=" + std::to_string(hits_) +
         ",misses=" + std::to_string(misses_) + "]";
}

}  // namespace view
