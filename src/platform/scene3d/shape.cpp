/*
 * Makes shapes for the 3D scene, either from OBJ and MTL text or as a flat glowing square.
 * `Shape::read` goes through the OBJ file once and collects numbered lists, from which faces pick
 * their corners. Then it reads the material and hands the finished triangles to a `GpuMesh`.
 * Damaged input ends in an `Error`, so no half-read shape is returned.
 */
#include "platform/scene3d/shape.h"

#include <array>

#include "platform/scene3d/words.h"
#include "platform/texture/bitmap.h"
#include "platform/texture/texture.h"

namespace platform {

namespace {

constexpr std::size_t LONGEST_TEXT = 1 << 20;
constexpr std::size_t MOST_CORNERS = 60'000;

template <class Map>
const auto& find(const Map& files, std::string_view name) {
  auto found = files.find(name);
  if (found == files.end()) throw Error("the 3D scene lacks the file \"" + std::string(name) + "\"");
  return found->second;
}

void readMaterial(Shape& shape, std::string_view text, std::string_view wanted, const SceneFiles& files) {
  bool within = false;
  eachLine(text, [&](Words line) {
    std::string_view what = line.next();
    // Each `newmtl` line switches reading on or off, so lines of other materials in the same file
    // have no effect.
    if (what == "newmtl") within = line.next() == wanted;
    if (!within) return;
    if (what == "map_Kd") shape.picture = files.picture(line.next());
    if (what == "Ka") line.read(shape.material.shade);
    if (what == "Ks") line.read(shape.material.glint);
    if (what == "Ns") shape.material.sharpness = line.number();
    if (what == "line") {
      line.read(shape.material.line);
      shape.material.lineWidth = line.number();
    }
  });
  if (!shape.picture) throw Error("the material \"" + std::string(wanted) + "\" has no picture");
}

/// Lists of positions, directions and texture coordinates in an OBJ file, and the corners made from them.
struct Faces {
  std::vector<std::array<float, 3>> places, ways;
  std::vector<std::array<float, 2>> coords;
  std::vector<MeshVertex> corners;

  template <class Entry>
  static void add(std::vector<Entry>& list, Words& line) {
    if (list.size() == MOST_CORNERS) throw Error("a shape with too many corners");
    line.read(list.emplace_back());
  }

  /// Reads a corner such as "3/7/2": the third position, the seventh texture coordinates and the second
  /// normal in the file.
  MeshVertex corner(std::string_view word) const {
    // Each call takes one number from the front of `word`, so the three calls below must keep the
    // order of the file. With "3/7/2", the first call returns `places[2]` and leaves "7/2". A
    // missing number, as in "3//2", throws, and so does 0, because the file counts from 1.
    auto choose = [&](const auto& list) {
      std::size_t number = 0;
      const char* end = word.data() + word.size();
      auto [stop, error] = std::from_chars(word.data(), end, number);
      if (error != std::errc() || number < 1 || number > list.size())
        throw Error("a face without its corners");
      word.remove_prefix(static_cast<std::size_t>(stop - word.data()));
      if (word.starts_with('/')) word.remove_prefix(1);
      return list[number - 1];
    };
    auto [x, y, z] = choose(places);
    auto [u, v] = choose(coords);
    auto [facingX, facingY, facingZ] = choose(ways);
    // Reverse z and v. In the file, z points towards the viewer, and v counts from the bottom of the texture.
    // Here, z points away from the viewer, and v counts from the top.
    return {x, y, -z, facingX, facingY, -facingZ, u, 1 - v};
  }

  // Splits a face into triangles that all share its first corner: a, b, c, d become a, b, c and a,
  // c, d. A face with only two corners adds nothing.
  void addFace(Words& line) {
    MeshVertex first = corner(line.next()), last = corner(line.next());
    for (std::string_view word = line.next(); !word.empty(); word = line.next()) {
      if (corners.size() + 3 > MOST_CORNERS) throw Error("a shape with too many faces");
      MeshVertex next = corner(word);
      corners.insert(corners.end(), {first, last, next});
      last = next;
    }
  }
};

}  // namespace

std::string_view SceneFiles::text(std::string_view name) const {
  std::string_view text = textOf(find(data, name));
  if (text.size() > LONGEST_TEXT) throw Error("the file \"" + std::string(name) + "\" is too long");
  return text;
}

Ref<Texture> SceneFiles::picture(std::string_view name) const {
  const Ref<Bitmap>& bitmap = find(bitmaps, name);
  // The bitmap is looked up first, so a missing file throws before an empty entry is made here.
  // Later calls with the same name get the texture that is stored now.
  Ref<Texture>& texture = pictures_[std::string(name)];
  if (!texture) texture = Texture::fromBitmap(std::string(name), bitmap);
  return texture;
}

Shape Shape::read(std::string_view name, const SceneFiles& files) {
  Shape shape;
  Faces faces;
  std::string_view materials, material;
  // A face can only use positions, normals and texture coordinates from lines above it, since its
  // corners are looked up at once.
  eachLine(files.text(name), [&](Words line) {
    std::string_view what = line.next();
    if (what == "v") return Faces::add(faces.places, line);
    if (what == "vt") return Faces::add(faces.coords, line);
    if (what == "vn") return Faces::add(faces.ways, line);
    if (what == "f") return faces.addFace(line);
    if (what == "mtllib") materials = line.next();
    if (what != "usemtl") return;
    // A second `usemtl` line throws even if it repeats the name, because a shape has just one
    // `Material` for all its triangles.
    if (!material.empty()) throw Error("a shape with more than one material");
    material = line.next();
  });
  if (faces.corners.empty()) throw Error("a shape without faces");
  // This waits for the end of the OBJ file, so `mtllib` and `usemtl` may stand in any order.
  readMaterial(shape, files.text(materials), material, files);
  shape.mesh = std::make_shared<GpuMesh>(std::move(faces.corners));
  return shape;
}

Shape Shape::glow(Ref<Texture> picture) {
  // Takes -1 or 1 for each side. The top left corner (-1, 1) gets the position (-0.5, 0.5) and the
  // texture coordinates (0, 0), as v counts from the top.
  auto corner = [](float x, float y) {
    return MeshVertex{x / 2, y / 2, 0, 0, 0, -1, (1 + x) / 2, (1 - y) / 2};
  };
  std::vector<MeshVertex> corners{corner(-1, -1), corner(1, -1), corner(1, 1),
                                  corner(-1, -1), corner(1, 1),  corner(-1, 1)};
  return {std::make_shared<GpuMesh>(std::move(corners)), std::move(picture), {.light = true}};
}

}  // namespace platform
