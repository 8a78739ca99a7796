/*
 * Turns draw lists and single shading passes into OpenGL calls. What belongs to the OpenGL context
 * is held in one `State`, which `contextCreated` builds and `contextLost` drops, while the live
 * textures are created again or told to forget. Drawing selects the target, uploads the corners,
 * and then draws ranges of a shared index buffer, changing settings between them. OpenGL keeps its
 * settings from call to call, so `draw` puts the colour mask and the stencil test back at its end
 * for whatever comes next.
 */
#include "platform/gpu/gpu.h"

#include <algorithm>
#include <cstddef>
#include <cstring>

#include <GLES3/gl3.h>

#include "platform/core/error.h"
#include "platform/gpu/draw_list.h"
#include "platform/gpu/gpu_texture.h"
#include "platform/gpu/live_textures.h"
#include "platform/gpu/program.h"
#include "platform/gpu/shaders.h"

namespace platform {

namespace {

const char* text(GLenum name) { return reinterpret_cast<const char*>(glGetString(name)); }

struct FlatProgram : Program {
  explicit FlatProgram(const char* fragments) : Program(shaders::corners, fragments) {
    frame = place("frame");
    stride = place("stride");
    reach = place("reach");
    amount = place("amount");
    color = place("color");
    // These are the texture units that `shade` binds to: 0 for the picture and 1 for the shape.
    glUniform1i(place("picture"), 0);
    glUniform1i(place("shape"), 1);
  }

  GLint frame, stride, reach, amount, color;
};

// Directs the following OpenGL calls to the target and makes its whole size the viewport.
// Framebuffer 0 is the window. A texture is told of the change here, so callers need not do it.
void view(const Target& target) {
  if (target.texture) target.texture->noteChange();
  glBindFramebuffer(GL_FRAMEBUFFER, target.texture ? target.texture->framebuffer() : 0);
  glViewport(0, 0, target.width, target.height);
}

/// Whether the picture must be turned upside down for this target. The game counts rows from the top, but
/// OpenGL counts those of the window from the bottom.
bool upsideDown(const Target& target) { return !target.texture; }

void use(const FlatProgram& program, const Target& target) {
  glUseProgram(program.handle);
  float turn = upsideDown(target) ? -1.0f : 1.0f;
  // Two factors and two offsets take pixels to OpenGL's range from -1 to 1. With a width of 800, x
  // 0 becomes -1 and x 800 becomes 1. For the window the signs of y are swapped, so row 0 becomes
  // 1, the upper edge.
  glUniform4f(program.frame, 2.0f / static_cast<float>(target.width),
              turn * 2.0f / static_cast<float>(target.height), -1, -turn);
}

void scissor(const PixelRect& clip, const Target& target) {
  // In a window 600 high, a clip at y 10 with height 50 begins 540 rows above the bottom.
  int y = upsideDown(target) ? target.height - clip.y - clip.height : clip.y;
  glScissor(clip.x, y, clip.width, clip.height);
}

// The usual mode adds the source colour unscaled, so it expects colours that are already
// multiplied by their opacity. `MASK` adds no colour and only scales what the target has by the
// source's opacity.
void blend(BlendMode mode) {
  switch (mode) {
    case BlendMode::NONE:
      return glBlendFunc(GL_ONE, GL_ZERO);
    case BlendMode::ADD:
      return glBlendFunc(GL_ONE, GL_ONE);
    case BlendMode::MULTIPLY:
      return glBlendFunc(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA);
    case BlendMode::MASK:
      return glBlendFunc(GL_ZERO, GL_SRC_ALPHA);
    default:
      return glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  }
}

}  // namespace

struct Gpu::State {
  FlatProgram picture{shaders::picture};
  FlatProgram color{shaders::color};
  FlatProgram mask{shaders::mask};
  FlatProgram blur{shaders::blur};
  FlatProgram tint{shaders::tint};
  FlatProgram underlay{shaders::underlay};
  FlatProgram plain{shaders::plain};
  GLuint cornerBuffer = 0;
  GLuint indexBuffer = 0;
  GLuint arrays = 0;
  // How many quads the index buffer has indices for. It never shrinks.
  std::uint32_t indexedQuads = 0;
  /// OpenGL's settings for reading pixels from a texture. The first index is the smoothing. The second index is
  /// 1 for a texture that is repeated side by side, otherwise 0.
  GLuint samplers[3][2] = {};
  GLint largestTexture = 0;
  bool software = false;

