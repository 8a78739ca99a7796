#include "platform/gpu/mesh_renderer.h"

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
constexpr int PART = MeshRenderer::PART;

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
PixelRect reach(const MeshBatch& batch, const MeshInstance& instance, const Camera& camera) {
  const auto& [across, up, away] = instance.rows;
  float size = std::hypot(across[0], across[1], across[2]);
  double radius = size * (batch.mesh->radius() + batch.material.lineWidth);
  double front = camera.distance + away[3] - radius, back = front + 2 * radius;
  if (front <= 0) return {0, 0, camera.columns, camera.rows};
  /// Returns the first pixel, and the number of pixels. What is nearer lies farther from the picture's middle.
  auto seen = [&](double middle, double visible, int pixels) {
    double scale = camera.distance / visible * pixels, low = middle - radius, high = middle + radius;
    double from = pixels / 2.0 + scale * low / (low < 0 ? front : back);
    double to = pixels / 2.0 + scale * high / (high < 0 ? back : front);
    int first = static_cast<int>(std::clamp(std::floor(from), -1.0, pixels + 1.0));
    return std::pair{first, static_cast<int>(std::clamp(std::ceil(to), -1.0, pixels + 1.0)) - first};
  };
  auto [x, width] = seen(across[3], camera.width, camera.columns);
  auto [y, height] = seen(-up[3], camera.height, camera.rows);
  return {x, y, width, height};
}

}  // namespace

GpuMesh::GpuMesh(std::vector<MeshVertex> corners) : corners_(std::move(corners)) {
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
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners_.size() * sizeof(MeshVertex)),
               corners_.data(), GL_STATIC_DRAW);
  return buffer_;
}

/// Programs, buffers and textures on the graphics card. After the graphics context was lost, new ones are
/// needed.
struct MeshRenderer::State {
  struct MeshProgram : Program {
    explicit MeshProgram(const char* fragments) : Program(shaders::meshCorners, fragments) {
      eye = place("eye");
      shade = place("shade");
      glint = place("glint");
      line = place("line");
    }

    GLint eye, shade, glint, line;
  };

  unsigned context = Gpu::ME->contexts();
  MeshProgram surface{shaders::meshSurface};
  MeshProgram line{shaders::meshLine};
  MeshProgram light{shaders::meshLight};
  GLuint arrays = 0;
  GLuint instances = 0;
  GLuint sampler = 0;
  GLuint framebuffer = 0;
  // The colours and the depth of a part, with several samples for each pixel. With OpenGL ES 3.0, the colours are in
  // a buffer and not in a texture, and the driver must take their mean.
  GLuint samples = 0;
  GLuint buffers[2] = {};
  std::optional<Program> mean;

  State() {
    glGenVertexArrays(1, &arrays);
    glGenBuffers(1, &instances);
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
    for (const MeshProgram* program : {&surface, &line, &light}) glDeleteProgram(program->handle);
    glDeleteVertexArrays(1, &arrays);
    glDeleteBuffers(1, &instances);
    glDeleteSamplers(1, &sampler);
    glDeleteFramebuffers(1, &framebuffer);
    glDeleteRenderbuffers(2, buffers);
    glDeleteTextures(1, &samples);
    if (mean) glDeleteProgram(mean->handle);
  }

  void draw(std::span<const MeshBatch> meshes, const Camera& camera, int x, int y, const GpuTexture& into) {
    into.noteChange();
    for (const MeshBatch& batch : meshes) {
      // now, because making them may need another framebuffer
      if (batch.picture->handle()) batch.picture->needLevels();
    }
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glViewport(-x, -y, camera.columns, camera.rows);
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
    for (const MeshBatch& batch : meshes) draw(batch, camera);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    copyTo(into, std::min(PART, camera.columns - x), std::min(PART, camera.rows - y));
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

  void draw(const MeshBatch& batch, const Camera& camera) {
    if (batch.instances.empty() || !batch.picture->handle()) return;
    glBindBuffer(GL_ARRAY_BUFFER, batch.mesh->buffer());
    attribute(0, 3, sizeof(MeshVertex), offsetof(MeshVertex, x), 0);
    attribute(1, 3, sizeof(MeshVertex), offsetof(MeshVertex, facingX), 0);
    attribute(2, 2, sizeof(MeshVertex), offsetof(MeshVertex, u), 0);
    glBindBuffer(GL_ARRAY_BUFFER, instances);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(batch.instances.size() * sizeof(MeshInstance)),
                 batch.instances.data(), GL_STREAM_DRAW);
    for (GLuint row : {0u, 1u, 2u}) {
      attribute(3 + row, 4, sizeof(MeshInstance), row * sizeof batch.instances[0].rows[0], 1);
    }
    attribute(6, 1, sizeof(MeshInstance), offsetof(MeshInstance, strength), 1);
    glBindTexture(GL_TEXTURE_2D, batch.picture->handle());

    glDepthMask(!batch.material.light);
    if (batch.material.light) return draw(light, batch, camera);
    draw(surface, batch, camera);
    if (batch.material.lineWidth <= 0) return;
    // For the outline, draw a slightly larger copy of the solid, but only the surfaces that face away from
    // the viewer. They lie behind the solid, so only the copy's edge is visible.
    glCullFace(GL_FRONT);
    draw(line, batch, camera);
    glCullFace(GL_BACK);
  }

  void draw(const MeshProgram& program, const MeshBatch& batch, const Camera& camera) {
    const Material& material = batch.material;
    auto factor = [&](double size) { return static_cast<float>(2 * camera.distance / size); };
    glUseProgram(program.handle);
    glUniform4f(program.eye, factor(camera.width), factor(camera.height), static_cast<float>(camera.distance),
                &program == &line ? material.lineWidth : 0);
    glUniform3fv(program.shade, 1, material.shade.data());
    glUniform4f(program.glint, material.glint[0], material.glint[1], material.glint[2], material.sharpness);
    glUniform3fv(program.line, 1, material.line.data());
    glDrawArraysInstanced(GL_TRIANGLES, 0, static_cast<GLsizei>(batch.mesh->corners().size()),
                          static_cast<GLsizei>(batch.instances.size()));
  }
};

MeshRenderer::MeshRenderer() = default;
MeshRenderer::~MeshRenderer() = default;

std::vector<MeshBatch> MeshRenderer::within(std::span<const MeshBatch> meshes, const Camera& camera, int x,
                                            int y) {
  std::vector<MeshBatch> found;
  for (const MeshBatch& batch : meshes) {
    MeshBatch near{batch.mesh, batch.picture, batch.material};
    for (const MeshInstance& instance : batch.instances) {
      if (!reach(batch, instance, camera).intersected({x, y, PART, PART}).empty())
        near.instances.push_back(instance);
    }
    if (!near.instances.empty()) found.push_back(std::move(near));
  }
  return found;
}

void MeshRenderer::draw(std::span<const MeshBatch> meshes, const Camera& camera, int x, int y,
                        const GpuTexture& into) {
  if (!Gpu::ME->ready()) return;
  if (!state_ || !isHere(state_->context)) state_ = std::make_unique<State>();
  state_->draw(meshes, camera, x, y, into);
}

}  // namespace platform
