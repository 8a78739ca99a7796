#pragma once

namespace platform::shaders {

// All numbers have full precision, even colours. With less, software that draws in place of a graphics card
// takes a fifth longer, because it converts them back and forth.

/// Places the corners of quads. They come in pixels. `frame` holds the scale and the offset that convert them
/// to OpenGL's range, -1 to 1.
inline constexpr char corners[] = R"(#version 300 es
uniform vec4 frame;
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 coords;
layout(location = 2) in vec4 color;
out highp vec2 at;
out highp vec4 tint;
void main() {
  gl_Position = vec4(place * frame.xy + frame.zw, 0, 1);
  at = coords;
  tint = color;
})";

/// Draws quads with and without a texture, so that both can share a draw call. Quads without one are
/// recognised by their texture coordinates, which are below -1000.
inline constexpr char picture[] = R"(#version 300 es
uniform highp sampler2D picture;
in highp vec2 at;
in highp vec4 tint;
out highp vec4 pixel;
void main() {
  highp vec4 found = texture(picture, at);
  pixel = (at.x < -1000.0 ? vec4(1) : found) * tint;
})";

/// Draws quads without a texture. On software that draws in place of a graphics card, this takes a third of
/// the time.
inline constexpr char color[] = R"(#version 300 es
in highp vec4 tint;
out highp vec4 pixel;
void main() { pixel = tint; })";

/// For masks. A pixel belongs to the mask if it is at least half opaque, whatever its colour.
inline constexpr char mask[] = R"(#version 300 es
uniform highp sampler2D picture;
in highp vec2 at;
in highp vec4 tint;
out highp vec4 pixel;
void main() {
  if (at.x >= -1000.0 && texture(picture, at).a < 0.5) discard;
  pixel = vec4(0);
})";

/// Blurs along one direction. `reach` is the size of the blur in pixels, and `stride` the step from one pixel
/// to the next in texture coordinates.
inline constexpr char blur[] = R"(#version 300 es
precision highp float;
uniform sampler2D picture;
uniform vec2 stride;
uniform float reach;
in vec2 at;
out vec4 pixel;
void main() {
  float last = ceil(reach);
  float narrow = 2.0 / max(reach * reach, 0.01);
  vec4 sum = vec4(0);
  float weights = 0.0;
  for (float i = -last; i <= last; i += 1.0) {
    float weight = exp(-i * i * narrow);
    sum += texture(picture, at + stride * i) * weight;
    weights += weight;
  }
  pixel = sum / weights;
})";

/// Adds brightness, and then mixes in the colour as strongly as its alpha says.
inline constexpr char tint[] = R"(#version 300 es
precision highp float;
uniform sampler2D picture;
uniform float amount;
uniform vec4 color;
in vec2 at;
out vec4 pixel;
void main() {
  vec4 found = texture(picture, at);
  vec3 bright = clamp(found.rgb + amount * found.a, 0.0, found.a);
  float light = dot(bright, vec3(0.299, 0.587, 0.114));
  pixel = vec4(bright * (1.0 - color.a) + light * color.rgb, found.a);
})";

/// Draws a picture with a glow or a shadow behind it: a blurred copy of the picture in a single colour.
inline constexpr char underlay[] = R"(#version 300 es
precision highp float;
uniform sampler2D picture;
uniform sampler2D shape;
uniform vec2 stride;
uniform float amount;
uniform vec4 color;
in vec2 at;
out vec4 pixel;
void main() {
  vec4 found = texture(picture, at);
  pixel = found + color * min(texture(shape, at - stride).a * amount, 1.0) * (1.0 - found.a);
})";

/// Draws a picture with the blend mode "mask": OpenGL multiplies the target's pixels with the picture's
/// alpha. So the target keeps only what the picture covers.
inline constexpr char plain[] = R"(#version 300 es
precision highp float;
uniform sampler2D picture;
in vec2 at;
out vec4 pixel;
void main() { pixel = texture(picture, at); })";

// --- meshes

/// Places the corners of a solid. `eye` holds four numbers: the horizontal and the vertical scale, the
/// viewer's distance from the picture, and how far the corners are moved outwards to draw an outline. y is
/// inverted, because OpenGL begins a texture with the bottom row, but the game with the top row.
inline constexpr char meshCorners[] = R"(#version 300 es
uniform highp vec4 eye;
layout(location = 0) in highp vec3 place;
layout(location = 1) in highp vec3 facing;
layout(location = 2) in highp vec2 coords;
layout(location = 3) in highp vec4 row0;
layout(location = 4) in highp vec4 row1;
layout(location = 5) in highp vec4 row2;
layout(location = 6) in highp float strength;
out highp vec2 at;
out highp vec3 normal;
out highp vec3 spot;
out highp float power;
const highp float NEAR = 20.0, FAR = 10000.0;
void main() {
  highp vec4 corner = vec4(place + facing * eye.w, 1);
  spot = vec3(dot(row0, corner), dot(row1, corner), dot(row2, corner)) + vec3(0, 0, eye.z);
  normal = vec3(dot(row0.xyz, facing), dot(row1.xyz, facing), dot(row2.xyz, facing));
  at = coords;
  power = strength;
  gl_Position = vec4(spot.x * eye.x, -spot.y * eye.y,
                     (spot.z * (FAR + NEAR) - 2.0 * FAR * NEAR) / (FAR - NEAR), spot.z);
})";

/// Colours the surface of a solid object. The light comes from the upper left, in front of the picture.
inline constexpr char meshSurface[] = R"(#version 300 es
precision highp float;
uniform sampler2D picture;
uniform vec3 shade;
uniform vec4 glint;
in vec2 at;
in vec3 normal;
in vec3 spot;
out vec4 pixel;
const vec3 SUN = vec3(-0.42, 0.62, -0.66);
void main() {
  vec3 facing = normalize(normal);
  float lit = smoothstep(-0.3, 0.7, dot(facing, SUN));
  float mirrored = max(dot(facing, normalize(SUN - normalize(spot))), 0.0);
  pixel = vec4(texture(picture, at).rgb * mix(shade, vec3(1), lit) + glint.rgb * pow(mirrored, glint.a), 1);
})";

inline constexpr char meshLine[] = R"(#version 300 es
precision highp float;
uniform vec3 line;
out vec4 pixel;
void main() { pixel = vec4(line, 1); })";

/// Draws a light: adds its colours to those behind it. An alpha of 0 has this effect, because the colours are
/// premultiplied.
inline constexpr char meshLight[] = R"(#version 300 es
precision highp float;
uniform sampler2D picture;
in vec2 at;
in float power;
out vec4 pixel;
void main() { pixel = vec4(texture(picture, at).rgb * power, 0); })";

/// Fills the whole target with one triangle, which reaches beyond it.
inline constexpr char everywhere[] = R"(#version 310 es
void main() { gl_Position = vec4(vec2(gl_VertexID & 1, gl_VertexID >> 1) * 4.0 - 1.0, 0, 1); })";

/// Gives each pixel the mean of its samples, so that edges are smooth.
inline constexpr char meanOfSamples[] = R"(#version 310 es
precision highp float;
uniform highp sampler2DMS samples;
out vec4 pixel;
void main() {
  ivec2 at = ivec2(gl_FragCoord.xy);
  pixel = (texelFetch(samples, at, 0) + texelFetch(samples, at, 1) + texelFetch(samples, at, 2) +
           texelFetch(samples, at, 3)) / 4.0;
})";

}  // namespace platform::shaders