  State() {
    std::string_view driver = text(GL_RENDERER);
    software = driver.starts_with("llvmpipe") || driver.starts_with("softpipe");
    glGenVertexArrays(1, &arrays);
    // The vertex array records the attribute settings and the index buffer bound below, so it must
    // be bound first. `upload` then gets all of them back with a single call.
    glBindVertexArray(arrays);
    glGenBuffers(1, &cornerBuffer);
    glBindBuffer(GL_ARRAY_BUFFER, cornerBuffer);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                          reinterpret_cast<void*>(offsetof(Vertex, x)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                          reinterpret_cast<void*>(offsetof(Vertex, u)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                          reinterpret_cast<void*>(offsetof(Vertex, color)));
    for (GLuint attribute : {0u, 1u, 2u}) glEnableVertexAttribArray(attribute);
    glGenBuffers(1, &indexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    // Fills all 3 * 2 names at once, since the rows of the array lie next to each other.
    glGenSamplers(6, &samplers[0][0]);
    constexpr GLint shrunk[] = {GL_NEAREST, GL_LINEAR, GL_LINEAR_MIPMAP_LINEAR};
    // Smaller copies of a texture are of no use when it is enlarged, so the last entry is plain
    // linear smoothing.
    constexpr GLint enlarged[] = {GL_NEAREST, GL_LINEAR, GL_LINEAR};
    for (int smoothing : {0, 1, 2}) {
      for (int repeats : {0, 1}) {
        GLuint sampler = samplers[smoothing][repeats];
        GLint edge = repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
        glSamplerParameteri(sampler, GL_TEXTURE_MIN_FILTER, shrunk[smoothing]);
        glSamplerParameteri(sampler, GL_TEXTURE_MAG_FILTER, enlarged[smoothing]);
        glSamplerParameteri(sampler, GL_TEXTURE_WRAP_S, edge);
        glSamplerParameteri(sampler, GL_TEXTURE_WRAP_T, edge);
      }
    }
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largestTexture);
    glEnable(GL_BLEND);
    // Lets uploaded pixel rows begin at any byte. By default OpenGL expects each row to begin at a
    // multiple of four.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  }

  // Replaces the content of the corner buffer, so `drawQuads` can only draw corners from the
  // latest upload.
  void upload(const Vertex* corners, std::uint32_t count) {
    // drawing 3D objects selects another vertex format, so select the one for 2D again
    glBindVertexArray(arrays);
    glBindBuffer(GL_ARRAY_BUFFER, cornerBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(count * sizeof(Vertex)), corners, GL_STREAM_DRAW);
    // The indices are the same for all quads, so they are rebuilt only when a list has more quads
    // than ever before.
    if (indexedQuads >= count / 4) return;
    indexedQuads = std::max(count / 4, indexedQuads * 2);
    std::vector<std::uint32_t> indices;
    indices.reserve(indexedQuads * 6);
    for (std::uint32_t corner = 0; corner < indexedQuads * 4; corner += 4) {
      // Two triangles share the edge between corners 1 and 2. The second quad gets 4, 5, 6, 5, 7,
      // 6.
      for (std::uint32_t next : {0, 1, 2, 1, 3, 2}) indices.push_back(corner + next);
    }
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(std::uint32_t)),
                 indices.data(), GL_STATIC_DRAW);
  }

  // Both numbers must be multiples of four. Corner 8 begins quad 2, whose indices start at number
  // 12, which is byte 48.
  void drawQuads(std::uint32_t firstCorner, std::uint32_t corners) {
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(corners / 4 * 6), GL_UNSIGNED_INT,
                   reinterpret_cast<void*>(firstCorner / 4 * 6 * sizeof(std::uint32_t)));
  }

  void bind(const GpuTexture& texture, Smoothing smoothing, GLuint unit = 0) {
    glActiveTexture(GL_TEXTURE0 + unit);
    // Only this smoothing reads the smaller copies, so they are not asked for otherwise.
    if (smoothing == Smoothing::TRILINEAR) texture.needLevels();
    glBindTexture(GL_TEXTURE_2D, texture.handle());
    // The comparison gives 1 for a repeated pattern, which selects the sampler that repeats.
    glBindSampler(unit,
                  samplers[static_cast<std::size_t>(smoothing)][texture.use() == GpuTexture::Use::PATTERN]);
  }

