#include "platform/gpu/solids.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <optional>
#include <utility>

#include <GLES3/gl31.h>

#include "platform/gpu/gpu.h"
#include "platform/gpu/gpu_texture.h"
#include "platform/gpu/program.h"
#include "platform/gpu/shaders.h"

namespace platform {

namespace {

constexpr GLint SMOOTH_EDGES = 4;  // samples for each pixel; every graphics card has as many
constexpr int PART = SolidPicture::PART;

bool isHere(unsigned context) {
  auto* gpu = Gpu::ME.peek();
  return gpu && gpu->ready() && gpu->contexts() == context;
}

/// Tells the graphics card where it finds an input of the shader in the buffer. When `divisor` is 0, each
/// corner has its own value. When it is 1, all corners of an object share one value.
void attribute(GLuint index, GLint numbers, std::size_t size, std::size_t at, GLuint divisor) {
  glEnableVertexAttribArray(index);
  glVertexAttribPointer(index, numbers, GL_FLOAT, GL_FALSE, static_cast<GLsizei>(size),
                        reinterpret_cast<void*>(at));
  glVertexAttribDivisor(index, divisor);
}

/// The pixels of the whole picture that an object can touch. It may be turned in any way, so take the sphere
/// around it.
PixelRect reach(const Solids& solids, const SolidPlace& place, const Eye& eye) {
  const auto& [across, up, away] = place.rows;
  float size = std::hypot(across[0], across[1], across[2]);
  double radius = size * (solids.mesh->radius() + solids.look.lineWidth);
  double front = eye.distance + away[3] - radius, back = front + 2 * radius;
  if (front <= 0) return {0, 0, eye.columns, eye.rows};
  /// Returns the first pixel, and the number of pixels. What is nearer lies farther from the picture's middle.
  auto seen = [&](double middle, double visible, int pixels) {
    double scale = eye.distance / visible * pixels, low = middle - radius, high = middle + radius;
    double from = pixels / 2.0 + scale * low / (low < 0 ? front : back);
    double to = pixels / 2.0 + scale * high / (high < 0 ? back : front);
    int first = static_cast<int>(std::clamp(std::floor(from), -1.0, pixels + 1.0));
    return std::pair{first, static_cast<int>(std::clamp(std::ceil(to), -1.0, pixels + 1.0)) - first};
  };
  auto [x, width] = seen(across[3], eye.width, eye.columns);
  auto [y, height] = seen(-up[3], eye.height, eye.rows);
  return {x, y, width, height};
}

}  // namespace

GpuMesh::GpuMesh(std::vector<SolidCorner> corners) : corners_(std::move(corners)) {
  for (const auto& corner : corners_) radius_ = std::max(radius_, std::hypot(corner.x, corner.y, corner.z));
}

GpuMesh::~GpuMesh() {
  if (buffer_ && isHere(context_)) glDeleteBuffers(1, &buffer_);
}

unsigned GpuMesh::buffer() const {
  if (buffer_ && isHere(context_)) return buffer_;
  context_ = Gpu::ME->contexts();
  glGenBuffers(1, &buffer_);
  glBindBuffer(GL_ARRAY_BUFFER, buffer_);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners_.size() * sizeof(SolidCorner)),
               corners_.data(), GL_STATIC_DRAW);
  return buffer_;
}

/// Programs, buffers and textures on the graphics card. After the graphics context was lost, new ones are
/// needed.
struct SolidPicture::State {
  struct SolidProgram : Program {
    explicit SolidProgram(const char* fragments) : Program(shaders::solidCorners, fragments) {
      eye = place("eye");
      shade = place("shade");
      glint = place("glint");
      line = place("line");
    }

    GLint eye, shade, glint, line;
  };

  unsigned context = Gpu::ME->contexts();
  SolidProgram surface{shaders::solidSurface};
  SolidProgram line{shaders::solidLine};
  SolidProgram light{shaders::solidLight};
  GLuint arrays = 0;
  GLuint places = 0;
  GLuint sampler = 0;
  GLuint framebuffer = 0;
  // The colours and the depth of a part, with several samples for each pixel. With OpenGL ES 3.0, the colours are in
  // a buffer and not in a texture, and the driver must take their mean.
  GLuint samples = 0;
  GLuint buffers[2] = {};
  std::optional<Program> mean;

