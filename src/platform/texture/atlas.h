#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/texture/texture.h"

namespace platform {

/// The name of a picture in an atlas, and its place there in pixels.
struct AtlasRegion {
  std::string name;
  Rectangle region;
  /// The picture's area before its transparent edges were trimmed, relative to the remaining part. Empty when
  /// nothing was trimmed.
  Rectangle frame;
  double density = 1;  ///< how many times smaller the picture is drawn: with 2, at half its size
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
