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
/// When several packs have the same name, the last one is used. When several have frames of the same movie,
/// the first one is used. When a pack is freed, the others take over its names.
class AssetsAggregator : public Object {
 public:
  static inline One<AssetsAggregator> ME;

  Ref<Texture> texture(std::string_view name);
  /// The frames of a movie. `prefix` is their name without the number.
  std::vector<Ref<Texture>> textures(std::string_view prefix);

  // The next functions are only for packs and their registries.
  void push(Assets& assets) { list_.push_back(&assets); }
  void remove(Assets& assets) { std::erase(list_, &assets); }
  void enter(Registry& registry, const std::string& name, const std::string& atlas);
  void leave(Registry& registry, const std::string& name);

  /// Logs the loaded packs, and for each how many screens use it.
  void dumpAssets() const;
  /// Writes the names of all pictures, each with its pack, to the debug output.
  void dump() const;

 private:
  /// A pack that has pictures under a name or a prefix.
  struct Holder {
    Registry* registry;
    std::string atlas;
    /// for a prefix: how many pictures of the pack have it, which are the frames of one movie; otherwise 1
    int count = 1;
  };
  using Index = std::unordered_map<std::string, std::vector<Holder>>;

  static void drop(Index& index, const std::string& key, const Registry& registry);
  /// The magenta square for an unknown name.
  Ref<Texture> missing(std::string_view name, const char* what);

  std::vector<Assets*> list_;  ///< all packs, in the order in which they were made
  Index hash_;                 ///< by name
  /// packs by the names of their movies; a movie has the name of its frames, without their number
  Index prefixHash_;
  /// packs by the names of their pictures without "_sk"; this shows when one picture is called "btn_play" and
  /// another "btn_play_sk", which is logged
  Index suffixlessHash_;
  std::set<std::string, std::less<>> missingTextures_;
  Ref<Bitmap> magenta_;
};

}  // namespace view
