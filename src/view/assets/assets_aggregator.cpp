/*
 * Keeps three indexes from picture names to the packs that hold them: by full name, by name
 * without its trailing number, and by name without "_sk". Packs fill them through enter() and
 * empty them through leave(), which must derive the same keys. Lookups use the first two and ask
 * the chosen pack for the picture; the third only serves warnings. Holders point to registries
 * without owning them.
 */
#include "view/assets/assets_aggregator.h"

#include <algorithm>

#include "platform/core/missing.h"
#include "platform/device/device_info.h"
#include "platform/texture/bitmap.h"
#include "qorbin/log/utils.h"
#include "view/assets/assets.h"

namespace view {

namespace {

// "run12" gives "run". For a name of digits alone nothing is found, and npos + 1 wraps to 0, which
// gives an empty string.
std::string withoutNumber(const std::string& name) {
  return name.substr(0, name.find_last_not_of("0123456789") + 1);
}

std::string withoutSuffix(std::string name) {
  constexpr std::string_view suffix = "_sk";
  if (auto at = name.find(suffix); at != std::string::npos) name.erase(at, suffix.size());
  return name;
}

}  // namespace

Ref<Texture> AssetsAggregator::texture(std::string_view name) {
  // A key in the index has at least one holder, because drop() erases emptied lists, so back()
  // needs no check.
  if (auto found = hash_.find(std::string(name)); found != hash_.end())
    return found->second.back().registry->assets.texture2(name);
  return missing(name, "texture");
}

std::vector<Ref<Texture>> AssetsAggregator::textures(std::string_view prefix) {
  if (auto found = prefixHash_.find(std::string(prefix)); found != prefixHash_.end())
    return found->second.front().registry->assets.textures2(prefix);
  return {missing(prefix, "textures")};
}

void AssetsAggregator::enter(Registry& registry, const std::string& name, const std::string& atlas) {
  const auto& id = registry.assets.getId();
  auto warn = [&](const char* what, const std::string& text, const Holder& other) {
    Utils::log(what + text + " " + other.registry->assets.getId() + "/" + id + " " + other.atlas + "/" +
               atlas);
  };

  auto& holders = hash_[name];
  if (!holders.empty()) warn("****** DUPLICATE ASSET ", name, holders.back());
  // Takes out this pack's old holder, so that the new one goes to the back, where texture() looks.
  // `known` keeps a repeated name from being counted twice below.
  bool known = std::erase_if(holders, [&](const Holder& h) { return h.registry == &registry; }) > 0;
  holders.push_back({&registry, atlas});

  if (auto prefix = withoutNumber(name); !prefix.empty() && prefix != name) {
    auto& owners = prefixHash_[prefix];
    if (!owners.empty() && owners.front().registry != &registry)
      warn("******* DUPLICATE ASSET PREFIX ", prefix + "/" + name, owners.front());
    auto own = std::ranges::find(owners, &registry, &Holder::registry);
    if (own == owners.end()) {
      owners.push_back({&registry, atlas});
    } else if (!known) {
      // With "run1" and "run2" the count reaches 2, so the animation stays listed until both have
      // left.
      ++own->count;
    }
  }

  auto plain = withoutSuffix(name);
  auto& twins = suffixlessHash_[plain];
  if (!twins.empty()) warn("******* DUPLICATE SUFFIX ASSET ", plain + "/" + name, twins.back());
  if (!known) twins.push_back({&registry, atlas});
}

void AssetsAggregator::leave(Registry& registry, const std::string& name) {
  drop(hash_, name, registry);
  // enter() stores nothing under an empty prefix, so for a name of digits alone drop() finds no
  // key and returns.
  if (auto prefix = withoutNumber(name); prefix != name) drop(prefixHash_, prefix, registry);
  drop(suffixlessHash_, withoutSuffix(name), registry);
}

void AssetsAggregator::drop(Index& index, const std::string& key, const Registry& registry) {
  auto found = index.find(key);
  if (found == index.end()) return;
  auto& holders = found->second;
  auto own = std::ranges::find(holders, &registry, &Holder::registry);
  if (own != holders.end() && --own->count == 0) holders.erase(own);
  if (holders.empty()) index.erase(found);
}

Ref<Texture> AssetsAggregator::missing(std::string_view name, const char* what) {
  Missing::note(Missing::PICTURE, name);
  // emplace() reports an insertion only the first time, so a repeated name is noted again but not
  // logged again.
  if (missingTextures_.emplace(name).second)
    Utils::wraplog("/********* missing " + std::string(what) + ": " + std::string(name) + "*********/");
  if (!magenta_) magenta_ = make<Bitmap>(16, 16, false, 0xFFFF00FF);
  return Texture::fromBitmap(std::string(name), magenta_);
}

void AssetsAggregator::dumpAssets() const {
  std::string text;
  for (const auto* assets : list_) {
    if (!assets->loaded()) continue;
    text += (text.empty() ? "\n" : ",\n") + assets->getId() + "=" + std::to_string(assets->loadCount());
  }
  Utils::log(text);
}

void AssetsAggregator::dump() const {
  std::map<std::string, std::string> byName;
  // hash_ has no order; the ordered map sorts the output by name.
  for (const auto& [name, holders] : hash_) byName[name] = holders.back().registry->assets.getId();
  for (const auto& [name, id] : byName) debugOutput(name + ": " + id);
}

}  // namespace view
