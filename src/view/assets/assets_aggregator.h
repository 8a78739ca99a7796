#pragma once

#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "platform/texture/texture.h"
#include "view/base.h"

namespace view {

class Assets;
class Registry;

/// Finds any picture by its name, whichever pack brought it. A name that nobody has is logged once and
/// answered with a magenta square, so the screen is built all the same.
///
/// Several packs may bring a name: the last one answers. Several may bring frames of one movie: the first one
/// does. When a pack goes, the names it shared answer from the others.
class AssetsAggregator : public Object {
 public:
  static inline One<AssetsAggregator> ME;

  Ref<Texture> texture(std::string_view name);
  /// The frames of a movie, by their name without its number.
  std::vector<Ref<Texture>> textures(std::string_view prefix);

  // For packs and their registries.
  void push(Assets& assets) { list_.push_back(&assets); }
  void remove(Assets& assets) { std::erase(list_, &assets); }
  void enter(Registry& registry, const std::string& name, const std::string& atlas);
  void leave(Registry& registry, const std::string& name);

  /// Logs the packs that are loaded, with their users.
  void dumpAssets() const;
  /// Writes every name with its pack to the debug output.
  void dump() const;

 private:
  /// A pack that has something under a text.
  struct Holder {
    Registry* registry;
    std::string atlas;
    int count = 1;  ///< of its names with that prefix
  };
  using Index = std::unordered_map<std::string, std::vector<Holder>>;

  static void drop(Index& index, const std::string& key, const Registry& registry);
  /// The answer for a name that nobody has.
  Ref<Texture> missing(std::string_view name, const char* what);

  std::vector<Assets*> list_;  ///< every pack, in the order in which they were made
  Index hash_;                 ///< by name
  Index prefixHash_;           ///< by name without the number at its end
  Index suffixlessHash_;       ///< by name without "_sk", to warn of twins
  std::set<std::string, std::less<>> missingTextures_;
  Ref<Bitmap> magenta_;
};

}  // namespace view
