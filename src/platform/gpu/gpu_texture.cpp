/*
 * Keeps pictures in OpenGL textures, with alpha premultiplied on the way in, and records each
 * texture in a shared list for as long as it exists. Storage comes either at construction or, for
 * a sheet made with a callback, at the first call of `handle()`, which runs `fill()`. A change of
 * content goes through `noteChange()`, and `levels_` tells whether the smaller copies match the
 * full picture. The OpenGL calls change the current texture and framebuffer bindings, so callers
 * must bind their own afterwards.
 */
#include "platform/gpu/gpu_texture.h"

#include <algorithm>
#include <vector>

#include <GLES3/gl3.h>

#include "platform/core/error.h"
#include "platform/gpu/gpu.h"
#include "platform/gpu/live_textures.h"
#include "platform/texture/alpha.h"
#include "platform/texture/picture_file.h"

namespace platform {

// The list doesn't own its textures. Constructors add the pointer and the destructor takes it out,
// so no entry outlives its texture.
std::vector<GpuTexture*>& liveTextures() {
  // never destroyed, because static objects may hold textures until the end
  static auto* all = new std::vector<GpuTexture*>;
  return *all;
}

namespace {

/// Whether there is a graphics card. Throws when it cannot take a picture of this size.
bool takes(int width, int height) {
  auto* gpu = Gpu::ME.peek();
  // Without a context the largest size is unknown, so nothing is checked and nothing is thrown.
  if (!gpu || !gpu->ready()) return false;
  if (std::max(width, height) <= gpu->largestTexture()) return true;
  throw Error("a picture of " + std::to_string(width) + " by " + std::to_string(height) +
                  " is too large for the graphics card",
              3766);
}

}  // namespace

GpuTexture::GpuTexture(int width, int height, Use use) : width_(width), height_(height), use_(use) {
  if (takes(width, height)) create();
  // This comes last because a constructor that throws gets no destructor call, which would leave a
  // dangling pointer in the list.
  liveTextures().push_back(this);
}

GpuTexture::GpuTexture(int width, int height, Callback<> fill)
    : width_(width), height_(height), use_(Use::SHEET), fill_(std::move(fill)) {
  // Called only for its exception. The storage is made later.
  takes(width, height);
  liveTextures().push_back(this);
}

GpuTexture::~GpuTexture() {
  std::erase(liveTextures(), this);
  destroy();
}

unsigned GpuTexture::handle() const {
  if (waits()) const_cast<GpuTexture*>(this)->fill();
  return handle_;
}

void GpuTexture::fill() {
  if (!Gpu::ME->ready()) return;
  // `fill_` must be empty before the callback runs. Otherwise `create()` would return at once, and
  // a call of `handle()` from inside the callback would start `fill()` again.
  auto pixels = std::exchange(fill_, {});
  guarded([&] { pixels(); });
  if (!handle_) create();  // the picture is damaged, so draw an empty one
}

// Expects that there is no handle yet, since an old one would be overwritten without being
// deleted. A sheet that still waits for its callback gets no storage here.
void GpuTexture::create() {
  if (waits()) return;
  noteChange();
  opacity_.reset(width_, height_);
  glGenTextures(1, &handle_);
  glBindTexture(GL_TEXTURE_2D, handle_);
  levels_ = false;
  // This storage is immutable: its size and number of levels are fixed now, so `setLevel` may only
  // replace pixels in it.
  if (use_ == Use::SHEET)
    return glTexStorage2D(GL_TEXTURE_2D, 1 + smallerCopies(), GL_RGBA8, width_, height_);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width_, height_, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  // Only level 0 exists so far. Without this limit, a filter that uses smaller copies would find
  // the texture incomplete. `needLevels` raises it.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 0);
  if (use_ != Use::TARGET) return;
  glGenFramebuffers(1, &framebuffer_);
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, handle_, 0);
  // The scissor test also limits `glClear`, and new storage has undefined content, so the whole
  // target must be cleared.
  glDisable(GL_SCISSOR_TEST);
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT);
}

void GpuTexture::needStencil() const {
  if (stencil_) return;
  glGenRenderbuffers(1, &stencil_);
  glBindRenderbuffer(GL_RENDERBUFFER, stencil_);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width_, height_);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil_);
}

void GpuTexture::destroy() {
  if (!handle_) return;
  glDeleteTextures(1, &handle_);
  if (framebuffer_) glDeleteFramebuffers(1, &framebuffer_);
  if (stencil_) glDeleteRenderbuffers(1, &stencil_);
  forget();
}

void GpuTexture::forget() { handle_ = framebuffer_ = stencil_ = 0; }

// The old content is lost. A texture without storage only takes the new size.
void GpuTexture::resize(int width, int height) {
  if (width == width_ && height == height_) return;
  bool there = handle_ != 0;
  destroy();
  width_ = width;
  height_ = height;
  if (there) create();
}

