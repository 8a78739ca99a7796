#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/texture/texture.h"

namespace platform {

/// One picture on the page of an atlas, in pixels of the page.
struct AtlasRegion {
  std::string name;
  Rectangle region;
  Rectangle frame;  ///< the full size of a trimmed picture, at the trimmed part's negative offset; else empty
  double density = 1;  ///< its pixels for one unit, in parts of the page's
};

/// Reads the XML text of an atlas description. A damaged one throws.
std::vector<AtlasRegion> readAtlas(std::string_view description);

class TextureAtlas;

/// Whom an atlas tells of its regions.
class TextureRegistry {
 public:
  virtual ~TextureRegistry() = default;
  virtual void registerTexture(const std::string& name, Ref<Texture> texture, TextureAtlas& atlas) = 0;
  virtual void unregister(const std::string& name) = 0;
  virtual void reset() = 0;
};

/// Many pictures in one texture, by name.
class TextureAtlas : public Object {
 public:
  /// The description is the XML text that the content build writes; a damaged one throws.
  TextureAtlas(std::string name, TextureRegistry* registry, Ref<Texture> texture,
               std::string_view description);

  const std::string& name() const { return name_; }
  const Ref<Texture>& texture() const { return texture_; }
  Ref<Texture> getTexture(const std::string& name) const;
  /// Sorted by name, so frames come in their order.
  std::vector<std::string> getNames(std::string_view prefix = "") const;
  std::vector<Ref<Texture>> getTextures(std::string_view prefix = "") const;
  void dispose();

 private:
  std::string name_;
  Ref<Texture> texture_;
  std::map<std::string, Ref<Texture>, std::less<>> regions_;
};

}  // namespace platform
