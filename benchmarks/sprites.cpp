/*
 * Draws the same sprites through DisplayList and through HandWritten, and prints the median time
 * of each and their ratio. Both read one shared list of Motion, whose positions depend only on the
 * sprite's index and the frame number, so both have the same work in each frame. `measure` builds
 * the two scenes for one number of sprites and times them in turn, frame by frame. Since they
 * share one graphics context, HandWritten sets the state it needs again before each draw.
 */
#include <cmath>
#include <cstdio>

#include <GLES3/gl3.h>

#include "benchmarks/figure.h"
#include "platform/app/app.h"
#include "platform/core/loop.h"
#include "platform/scene/layer.h"
#include "platform/scene/leaves.h"
#include "platform/texture/bitmap.h"
#include "platform/texture/texture.h"

// Measures how long it takes to draw moving, rotated, tinted sprites of 8 by 8 pixels from one atlas. This is
// done in two ways: with display objects, and with a buffer that is filled by hand and drawn with one call.
// The display objects cannot be faster than the buffer, so its time shows how much could still be gained.

using namespace platform;

namespace {

constexpr int KINDS = 16;  // number of different pictures in the atlas
constexpr int SIZE = 8;
// The vertex shader in `makeProgram` contains half of these sizes as 384 and 512, so they must
// change together.
constexpr double WIDTH = 768, HEIGHT = 1024;

/// The position of a sprite in each frame, and its colour.
struct Motion {
  // The product wraps at 32 bits, and the remainder keeps the sum between 0x404040 and 0xFFFFFE,
  // so the colour fits into 24 bits and is never very dark.
  explicit Motion(int i)
      : phase(i * 0.618), color(0x404040 + static_cast<std::uint32_t>(i) * 2654435761u % 0xBFBFBF) {}
  // Wraps at the right edge: sprite 2 has phase 1.236, so it starts at 1207.6 - 768 = 439.6 and
  // moves 1.5 pixels a frame.
  double x(int frame) const { return std::fmod(phase * 977 + frame * 1.5, WIDTH); }
  double y(int frame) const { return std::fmod(phase * 613 + frame * 0.75, HEIGHT); }
  // In radians; it grows from 0 to just below 3 and then jumps back to 0.
  double rotation(int frame) const { return std::fmod(phase + frame * 0.02, 3); }

  double phase;
  std::uint32_t color;
};

// Makes the same opaque pixels on each call, so both scenes get equal pictures. The largest sum,
// 127 * 40503 + 7 * 9973 = 5213692, needs less than 24 bits and so leaves the alpha byte at 255.
Ref<Bitmap> atlas() {
  auto bitmap = std::make_shared<Bitmap>(KINDS * SIZE, SIZE);
  for (int x = 0; x < KINDS * SIZE; ++x) {
    for (int y = 0; y < SIZE; ++y)
      bitmap->setPixel32(x, y, 0xFF000000 | static_cast<unsigned>(x * 40503 + y * 9973));
  }
  return bitmap;
}

// Keeps only a reference to the motions, so the vector must outlive it and keep its size: `draw`
// uses the same index for images and motions.
class DisplayList {
 public:
  DisplayList(const std::vector<Motion>& motions, const Ref<Texture>& texture)
      : motions_(motions),
        layer_(std::make_shared<Layer>([] { return std::make_shared<Container>(); },
                                       Rectangle{0, 0, WIDTH, HEIGHT})) {
    Loop::ME->turn();
    std::vector<Ref<Texture>> pictures;
    for (int left = 0; left < KINDS * SIZE; left += SIZE) {
      pictures.push_back(Texture::fromRegion("", texture, {static_cast<double>(left), 0, SIZE, SIZE}));
    }
    for (std::size_t i = 0; i < motions.size(); ++i) {
      auto image = std::make_shared<Image>(pictures[i % KINDS]);
      // With the pivot in the middle, x and y mean the centre of the sprite, as in the corners
      // that HandWritten computes.
      image->centerPivots();
      image->color(motions[i].color);
      layer_->root()->addChild(image);
      images_.push_back(image);
    }
  }