void GpuTexture::upload(std::span<const std::uint8_t> pixels, const PixelRect& area, int pixelsWidth) {
  auto size = [](int count) { return static_cast<std::size_t>(count); };
  auto [x, y, width, height] = area;
  // The buffer must reach down to the area's last row, counted from its own top. With y 20, height
  // 40 and `pixelsWidth` 100, that is 60 * 100 * 4 = 24000 bytes.
  if (x < 0 || y < 0 || width < 0 || height < 0 || x + width > std::min(width_, pixelsWidth) ||
      y + height > height_ || pixels.size() < size(y + height) * size(pixelsWidth) * 4) {
    throw Error("the pixels do not fit the picture on the card", 2015);
  }
  // For a waiting sheet, `handle()` first uploads its own picture, and this area then goes on top.
  if (!handle()) return;
  noteChange();
  if (use_ != Use::TARGET && Gpu::ME->isSoftware()) opacity_.look(pixels, area, pixelsWidth);
  glBindTexture(GL_TEXTURE_2D, handle_);
  // A width of 256 gives 65536 / 256 / 4 = 64 rows. A width of 20000 would give 0, so at least one
  // row is taken, and a width of 0 must not divide.
  const int rowsAtOnce =
      // the rows are converted in groups of about 64 KB, which stay in the processor's cache
      std::max(1, (64 << 10) / std::max(width, 1) / 4);
  std::vector<std::uint8_t> ready(size(width) * rowsAtOnce * 4);
  for (int done = 0; done < height; done += rowsAtOnce) {
    int rows = std::min(rowsAtOnce, height - done);
    for (int row = 0; row < rows; ++row) {
      const std::uint8_t* from = pixels.data() + (size(y + done + row) * size(pixelsWidth) + size(x)) * 4;
      premultiply(from, ready.data() + size(row) * size(width) * 4, size(width));
    }
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y + done, width, rows, GL_RGBA, GL_UNSIGNED_BYTE, ready.data());
  }
  // Only level 0 was replaced, so existing smaller copies are out of date. The flag must be false
  // first, or `needLevels` would return at once.
  if (std::exchange(levels_, false)) needLevels();
}

void GpuTexture::upload(const PictureFile& picture) {
  const auto& levels = picture.levels();
  resize(levels[0]->width(), levels[0]->height());
  if (!takes(width_, height_)) return;
  if (!handle_) create();
  noteChange();
  // Must follow `create()`, which resets the map.
  opacity_ = picture.opacity();
  for (GLint level = 0; const auto& copy : levels) setLevel(level++, *copy);
  levels_ = true;
}

/// How many smaller copies the texture can have. More than two are of no use: nothing is drawn that small. A sheet
/// has only one, because in the next one its pictures would run into their neighbours.
int GpuTexture::smallerCopies() const {
  // A picture of 3 by 100 gets min(2, 3 / 2) = 1 copy, and one that is a single pixel wide gets
  // none.
  return std::min(use_ == Use::SHEET ? 1 : 2, std::min(width_, height_) / 2);
}

/// Uploads the whole texture, or one of its smaller copies. The colours must be premultiplied.
void GpuTexture::setLevel(int level, const Bitmap& picture) const {
  glBindTexture(GL_TEXTURE_2D, handle_);
  const auto* pixels = picture.pixels().data();
  if (use_ == Use::SHEET) {
    glTexSubImage2D(GL_TEXTURE_2D, level, 0, 0, picture.width(), picture.height(), GL_RGBA, GL_UNSIGNED_BYTE,
                    pixels);
  } else {
    glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA8, picture.width(), picture.height(), 0, GL_RGBA,
                 GL_UNSIGNED_BYTE, pixels);
  }
}

void GpuTexture::needLevels() const {
  if (levels_ || !handle_) return;
  levels_ = true;
  glBindTexture(GL_TEXTURE_2D, handle_);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, smallerCopies());
  if (!Gpu::ME->isSoftware()) return glGenerateMipmap(GL_TEXTURE_2D);
  // Software would first compile a program for this, which takes longer than a frame.
  auto level = std::make_shared<Bitmap>(width_, height_);
  // Pixels can only be read through a framebuffer, and only targets have their own. What is read
  // is already premultiplied, as `setLevel` needs it.
  GLuint reader = 0;
  glGenFramebuffers(1, &reader);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, reader);
  glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, handle_, 0);
  glReadPixels(0, 0, width_, height_, GL_RGBA, GL_UNSIGNED_BYTE, level->pixels().data());
  glDeleteFramebuffers(1, &reader);
  // Each copy is made from the one before, not from the full picture.
  for (int number = 1; number <= smallerCopies(); ++number) {
    level = halfOf(*level);
    setLevel(number, *level);
  }
}

}  // namespace platform
