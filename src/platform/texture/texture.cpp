/*
 * Makes textures from bitmaps, picture files or regions of other textures, and lets scenes be
 * drawn into them. A region shares the `gpu_` of its parent and passes uploads and restore
 * callbacks up to the outermost texture, so these affect the whole picture. Sizes are in units,
 * which are pixels divided by `scale_`, while `gpu_` counts pixels. A texture from a file may get
 * its pixels only when `gpu_` calls for them.
 */
#include "platform/texture/texture.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "platform/core/error.h"
#include "platform/gpu/gpu.h"
#include "platform/gpu/gpu_texture.h"
#include "platform/scene/display_object.h"
#include "platform/texture/picture_file.h"

namespace platform {

namespace {

/// Makes an object whose constructor is protected, so that only the factory functions here can make one.
template <class T>
Ref<T> made() {
  // A derived type may use the protected constructor, and its own implicit one is public, as
  // `make_shared` needs.
  struct Open : T {};
  return std::make_shared<Open>();
}

const Bitmap& checked(const Bitmap& bitmap) {
  if (bitmap.disposed()) throw Error("the pixels of a picture are freed already", 2015);
  return bitmap;
}

}  // namespace

Ref<Texture> Texture::fromBitmap(std::string name, Ref<Bitmap> bitmap, const Options& options) {
  if (!bitmap) throw Error("there is no picture for the texture " + name, 2015);
  auto texture = made<Texture>();
  texture->name_ = std::move(name);
  texture->scale_ = options.scale;
  texture->gpu_ =
      std::make_shared<GpuTexture>(bitmap->width(), bitmap->height(),
                                   options.repeat ? GpuTexture::Use::PATTERN : GpuTexture::Use::PICTURE);
  // Needs `scale_` and `gpu_` to be set. It also sets `region_`: 200 pixels at scale 2 are 100
  // units.
  texture->upload(*bitmap);
  // The callback keeps the bitmap in memory for as long as it is set.
  if (options.restore) texture->restoreFrom(std::move(bitmap));
  return texture;
}

Ref<Texture> Texture::fromBytes(std::string name, std::vector<std::uint8_t> bytes, double scale) {
  return fromFile(std::move(name), std::make_shared<PictureFile>(std::move(bytes)), scale);
}

Ref<Texture> Texture::fromFile(std::string name, Ref<PictureFile> file, double scale) {
  // A file without a readable size is unpacked at once, so that its error is thrown here and not
  // later while filling.
  bool now = !late || file->size().width == 0;
  if (now) file->unpack();
  auto [width, height] = file->size();
  auto texture = made<Texture>();
  texture->name_ = std::move(name);
  texture->scale_ = scale;
  texture->region_ = {0, 0, width / scale, height / scale};
  // Holds the texture by a plain pointer, because a `Ref` stored in its own `gpu_` would keep it
  // alive forever. `unpack` does nothing more if the pixels are ready.
  auto fill = [picture = texture.get(), file = std::move(file)] {
    file->unpack();
    picture->gpu_->upload(*file);
  };
  texture->gpu_ = std::make_shared<GpuTexture>(width, height, Callback<>{texture.get(), std::move(fill)});
  if (now) texture->gpu_->fill();
  return texture;
}

Ref<Texture> Texture::fromRegion(std::string name, Ref<Texture> parent, const Rectangle& region,
                                 const Rectangle& frame, bool rotated, double density) {
  if (!parent) throw Error("there is no picture around the region " + name);
  auto texture = made<Texture>();
  texture->name_ = std::move(name);
  texture->scale_ = parent->scale_ * density;
  texture->gpu_ = parent->gpu_;
  // Moved last, after `scale_` and `gpu_` have been read from the parent.
  texture->parent_ = std::move(parent);
  texture->region_ = region;
  texture->frame_ = frame;
  texture->rotated_ = rotated;
  return texture;
}

Ref<Texture> Texture::shared(const std::string& name, const std::function<Ref<Texture>()>& make) {
  // Weak pointers let a texture go when nobody uses it any more; the next request makes it again.
  // If `make` throws, the entry stays empty and a later call tries anew.
  static std::map<std::string, std::weak_ptr<Texture>> shown;
  auto& known = shown[name];
  auto texture = known.lock();
  if (!texture) known = texture = make();
  return texture;
}

double Texture::width() const { return frame_.empty() ? picture().width : frame_.width; }
double Texture::height() const { return frame_.empty() ? picture().height : frame_.height; }

Rectangle Texture::picture() const {
  // Converts the parent's units to those of this texture. With a density of 2, a region 100 wide
  // in the parent is 50 wide here.
  double unit = parent_ ? parent_->scale_ / scale_ : 1;
  // The frame's origin is relative to the picture, so a frame at x = -5 puts the picture 5 units
  // from the frame's left edge.
  Rectangle r{-frame_.x, -frame_.y, region_.width * unit, region_.height * unit};
  if (rotated_) std::swap(r.width, r.height);
  return r;
}

// Maps a position within this texture, from 0 to 1, to one in the outermost texture, level by
// level. For a region at x = 50 with width 100 in a parent 200 wide, 0 becomes 0.25 and 1 becomes
// 0.75.
Point Texture::coords(Point part) const {
  // A rotated region lies on its side in the parent: its top left corner (0, 0) is found at (1,
  // 0).
  if (rotated_) part = {1 - part.y, part.x};
  if (!parent_) return part;
  Rectangle whole = parent_->picture();
  return parent_->coords({(region_.x + part.x * region_.width) / whole.width,
                          (region_.y + part.y * region_.height) / whole.height});
}

void Texture::onRestore(Callback<Texture&> callback) {
  if (parent_) return parent_->onRestore(std::move(callback));
  // There is one restore callback per `gpu_`, so this replaces the one from `restoreFrom`. Called
  // on a region, it passes the outermost texture to the callback, not the region.
  gpu_->restore = {this, [this, callback] { callback(*this); }};
}

void Texture::restoreFrom(Ref<Bitmap> bitmap) {
  gpu_->restore = {this, [this, bitmap] { upload(*bitmap); }};
}

void Texture::upload(const Bitmap& bitmap) {
  if (parent_) return parent_->upload(bitmap);
  // Checked before anything changes, so a freed bitmap leaves the texture as it was.
  checked(bitmap);
  gpu_->resize(bitmap.width(), bitmap.height());
  region_ = {0, 0, bitmap.width() / scale_, bitmap.height() / scale_};
  gpu_->upload(bitmap.pixels(), {0, 0, bitmap.width(), bitmap.height()}, bitmap.width());
}

void Texture::upload(const std::vector<std::uint8_t>& pictureFile) {
  if (parent_) return parent_->upload(pictureFile);
  PictureFile file(pictureFile);
  // Throws for a damaged file before `region_` or `gpu_` is touched.
  file.unpack();
  region_ = {0, 0, file.size().width / scale_, file.size().height / scale_};
  gpu_->upload(file);
}

void Texture::upload(const Bitmap& bitmap, int x, int y, int width, int height) {
  // The coordinates are passed on as they are, so for a region they count from the corner of the
  // whole picture, in pixels.
  if (parent_) return parent_->upload(bitmap, x, y, width, height);
  gpu_->upload(checked(bitmap).pixels(), {x, y, width, height}, bitmap.width());
}

// Only sets the mark. Regions may still share `gpu_`, which is released with its last owner.
void Texture::dispose() { disposed_ = true; }

Ref<RenderTexture> RenderTexture::create(std::string name, double width, double height) {
  auto texture = made<RenderTexture>();
  texture->name_ = std::move(name);
  texture->region_ = {0, 0, width, height};
  // Part of a pixel needs a whole one: a width of 100.5 takes 101 pixels, while `region_` keeps
  // 100.5.
  texture->gpu_ = std::make_shared<GpuTexture>(static_cast<int>(std::ceil(width)),
                                               static_cast<int>(std::ceil(height)), GpuTexture::Use::TARGET);
  return texture;
}

void RenderTexture::clear(std::uint32_t color, double alpha) {
  Gpu::ME->clear({gpu_.get(), gpu_->width(), gpu_->height()}, tint(color, alpha));
}

void RenderTexture::draw(DisplayObject& object) {
  draw(object, std::as_const(object).transformationMatrix());
}

void RenderTexture::draw(DisplayObject& object, const Matrix& matrix) {
  Target target{gpu_.get(), gpu_->width(), gpu_->height()};
  if (object.blendMode() != BlendMode::MASK) return Painter::paintOnce(object, target, matrix);
  // A mask must affect the whole target, also where the object paints nothing. So it is painted
  // into a texture of the same size first, and `keep` applies that in one pass.
  GpuTexture shape(target.width, target.height, GpuTexture::Use::TARGET);
  Painter::paintOnce(object, {&shape, target.width, target.height}, matrix);
  keep(shape);
}

void RenderTexture::keep(const GpuTexture& mask) {
  Gpu::ME->shade({.kind = Gpu::Pass::Kind::KEEP, .picture = &mask}, *gpu_);
}

/// The texture has premultiplied colours and the bitmap has not, so convert them.
Ref<Bitmap> RenderTexture::toBitmap() const {
  int width = gpu_->width(), height = gpu_->height();
  auto pixels = Gpu::ME->read({gpu_.get(), width, height}, {0, 0, width, height});
  for (std::size_t i = 0; i < pixels.size(); i += 4) {
    int alpha = pixels[i + 3];
    // With alpha 0 there is nothing to divide by, and the bytes stay as they are.
    for (std::size_t color = i; alpha > 0 && color < i + 3; ++color) {
      // Colour 64 with alpha 128 gives 127. A colour above its alpha would exceed a byte, as 130
      // gives 258, so it is limited to 255.
      pixels[color] = static_cast<std::uint8_t>(std::min(pixels[color] * 255 / alpha, 255));
    }
  }
  auto bitmap = std::make_shared<Bitmap>(width, height, true, 0);
  std::ranges::copy(pixels, bitmap->pixels().begin());
  return bitmap;
}

}  // namespace platform
