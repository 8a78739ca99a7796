#include "platform/gpu/gpu_texture.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <vector>

#include <GLES3/gl3.h>

#include "platform/core/error.h"
#include "platform/gpu/gpu.h"
#include "platform/gpu/live_textures.h"
#include "platform/texture/alpha.h"

namespace platform {

std::vector<GpuTexture*>& liveTextures() {
  // never destroyed, because static objects may hold textures until the end
  static auto* all = new std::vector<GpuTexture*>;
  return *all;
}

GpuTexture::GpuTexture(int width, int height, Use use) : width_(width), height_(height), use_(use) {
  if (auto* gpu = Gpu::ME.peek(); gpu && gpu->ready()) {
    if (std::max(width, height) > gpu->largestTexture()) {
      throw Error("a picture of " + std::to_string(width) + " by " + std::to_string(height) +
                      " is too large for the graphics card",
                  3766);
    }
    create();
  }
  liveTextures().push_back(this);
}

GpuTexture::GpuTexture(int width, int height, Callback<> fill)
    : width_(width), height_(height), use_(Use::PICTURE), fill_(std::move(fill)) {
  liveTextures().push_back(this);
}

GpuTexture::~GpuTexture() {
  std::erase(liveTextures(), this);
  destroy();
}

unsigned GpuTexture::handle() const {
  // upload the pixels now if that was put off until the first use
  if (waits() && Gpu::ME->ready()) const_cast<GpuTexture*>(this)->fill();
  return handle_;
}

void GpuTexture::fill() {
  auto pixels = std::exchange(fill_, {});
  create();
  guarded([&] { pixels(); });
}

void GpuTexture::create() {
  if (waits()) return;
  noteChange();
  coverage_.reset(width_, height_);
  glGenTextures(1, &handle_);
  glBindTexture(GL_TEXTURE_2D, handle_);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width_, height_, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 0);
  levels_ = false;
  if (use_ != Use::TARGET) return;
  glGenRenderbuffers(1, &stencil_);
  glBindRenderbuffer(GL_RENDERBUFFER, stencil_);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width_, height_);
  glGenFramebuffers(1, &framebuffer_);
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, handle_, 0);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil_);
  glDisable(GL_SCISSOR_TEST);
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void GpuTexture::destroy() {
  if (!handle_) return;
  glDeleteTextures(1, &handle_);
  if (framebuffer_) glDeleteFramebuffers(1, &framebuffer_);
  if (stencil_) glDeleteRenderbuffers(1, &stencil_);
  forget();
}

void GpuTexture::forget() { handle_ = framebuffer_ = stencil_ = 0; }

void GpuTexture::resize(int width, int height) {
  if (width == width_ && height == height_) return;
  bool there = handle_ != 0;
  destroy();
  width_ = width;
  height_ = height;
  if (there) create();
}

namespace {

/// Premultiplies the colours with alpha, as the graphics card needs them.
template <std::size_t count>
void prepare(const std::uint8_t* from, std::uint8_t* to) {
  std::array<std::uint32_t, count> pixels;
  std::memcpy(pixels.data(), from, sizeof pixels);
  for (auto& pixel : pixels) pixel = premultiplied(pixel);
  std::memcpy(to, pixels.data(), sizeof pixels);
}

void prepare(const std::uint8_t* from, std::uint8_t* to, std::size_t pixels) {
  // convert a fixed number of pixels at once, so that the compiler can use vector instructions
  constexpr std::size_t block = 16;
  for (; pixels >= block; pixels -= block, from += block * 4, to += block * 4) prepare<block>(from, to);
  for (; pixels > 0; --pixels, from += 4, to += 4) prepare<1>(from, to);
}

}  // namespace

void GpuTexture::upload(std::span<const std::uint8_t> pixels, const PixelRect& area, int pixelsWidth) {
  auto size = [](int count) { return static_cast<std::size_t>(count); };
  auto [x, y, width, height] = area;
  if (x < 0 || y < 0 || width < 0 || height < 0 || x + width > std::min(width_, pixelsWidth) ||
      y + height > height_ || pixels.size() < size(y + height) * size(pixelsWidth) * 4) {
    throw Error("the pixels do not fit the picture on the card", 2015);
  }
  if (!handle()) return;
  noteChange();
  if (use_ != Use::TARGET && Gpu::ME->isSoftware()) coverage_.look(pixels, area, pixelsWidth);
  glBindTexture(GL_TEXTURE_2D, handle_);
  const int rowsAtOnce =
      // the rows are converted in groups of about 64 KB, which stay in the processor's cache
      std::max(1, (64 << 10) / std::max(width, 1) / 4);
  std::vector<std::uint8_t> ready(size(width) * rowsAtOnce * 4);
  for (int done = 0; done < height; done += rowsAtOnce) {
    int rows = std::min(rowsAtOnce, height - done);
    for (int row = 0; row < rows; ++row) {
      const std::uint8_t* from = pixels.data() + (size(y + done + row) * size(pixelsWidth) + size(x)) * 4;
      prepare(from, ready.data() + size(row) * size(width) * 4, size(width));
    }
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y + done, width, rows, GL_RGBA, GL_UNSIGNED_BYTE, ready.data());
  }
  if (std::exchange(levels_, false)) needLevels();
}

void GpuTexture::needLevels() const {
  if (levels_ || !handle_) return;
  levels_ = true;
  glBindTexture(GL_TEXTURE_2D, handle_);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 2);
  glGenerateMipmap(GL_TEXTURE_2D);
}

}  // namespace platform
