#pragma once

#include <map>
#include <vector>

#include "platform/texture/atlas.h"
#include "view/base.h"

namespace view {

class Assets;

/// The pictures of one pack by their names. Its atlases enter them here, and all of them are known to the
/// `AssetsAggregator` as well.
class Registry : public TextureRegistry {
 public:
  explicit Registry(Assets& assets) : assets(assets) {}
  ~Registry() override { reset(); }

  /// The last one under a name stays.
  void registerTexture(const std::string& name, Ref<Texture> texture, TextureAtlas& atlas) override;
  void unregister(const std::string& name) override;
  /// Forgets what came from this atlas and nobody has replaced since.
  void unregister(const TextureAtlas& atlas);
  void reset() override;

  /// Null when the pack does not have it.
  Ref<Texture> texture(std::string_view name) const;
  /// All whose names begin so, in the order of the names; found once, then kept until an atlas comes or goes.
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
