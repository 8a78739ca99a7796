#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/texture/texture.h"

namespace platform {

/// A picture in an atlas, in pixels of the atlas.
struct AtlasRegion {
  std::string name;
  Rectangle region;
  /// Empty unless the picture's transparent edges were trimmed. Then width and height are the picture's size
  /// before trimming. The remaining part was at -x, -y in that picture.
  Rectangle frame;
  double density = 1;  ///< the picture's resolution, relative to the atlas
};

/// Reads the XML text of an atlas description. Throws when it is damaged.
std::vector<AtlasRegion> readAtlas(std::string_view description);

class TextureAtlas;

/// Keeps the textures of atlases under their names, so that screens can find pictures by name.
class TextureRegistry {
 public:
  virtual ~TextureRegistry() = default;
  virtual void registerTexture(const std::string& name, Ref<Texture> texture, TextureAtlas& atlas) = 0;
  virtual void unregister(const std::string& name) = 0;
  virtual void reset() = 0;
};

/// A texture that contains many pictures, by name.
class TextureAtlas : public Object {
 public:
  /// `description` is the XML text from the content build. Throws when it is damaged.
  TextureAtlas(std::string name, TextureRegistry* registry, Ref<Texture> texture,
               std::string_view description);

  const std::string& name() const { return name_; }
  const Ref<Texture>& texture() const { return texture_; }
  Ref<Texture> getTexture(const std::string& name) const;
  /// The names of the pictures that begin with `prefix`. They are sorted, so the frames of an animation are
  /// in order.
  std::vector<std::string> getNames(std::string_view prefix = "") const;
  void dispose();

 private:
  std::string name_;
  Ref<Texture> texture_;
  std::map<std::string, Ref<Texture>, std::less<>> regions_;
};

}  // namespace platform