  /// The stencil counts the masks at each pixel. A pixel is drawn if it is inside all of them.
  void stencil(Stencil stencil, std::uint8_t masks) {
    // Opening with 0 masks raises the count from 0 to 1 inside the shape. Quads with 1 mask are
    // then drawn only there, and closing with 1 lowers the count to 0 again. Comparing before
    // counting makes an inner mask count only where the outer ones apply.
    if (stencil == Stencil::SEEN && masks == 0) return glDisable(GL_STENCIL_TEST);
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(GL_EQUAL, masks, 0xFF);
    GLenum inside = stencil == Stencil::OPENS ? GL_INCR : stencil == Stencil::CLOSES ? GL_DECR : GL_KEEP;
    glStencilOp(GL_KEEP, GL_KEEP, inside);
  }
};

Gpu::Gpu() = default;
Gpu::~Gpu() { contextLost(); }

// Every live texture is created before the first `restore` runs, so a callback that draws one
// texture into another finds both created.
void Gpu::contextCreated() {
  state_ = std::make_unique<State>();
  ++contexts_;
  for (auto* texture : liveTextures()) texture->create();
  auto all = liveTextures();  // a copy of the list, because `restore` may add textures to it
  for (auto* texture : all) {
    // An earlier callback may have destroyed this texture, so its pointer is looked up among the
    // live ones before it is used.
    if (std::ranges::find(liveTextures(), texture) == liveTextures().end() || texture->waits()) continue;
    // The copy stays valid if the callback replaces `restore` or destroys the texture while it
    // runs.
    auto restore = texture->restore;
    guarded([&] { restore(); });
  }
}

void Gpu::contextLost() {
  state_ = nullptr;
  for (auto* texture : liveTextures()) texture->forget();
}

std::string Gpu::driver() const { return ready() ? text(GL_RENDERER) : "Disposed"; }
bool Gpu::isSoftware() const { return ready() && state_->software; }
std::string Gpu::version() const { return ready() ? text(GL_VERSION) : ""; }
// Without a context the answer is 2048, the size that every OpenGL ES 3 device supports.
int Gpu::largestTexture() const { return ready() ? state_->largestTexture : 2048; }

void Gpu::beginFrame() {
  if (!ready()) return;
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  // With all channels masked, the clear leaves the colours in the window as they are.
  glColorMask(false, false, false, false);
  glClear(GL_COLOR_BUFFER_BIT);
  glColorMask(true, true, true, true);
}

void Gpu::clear(const Target& target, std::uint32_t color) {
  if (!ready()) return;
  view(target);
  // Clearing obeys the scissor, and an earlier `draw` leaves it on with its last clip.
  glDisable(GL_SCISSOR_TEST);
  // The lowest byte is red and the highest is opacity, so 0xFF0000FF is opaque red.
  auto channel = [&](int shift) { return static_cast<float>(color >> shift & 0xFF) / 255; };
  glClearColor(channel(0), channel(8), channel(16), channel(24));
  glClear(GL_COLOR_BUFFER_BIT);
}

// Draws the batches in order and remembers what is set, so that equal neighbours skip the costly
// changes. The corners are uploaded once for the whole list, and each batch draws its own range of
// them.
void Gpu::draw(const DrawList& list, const Target& target) {
  if (!ready() || list.size() == 0) return;
  view(target);
  glEnable(GL_SCISSOR_TEST);
  state_->upload(list.corners(), list.size());
  DrawMode last;
  // The loop below sets the stencil only for a draw call whose mask settings differ from those in `last`. It
  // must be set for the first draw call. So `last` begins with 255 masks, which no draw call has.
  last.masks = 0xFF;
  last.stencil = Stencil::SEEN;
  const GpuTexture* bound = nullptr;
  Smoothing smoothing{};  // the smoothing that was set for the bound texture
  const FlatProgram* program = nullptr;
  bool masked = false;
  for (const auto& batch : list.batches()) {
    const DrawMode& mode = batch.mode;
    // A texture without a handle has nothing to show. Skipping it before `last` is updated keeps
    // `last` equal to what OpenGL has set.
    if (mode.texture && !mode.texture->handle()) continue;
    if (mode.clip != last.clip) scissor(mode.clip, target);
    if (mode.texture && (mode.texture != bound || mode.smoothing != smoothing)) {
      state_->bind(*mode.texture, mode.smoothing);
      bound = mode.texture;
      smoothing = mode.smoothing;
    }
    blend(mode.blendMode);
    bool seen = mode.stencil == Stencil::SEEN;
    if (!seen && !std::exchange(masked, true)) {  // the first mask
      if (target.texture) target.texture->needStencil();
      // The counts must be 0 in the whole target, not only within the current clip, or later masks
      // elsewhere would start from old values. This happens once for each call, because clearing
      // again would break masks that are still open.
      glDisable(GL_SCISSOR_TEST);
      glClear(GL_STENCIL_BUFFER_BIT);
      glEnable(GL_SCISSOR_TEST);
    }
    if (mode.stencil != last.stencil || mode.masks != last.masks) {
      state_->stencil(mode.stencil, mode.masks);
      // The quads of a mask change only the stencil and stay invisible.
      glColorMask(seen, seen, seen, seen);
    }
    const FlatProgram& needed = !seen ? state_->mask : mode.texture ? state_->picture : state_->color;
    // The frame is stored in the program and depends on the target, so it is set whenever the
    // program changes, and for the first batch.
    if (std::exchange(program, &needed) != &needed) use(needed, target);
    last = mode;
    state_->drawQuads(batch.first, batch.count);
  }
  // If the list ended with a mask, colours would still be blocked, and a later clear would do
  // nothing.
  glColorMask(true, true, true, true);
  glDisable(GL_STENCIL_TEST);
}

