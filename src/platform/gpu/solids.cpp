#include "platform/gpu/solids.h"

#include <algorithm>
#include <cstddef>
#include <utility>

#include <GLES3/gl3.h>

#include "platform/gpu/gpu.h"
#include "platform/gpu/gpu_texture.h"
#include "platform/gpu/program.h"
#include "platform/gpu/shaders.h"

namespace platform {

namespace {

constexpr GLint SMOOTH_EDGES = 4;  // samples for each pixel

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

}  // namespace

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
  // The texture into which the 3D objects are drawn, and its buffers. They need much memory, so they are
  // freed when there are no 3D objects on the screen.
  std::shared_ptr<GpuTexture> picture;
  GLuint framebuffer = 0;
  GLuint buffers[2] = {};  ///< buffers for colour and depth, with several samples for each pixel

  State() {
    glGenVertexArrays(1, &arrays);
    glGenBuffers(1, &places);
    glGenSamplers(1, &sampler);
    glSamplerParameteri(sampler, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    glSamplerParameteri(sampler, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glSamplerParameteri(sampler, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  }

  ~State() {
    if (!isHere(context)) return;  // nothing to free, because all was lost with the graphics context
    rest();
    for (const SolidProgram* program : {&surface, &line, &light}) glDeleteProgram(program->handle);
    glDeleteVertexArrays(1, &arrays);
    glDeleteBuffers(1, &places);
    glDeleteSamplers(1, &sampler);
  }

  void rest() {
    if (!std::exchange(picture, nullptr)) return;
    glDeleteFramebuffers(1, &framebuffer);
    glDeleteRenderbuffers(2, buffers);
  }

  void resize(int width, int height) {
    if (picture && picture->width() == width && picture->height() == height) return;
    rest();
    picture = std::make_shared<GpuTexture>(width, height, GpuTexture::Use::TARGET);
    GLint most = 0;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glGenRenderbuffers(2, buffers);
    auto add = [&](GLuint buffer, GLenum format, GLenum purpose) {
      glBindRenderbuffer(GL_RENDERBUFFER, buffer);
      glRenderbufferStorageMultisample(GL_RENDERBUFFER, std::min(most, SMOOTH_EDGES), format, width, height);
      glFramebufferRenderbuffer(GL_FRAMEBUFFER, purpose, GL_RENDERBUFFER, buffer);
    };
    add(buffers[0], GL_RGBA8, GL_COLOR_ATTACHMENT0);
    add(buffers[1], GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);
  }

  void draw(std::span<const Solids> solids, const Eye& eye) {
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glViewport(0, 0, picture->width(), picture->height());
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

    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, picture->framebuffer());
    glBlitFramebuffer(0, 0, picture->width(), picture->height(), 0, 0, picture->width(), picture->height(),
                      GL_COLOR_BUFFER_BIT, GL_NEAREST);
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
    solids.picture->needLevels();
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

const GpuTexture* SolidPicture::draw(std::span<const Solids> solids, const Eye& eye, int width, int height) {
  if (!Gpu::ME->ready() || width <= 0 || height <= 0) return nullptr;
  if (!state_ || !isHere(state_->context)) state_ = std::make_unique<State>();
  state_->resize(width, height);
  state_->draw(solids, eye);
  return state_->picture.get();
}

void SolidPicture::rest() {
  if (state_ && isHere(state_->context)) state_->rest();
}

}  // namespace platform
