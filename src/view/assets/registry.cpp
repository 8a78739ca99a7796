/*
 * Keeps two maps in step: one from names to textures, and one from prefixes to sorted lists that
 * are built on first request. Adding or removing a name clears the lists, because they hold their
 * own references to textures. Removal by atlas and `reset` both go through `unregister` by name,
 * which also tells the aggregator.
 */
#include "view/assets/registry.h"

#include "view/assets/assets_aggregator.h"

namespace view {

void Registry::registerTexture(const std::string& name, Ref<Texture> texture, TextureAtlas& atlas) {
  txtshash_.clear();
  auto& entry = txthash_[name];
  // When an atlas is loaded again, do not enter its pictures into `AssetsAggregator` again. They would be
  // logged as duplicates.
  if (entry.atlas != atlas.name()) AssetsAggregator::ME->enter(*this, name, atlas.name());
  entry = {std::move(texture), atlas.name()};
}

void Registry::unregister(const std::string& name) {
  txtshash_.clear();
  if (txthash_.erase(name) > 0) {
    if (auto* aggregator = AssetsAggregator::ME.peek()) aggregator->leave(*this, name);
  }
}

void Registry::unregister(const TextureAtlas& atlas) {
  for (const auto& name : atlas.getNames()) {
    if (texture(name) == atlas.getTexture(name)) unregister(name);
  }
}

// Copies each name, because `unregister` still uses it after erasing the map node that owns the
// key.
void Registry::reset() {
  while (!txthash_.empty()) unregister(std::string(txthash_.begin()->first));
}

Ref<Texture> Registry::texture(std::string_view name) const {
  auto found = txthash_.find(name);
  return found == txthash_.end() ? nullptr : found->second.texture;
}

// The returned reference is valid until the next `registerTexture` or `unregister`.
const std::vector<Ref<Texture>>& Registry::textures(std::string_view prefix) {
  if (auto known = txtshash_.find(prefix); known != txtshash_.end()) return known->second;
  auto& frames = txtshash_[std::string(prefix)];
  for (auto at = txthash_.lower_bound(prefix); at != txthash_.end() && at->first.starts_with(prefix); ++at)
    frames.push_back(at->second.texture);
  return frames;
}

}  // namespace view
