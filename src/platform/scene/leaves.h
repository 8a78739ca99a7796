#pragma once

#include <array>
#include <vector>

#include "platform/scene/display_object.h"
#include "platform/scene/painter.h"
#include "platform/time/juggler.h"

namespace platform {

class Texture;

/// These two functions convert between a kind of smoothing and its name: "none", "bilinear" or "trilinear".
Smoothing smoothingNamed(std::string_view name);
std::string_view nameOf(Smoothing smoothing);

/// A rectangle with a colour and an alpha for each corner. Corner 0 is at the top left, 1 at the top right, 2
/// at the bottom left, and 3 at the bottom right.
class Quad : public DisplayObject {
 public:
  Quad(double width, double height, std::uint32_t color = 0xFFFFFF);

  std::uint32_t color() const { return colors_[0] & 0xFFFFFF; }
  void color(std::uint32_t value);
  void setVertexColor(int corner, std::uint32_t color);
  void setVertexAlpha(int corner, double alpha);

  Rectangle localBounds() const override { return {0, 0, size_.x, size_.y}; }
  void render(Painter& painter) override;
  void set(Key key, const Value& value) override;
  Value get(Key key) const override;

 protected:
  void resize(double width, double height);
  bool isPlainRectangle() const override { return true; }

  Point size_;
  std::array<Vertex, 4> corners_;  ///< prepared for the painter

 private:
  std::array<std::uint32_t, 4> colors_;  ///< the corners' colours, with alpha in the highest byte
};

/// A picture. The colour tints it.
class Image : public Quad {
 public:
  explicit Image(Ref<Texture> texture);

  const Ref<Texture>& texture() const { return texture_; }
  /// Shows another texture. The image changes its size to that of the texture.
  virtual void texture(Ref<Texture> value);
  Smoothing smoothing() const { return smoothing_; }
  void smoothing(Smoothing value);
  /// Sets which point of the texture a corner shows, from 0, 0 to 1, 1. Corners 0 and 1 are at the top, 2 and
  /// 3 at the bottom.
  void setTexCoords(int corner, Point coords);
  /// Whether the image fills its rectangle completely. False, because a picture may have transparent parts.
  bool isPlainRectangle() const override { return false; }

  /// The smoothing that an image has until another one is set.
  static inline Smoothing defaultSmoothing = Smoothing::BILINEAR;

  void render(Painter& painter) override;
  void set(Key key, const Value& value) override;
  Value get(Key key) const override;

 protected:
  Ref<Texture> texture_;
  Smoothing smoothing_ = defaultSmoothing;
};

/// A sequence of pictures. It moves while it is in a juggler, and dispatches `completed()` after each pass.
class FrameClip : public Image, public Animatable {
 public:
  explicit FrameClip(std::vector<Ref<Texture>> textures, double fps = 12);

  void addFrameAt(int index, Ref<Texture> texture, double duration = -1);
  const Ref<Texture>& getFrameTexture(int index) const { return frames_[frame(index)].texture; }
  void setFrameDuration(int index, double seconds);

  int numFrames() const { return static_cast<int>(frames_.size()); }
  int currentFrame() const { return currentFrame_; }
  void currentFrame(int value);
  double totalTime() const;
  double fps() const { return fps_; }
  void fps(double value);
  bool loop() const { return loop_; }
  void loop(bool value) { loop_ = value; }
  bool isPlaying() const { return playing_; }
  bool isComplete() const;

  virtual void play();
  virtual void stop();  ///< stops the clip and returns to its first frame

  void advanceTime(double seconds) override;
  Object* asObject() override { return this; }
  void set(Key key, const Value& value) override;
  Value get(Key key) const override;

 private:
  struct Frame {
    Ref<Texture> texture;
    double duration;
  };
  std::size_t frame(int index) const;
  void show(int index);

  std::vector<Frame> frames_;
  double fps_;
  double time_ = 0;  ///< seconds since the clip's current picture appeared
  int currentFrame_ = 0;
  bool loop_ = true;
  bool playing_ = true;
};

}  // namespace platform