  void draw(int frame) {
    for (std::size_t i = 0; i < images_.size(); ++i) {
      images_[i]->x(motions_[i].x(frame));
      images_[i]->y(motions_[i].y(frame));
      images_[i]->rotation(motions_[i].rotation(frame));
    }
    layer_->nextFrame();
    Surface::ME->present();
  }

 private:
  const std::vector<Motion>& motions_;
  Ref<Layer> layer_;
  std::vector<Ref<Image>> images_;
};

class HandWritten {
 public:
  // Everything that stays the same is set up here once: program, atlas, vertex layout and indices.
  // `draw` then only has to upload corners.
  explicit HandWritten(const std::vector<Motion>& motions) : motions_(motions), corners_(motions.size() * 4) {
    makeProgram();
    makeAtlas();
    glGenVertexArrays(1, &arrays_);
    glBindVertexArray(arrays_);
    glGenBuffers(2, buffers_);
    glBindBuffer(GL_ARRAY_BUFFER, buffers_[0]);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Corner), nullptr);
    // The offsets follow the layout of Corner: the place takes bytes 0 to 7, the texture
    // coordinates 8 to 15 and the colour 16 to 19. A change to Corner must be repeated here.
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Corner), reinterpret_cast<void*>(8));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Corner), reinterpret_cast<void*>(16));
    for (GLuint attribute : {0u, 1u, 2u}) glEnableVertexAttribArray(attribute);
    std::vector<std::uint32_t> indices;
    for (std::uint32_t first = 0; first < corners_.size(); first += 4) {
      // Two triangles share the diagonal between corners 1 and 2. The second sprite, with `first`
      // 4, gets 4, 5, 6 and 5, 7, 6.
      for (std::uint32_t next : {0, 1, 2, 1, 3, 2}) indices.push_back(first + next);
    }
    // The vertex array remembers this binding, so it must be made while `arrays_` is bound; `draw`
    // relies on it and binds no index buffer.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers_[1]);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 4), indices.data(),
                 GL_STATIC_DRAW);
    glBindVertexArray(0);
  }
  ~HandWritten() {
    glDeleteVertexArrays(1, &arrays_);
    glDeleteBuffers(2, buffers_);
    glDeleteTextures(1, &texture_);
    glDeleteProgram(program_);
  }

  void draw(int frame) {
    Surface::ME->present();
    Corner* corner = corners_.data();
    for (std::size_t i = 0; i < motions_.size(); ++i) {
      const Motion& motion = motions_[i];
      auto x = static_cast<float>(motion.x(frame)), y = static_cast<float>(motion.y(frame));
      // Cosine and sine are already multiplied by half the sprite's size. Without rotation they
      // are 4 and 0, which puts the corners 4 pixels to each side of the centre.
      auto cos = static_cast<float>(std::cos(motion.rotation(frame))) * SIZE / 2;
      auto sin = static_cast<float>(std::sin(motion.rotation(frame))) * SIZE / 2;
      // Sprite 17 shows picture 1, from 0.0625 to 0.125 of the atlas's width.
      float left = static_cast<float>(i % KINDS) / KINDS, right = left + 1.0f / KINDS;
      std::uint32_t color = tint(motion.color);
      *corner++ = {x - cos + sin, y - sin - cos, left, 0, color};
      *corner++ = {x + cos + sin, y + sin - cos, right, 0, color};
      *corner++ = {x - cos - sin, y - sin + cos, left, 1, color};
      *corner++ = {x + cos - sin, y + sin + cos, right, 1, color};
    }
    glUseProgram(program_);
    glBindVertexArray(arrays_);
    glBindTexture(GL_TEXTURE_2D, texture_);
    // A sampler object left on unit 0 would override the filter and wrapping that `makeAtlas` sets
    // on the texture.
    glBindSampler(0, 0);
    glDisable(GL_SCISSOR_TEST);
    glEnable(GL_BLEND);
    // This blending expects colours that are already multiplied by their alpha.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glBindBuffer(GL_ARRAY_BUFFER, buffers_[0]);
    // Gives the buffer new storage for each frame, so the driver need not wait until the graphics
    // processor has finished with the old corners.
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners_.size() * sizeof(Corner)), corners_.data(),
                 GL_STREAM_DRAW);
    // Six indices for each sprite's four corners: 1000 sprites take 6000 indices. The null pointer
    // means the start of the bound index buffer.
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(motions_.size() * 6), GL_UNSIGNED_INT, nullptr);
    glBindVertexArray(0);
  }

 private:
  struct Corner {
    float x, y, u, v;
    std::uint32_t color;
  };

  void makeProgram() {
    // The vertex shader turns pixels into clip coordinates and flips the y axis: (0, 0) becomes
    // (-1, 1), the top left, and (768, 1024) becomes (1, -1).
    const char* sources[] = {R"(#version 300 es
layout(location = 0) in vec2 place; layout(location = 1) in vec2 coords; layout(location = 2) in vec4 color;
out vec2 at; out lowp vec4 tint;
void main() {
  gl_Position = vec4(place.x / 384.0 - 1.0, 1.0 - place.y / 512.0, 0, 1);
  at = coords;
  tint = color;
})",
                             R"(#version 300 es
uniform sampler2D picture;
in highp vec2 at; in lowp vec4 tint;
out lowp vec4 pixel;
void main() { pixel = texture(picture, at) * tint; })"};
    program_ = glCreateProgram();
    for (int i : {0, 1}) {
      GLuint shader = glCreateShader(i == 0 ? GL_VERTEX_SHADER : GL_FRAGMENT_SHADER);
      glShaderSource(shader, 1, &sources[i], nullptr);
      glCompileShader(shader);
      glAttachShader(program_, shader);
      // An attached shader is only marked here; it goes when the program is deleted.
      glDeleteShader(shader);
    }
    glLinkProgram(program_);
  }

  void makeAtlas() {
    glGenTextures(1, &texture_);
    glBindTexture(GL_TEXTURE_2D, texture_);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, KINDS * SIZE, SIZE, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 atlas()->pixels().data());
    // The default filter needs mipmaps. The atlas has only level 0, so without this line the
    // texture would be incomplete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  }

  const std::vector<Motion>& motions_;
  std::vector<Corner> corners_;
  GLuint program_ = 0, texture_ = 0, arrays_ = 0, buffers_[2] = {};
};

// `motions` must be filled before the scenes are made, and declared before them, because both hold
// references to it.
void measure(int count) {
  std::vector<Motion> motions;
  for (int i = 0; i < count; ++i) motions.emplace_back(i);
  DisplayList list(motions, Texture::fromBitmap("atlas", atlas()));
  HandWritten floor(motions);
  auto timed = [](auto& scene, int frame) {
    return milliseconds([&] {
      Surface::ME->clear();
      scene.draw(frame);
      // Waits until the drawing is really done. Otherwise the time would cover little more than
      // handing over the commands, and the rest could fall into the other scene's time.
      glFinish();
    });
  };
  std::vector<double> lists, floors;
  for (int frame = 0; frame < 110; ++frame) {
    double ms = timed(list, frame), lowest = timed(floor, frame);
    if (frame < 10) continue;  // don't count the times of the first frames, which still allocate memory
    lists.push_back(ms);
    floors.push_back(lowest);
  }
  std::printf("sprites %d list %.2f ms floor %.2f ms ratio %.2f\n", count, median(lists), median(floors),
              median(lists) / median(floors));
}

Figure sprites("sprites", [] {
  if (!App::open({.headless = true})) return;
  for (int count : {1000, 5000, 20000}) measure(count);
});

}  // namespace
