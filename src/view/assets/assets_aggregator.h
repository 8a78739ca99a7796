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

/// Finds a picture by its name in all packs. An unknown name is logged once and gives a magenta square, so
/// that the screen can still be built.
///
/// When several packs have a picture of the same name, the pack that was loaded last is used.
class AssetsAggregator : public Object {
 public:
  static inline Singleton<AssetsAggregator> ME;

  Ref<Texture> texture(std::string_view name);
  /// The frames of a movie. `prefix` is their name without the number.
  std::vector<Ref<Texture>> textures(std::string_view prefix);

  // Each pack reports its pictures through the next functions. Nobody else calls them.
  void push(Assets& assets) { list_.push_back(&assets); }
  void remove(Assets& assets) { std::erase(list_, &assets); }
  void enter(Registry& registry, const std::string& name, const std::string& atlas);
  void leave(Registry& registry, const std::string& name);

  /// Logs the loaded packs, and for each how many screens use it.
  void dumpAssets() const;
  /// Writes the names of all pictures, each with its pack, to the debug output.
  void dump() const;

 private:
  /// A pack that contains the picture or the movie with a certain name.
  struct Holder {
    Registry* registry;
    std::string atlas;
    /// how many frames the animation has; 1 for a single picture
    int count = 1;
  };
  using Index = std::unordered_map<std::string, std::vector<Holder>>;

  static void drop(Index& index, const std::string& key, const Registry& registry);
  /// The magenta square for an unknown name.
  Ref<Texture> missing(std::string_view name, const char* what);

  std::vector<Assets*> list_;  ///< all packs, in the order in which they were made
  Index hash_;                 ///< by name
  /// packs by the names of their animations; the frames "run1" and "run2" belong to the animation "run"
  Index prefixHash_;
  /// finds pictures that exist twice, with and without "_sk" in their names; the log warns about them
  Index suffixlessHash_;
  std::set<std::string, std::less<>> missingTextures_;
  Ref<Bitmap> magenta_;
};

}  // namespace view