  State() {
    glGenVertexArrays(1, &arrays);
    glGenBuffers(1, &places);
    glGenSamplers(1, &sampler);
    glSamplerParameteri(sampler, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    glSamplerParameteri(sampler, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glSamplerParameteri(sampler, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    GLint major = 0, minor = 0;
    glGetIntegerv(GL_MAJOR_VERSION, &major);
    glGetIntegerv(GL_MINOR_VERSION, &minor);
    glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glGenRenderbuffers(2, buffers);
    auto add = [&](GLuint buffer, GLenum format, GLenum purpose) {
      glBindRenderbuffer(GL_RENDERBUFFER, buffer);
      glRenderbufferStorageMultisample(GL_RENDERBUFFER, SMOOTH_EDGES, format, PART, PART);
      glFramebufferRenderbuffer(GL_FRAMEBUFFER, purpose, GL_RENDERBUFFER, buffer);
    };
    add(buffers[0], GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);
    if (major == 3 && minor == 0) {
      add(buffers[1], GL_RGBA8, GL_COLOR_ATTACHMENT0);
    } else {
      mean.emplace(shaders::everywhere, shaders::meanOfSamples);
      glGenTextures(1, &samples);
      glBindTexture(GL_TEXTURE_2D_MULTISAMPLE, samples);
      glTexStorage2DMultisample(GL_TEXTURE_2D_MULTISAMPLE, SMOOTH_EDGES, GL_RGBA8, PART, PART, true);
      glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D_MULTISAMPLE, samples, 0);
    }
  }

  ~State() {
    if (!isHere(context)) return;  // nothing to free, because all was lost with the graphics context
    for (const SolidProgram* program : {&surface, &line, &light}) glDeleteProgram(program->handle);
    glDeleteVertexArrays(1, &arrays);
    glDeleteBuffers(1, &places);
    glDeleteSamplers(1, &sampler);
    glDeleteFramebuffers(1, &framebuffer);
    glDeleteRenderbuffers(2, buffers);
    glDeleteTextures(1, &samples);
    if (mean) glDeleteProgram(mean->handle);
  }

  void draw(std::span<const Solids> solids, const Eye& eye, int x, int y, const GpuTexture& into) {
    into.noteChange();
    for (const Solids& some : solids) {
      // now, because making them may need another framebuffer
      if (some.picture->handle()) some.picture->needLevels();
    }
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glViewport(-x, -y, eye.columns, eye.rows);
    glDisable(GL_SCISSOR_TEST);
    glDepthMask(true);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glFrontFace(GL_CW);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glActiveTexture(GL_TEXTURE0);
    glBindSampler(0, sampler);
    glBindVertexArray(arrays);
    for (const Solids& some : solids) draw(some, eye);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    copyTo(into, std::min(PART, eye.columns - x), std::min(PART, eye.rows - y));
  }

 private:
  /// Copies what can be seen of the finished part into a texture, where each pixel gets the mean of its
  /// samples.
  void copyTo(const GpuTexture& into, int width, int height) {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, into.framebuffer());
    if (mean) {
      // Software keeps this program from one start to the next. That of `glBlitFramebuffer` it translates each time.
      glUseProgram(mean->handle);
      glViewport(0, 0, width, height);
      glBlendFunc(GL_ONE, GL_ZERO);
      glBindTexture(GL_TEXTURE_2D_MULTISAMPLE, samples);
      glDrawArrays(GL_TRIANGLES, 0, 3);
    } else {
      glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }
    constexpr GLenum done[] = {GL_COLOR_ATTACHMENT0, GL_DEPTH_ATTACHMENT};
    glInvalidateFramebuffer(GL_READ_FRAMEBUFFER, 2, done);
  }

  void draw(const Solids& solids, const Eye& eye) {
    if (solids.places.empty() || !solids.picture->handle()) return;
    glBindBuffer(GL_ARRAY_BUFFER, solids.mesh->buffer());
    attribute(0, 3, sizeof(SolidCorner), offsetof(SolidCorner, x), 0);
    attribute(1, 3, sizeof(SolidCorner), offsetof(SolidCorner, facingX), 0);
    attribute(2, 2, sizeof(SolidCorner), offsetof(SolidCorner, u), 0);
    glBindBuffer(GL_ARRAY_BUFFER, places);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(solids.places.size() * sizeof(SolidPlace)),
                 solids.places.data(), GL_STREAM_DRAW);
    for (GLuint row : {0u, 1u, 2u}) {
      attribute(3 + row, 4, sizeof(SolidPlace), row * sizeof solids.places[0].rows[0], 1);
    }
    attribute(6, 1, sizeof(SolidPlace), offsetof(SolidPlace, strength), 1);
    glBindTexture(GL_TEXTURE_2D, solids.picture->handle());

    glDepthMask(!solids.look.light);
    if (solids.look.light) return draw(light, solids, eye);
    draw(surface, solids, eye);
    if (solids.look.lineWidth <= 0) return;
    // For the outline, draw a slightly larger copy of the solid, but only the surfaces that face away from
    // the viewer. They lie behind the solid, so only the copy's edge is visible.
    glCullFace(GL_FRONT);
    draw(line, solids, eye);
    glCullFace(GL_BACK);
  }

  void draw(const SolidProgram& program, const Solids& solids, const Eye& eye) {
    const SolidLook& look = solids.look;
    auto factor = [&](double size) { return static_cast<float>(2 * eye.distance / size); };
    glUseProgram(program.handle);
    glUniform4f(program.eye, factor(eye.width), factor(eye.height), static_cast<float>(eye.distance),
                &program == &line ? look.lineWidth : 0);
    glUniform3fv(program.shade, 1, look.shade.data());
    glUniform4f(program.glint, look.glint[0], look.glint[1], look.glint[2], look.sharpness);
    glUniform3fv(program.line, 1, look.line.data());
    glDrawArraysInstanced(GL_TRIANGLES, 0, static_cast<GLsizei>(solids.mesh->corners().size()),
                          static_cast<GLsizei>(solids.places.size()));
  }
};

SolidPicture::SolidPicture() = default;
SolidPicture::~SolidPicture() = default;

std::vector<Solids> SolidPicture::within(std::span<const Solids> solids, const Eye& eye, int x, int y) {
  std::vector<Solids> found;
  for (const Solids& some : solids) {
    Solids near{some.mesh, some.picture, some.look};
    for (const SolidPlace& place : some.places) {
      if (!reach(some, place, eye).intersected({x, y, PART, PART}).empty()) near.places.push_back(place);
    }
    if (!near.places.empty()) found.push_back(std::move(near));
  }
  return found;
}

void SolidPicture::draw(std::span<const Solids> solids, const Eye& eye, int x, int y,
                        const GpuTexture& into) {
  if (!Gpu::ME->ready()) return;
  if (!state_ || !isHere(state_->context)) state_ = std::make_unique<State>();
  state_->draw(solids, eye, x, y, into);
}

}  // namespace platform
