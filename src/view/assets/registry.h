#pragma once

#include <map>
#include <vector>

#include "platform/texture/atlas.h"
#include "view/base.h"

namespace view {

class Assets;

/// The pictures of a pack, by name. They can also be found through `AssetsAggregator`, which searches all
/// packs.
class Registry : public TextureRegistry {
 public:
  explicit Registry(Assets& assets) : assets(assets) {}
  ~Registry() override { reset(); }

  /// A new texture replaces an older one of the same name.
  void registerTexture(const std::string& name, Ref<Texture> texture, TextureAtlas& atlas) override;
  void unregister(const std::string& name) override;
  /// Removes the pictures of an atlas from the pack. If a newer atlas has a picture with the same name, that
  /// picture stays.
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