// Fills a whole texture with one quad, using the program for the kind of pass.
void Gpu::shade(const Pass& pass, const GpuTexture& into) {
  if (!ready() || !pass.picture) return;
  // The order must match the values of `Pass::Kind`, which serve as the index.
  const FlatProgram* programs[] = {&state_->blur, &state_->tint, &state_->underlay, &state_->plain};
  const FlatProgram& program = *programs[static_cast<std::size_t>(pass.kind)];
  Target target{&into, into.width(), into.height()};
  auto width = static_cast<float>(into.width()), height = static_cast<float>(into.height());
  view(target);
  glDisable(GL_SCISSOR_TEST);
  use(program, target);
  state_->bind(*pass.picture, Smoothing::BILINEAR);
  if (pass.shape) state_->bind(*pass.shape, Smoothing::BILINEAR, 1);
  // Binding the shape leaves unit 1 active. Going back to 0 keeps later texture calls from
  // replacing the shape's binding.
  glActiveTexture(GL_TEXTURE0);
  bool blurs = pass.kind == Pass::Kind::BLUR;
  auto x = static_cast<float>(pass.x), y = static_cast<float>(pass.y);
  // A blur steps one pixel at a time along its direction, and the distance goes to `reach`. In a
  // texture 200 wide, an x of 6 gives a stride of 1/200 and a reach of 6. Other passes get the
  // full offset, 6/200.
  glUniform2f(program.stride, (blurs ? static_cast<float>(x > 0) : x) / width,
              (blurs ? static_cast<float>(y > 0) : y) / height);
  glUniform1f(program.reach, std::max(x, y));
  glUniform1f(program.amount, static_cast<float>(pass.amount));
  auto channel = [&](int shift) { return static_cast<float>(pass.color >> shift & 0xFF) / 255; };
  glUniform4f(program.color, channel(0), channel(8), channel(16), channel(24));
  // `KEEP` scales what the texture already holds. Other kinds replace it, so its old content does
  // not matter.
  blend(pass.kind == Pass::Kind::KEEP ? BlendMode::MASK : BlendMode::NONE);
  Vertex corners[] = {{0, 0, 0, 0}, {width, 0, 1, 0}, {0, height, 0, 1}, {width, height, 1, 1}};
  state_->upload(corners, 4);
  state_->drawQuads(0, 4);
}

// Returns four bytes for each pixel, the top row first. Without a context they are all zero.
std::vector<std::uint8_t> Gpu::read(const Target& target, const PixelRect& area) const {
  auto row = static_cast<std::size_t>(area.width) * 4;
  std::vector<std::uint8_t> pixels(row * static_cast<std::size_t>(area.height));
  if (!ready()) return pixels;
  view(target);
  bool turned = upsideDown(target);
  glReadPixels(area.x, turned ? target.height - area.y - area.height : area.y, area.width, area.height,
               GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  // Swaps rows from both ends until they meet. With three rows, the first and last change places,
  // and the middle one stays because only one row is left between the ends.
  for (auto top = pixels.begin(), bottom = pixels.end();
       turned && bottom - top > static_cast<std::ptrdiff_t>(row); top += static_cast<std::ptrdiff_t>(row)) {
    bottom -= static_cast<std::ptrdiff_t>(row);
    std::swap_ranges(top, top + static_cast<std::ptrdiff_t>(row), bottom);
  }
  return pixels;
}

}  // namespace platform
