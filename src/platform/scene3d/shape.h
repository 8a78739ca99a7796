#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "platform/core/object.h"
#include "platform/data/bytes.h"
#include "platform/gpu/solids.h"

namespace platform {

class Bitmap;
class Texture;

/// What the files of a scene refer to, by the names of the files.
class SceneFiles {
 public:
  std::map<std::string, Bytes, std::less<>> data;
  std::map<std::string, Ref<Bitmap>, std::less<>> bitmaps;

  std::string_view text(std::string_view name) const;  ///< throws when it is missing
  Ref<Texture> picture(std::string_view name) const;   ///< likewise; the same one each time

 private:
  mutable std::map<std::string, Ref<Texture>, std::less<>> pictures_;
};

/// A solid: its triangles, its picture, and how its surface looks.
struct Shape {
  std::shared_ptr<GpuMesh> mesh;
  Ref<Texture> picture;
  SolidLook look;

  /// Reads a Wavefront OBJ file with one material, which lies in its MTL file. Ka is the colour of the side in
  /// the shade, in parts of the picture's; Ks and Ns are the glint; `line r g b width` draws a line around it.
  /// Anything damaged throws.
  static Shape read(std::string_view name, const SceneFiles& files);
  /// A light of one unit, which always looks at the eye.
  static Shape glow(Ref<Texture> picture);
};

}  // namespace platform
