#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "platform/core/object.h"
#include "platform/data/bytes.h"
#include "platform/gpu/mesh_renderer.h"

namespace platform {

class Bitmap;
class Texture;

/// The loaded files for a group of 3D objects, by name: shapes, materials and pictures.
class SceneFiles {
 public:
  std::map<std::string, Bytes, std::less<>> data;
  std::map<std::string, Ref<Bitmap>, std::less<>> bitmaps;

  std::string_view text(std::string_view name) const;  ///< the content of a file; throws when it is missing
  /// a picture file as a texture, the same one each time; throws when it is missing
  Ref<Texture> picture(std::string_view name) const;

 private:
  mutable std::map<std::string, Ref<Texture>, std::less<>> pictures_;
};

/// A 3D object: its triangles, its texture, and how it reflects light.
struct Shape {
  std::shared_ptr<GpuMesh> mesh;
  Ref<Texture> picture;
  Material material;

  /// Reads a Wavefront OBJ file with one material from its MTL file. Ka is the brightness of the dark side,
  /// Ks and Ns are colour and sharpness of the glint, and `line r g b width` adds an outline. Throws when a
  /// file is damaged.
  static Shape read(std::string_view name, const SceneFiles& files);
  /// A flat, glowing picture that faces the viewer. It is one unit wide and high.
  static Shape glow(Ref<Texture> picture);
};

}  // namespace platform
