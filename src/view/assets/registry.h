#pragma once

#include <map>
#include <vector>

#include "platform/texture/atlas.h"
#include "view/base.h"

namespace view {

class Assets;

/// The pictures of a pack, by name. The pack's atlases add them here, which also makes them known to the
/// `AssetsAggregator`.
class Registry : public TextureRegistry {
 public:
  explicit Registry(Assets& assets) : assets(assets) {}
  ~Registry() override { reset(); }

  /// A new texture replaces an older one of the same name.
  void registerTexture(const std::string& name, Ref<Texture> texture, TextureAtlas& atlas) override;
  void unregister(const std::string& name) override;
  /// Removes this atlas's textures, except those that another atlas has replaced.
  void unregister(const TextureAtlas& atlas);
  void reset() override;

  /// The picture with that name. Null when the pack does not have it.
  Ref<Texture> texture(std::string_view name) const;
  /// All textures whose names begin with the prefix, sorted by name. The list is kept until an atlas is added
  /// or removed.
  const std::vector<Ref<Texture>>& textures(std::string_view prefix);

  Assets& assets;

 private:
  struct Entry {
    Ref<Texture> texture;
    std::string atlas;
  };
  std::map<std::string, Entry, std::less<>> txthash_;
  std::map<std::string, std::vector<Ref<Texture>>, std::less<>> txtshash_;
};

}  // namespace view
