/*
 * Plays a row of textures, each shown for its own duration, as one image. `advanceTime` adds the
 * elapsed seconds to `time_`, walks over the frames that have run out, and then shows only the
 * last one it reaches. `time_` counts from the start of the current frame, so jumping to a frame
 * resets it. Index checks go through `frame()`, which throws for a frame that does not exist.
 */
#include <algorithm>
#include <numeric>

#include "platform/scene/leaves.h"
#include "platform/texture/texture.h"
#include "platform/time/tolerance.h"

namespace platform {

namespace {

const Ref<Texture>& firstOf(const std::vector<Ref<Texture>>& textures) {
  if (textures.empty()) throw Error("a frame clip needs a frame");
  return textures.front();
}

double checked(double fps) {
  if (!(fps > 0)) throw Error("a frame clip needs a frame rate above 0");
  return fps;
}

}  // namespace

FrameClip::FrameClip(std::vector<Ref<Texture>> textures, double fps)
    : Image(firstOf(textures)), fps_(checked(fps)) {
  frames_.reserve(textures.size());
  for (auto& texture : textures) frames_.push_back({std::move(texture), 1 / fps});
}

std::size_t FrameClip::frame(int index) const {
  if (index < 0 || index >= numFrames()) throw Error("there is no frame " + std::to_string(index));
  return static_cast<std::size_t>(index);
}

// The current index stays the same, so a frame inserted at or before it changes which picture is
// shown. `show` brings the image in line. A negative duration means one frame at the current rate.
void FrameClip::addFrameAt(int index, Ref<Texture> texture, double duration) {
  if (index < 0 || index > numFrames()) throw Error("there is no place for a frame " + std::to_string(index));
  if (!texture) throw Error("a frame needs a texture");
  frames_.insert(frames_.begin() + index, {std::move(texture), duration < 0 ? 1 / fps_ : duration});
  show(currentFrame_);
}

void FrameClip::setFrameDuration(int index, double seconds) { frames_[frame(index)].duration = seconds; }

void FrameClip::show(int index) {
  currentFrame_ = index;
  texture(frames_[frame(index)].texture);
}

void FrameClip::currentFrame(int value) {
  show(static_cast<int>(frame(value)));
  time_ = 0;
}

double FrameClip::totalTime() const {
  return std::accumulate(frames_.begin(), frames_.end(), 0.0,
                         [](double sum, const Frame& frame) { return sum + frame.duration; });
}

// Scales `time_` together with the durations, so the current frame keeps its progress. From 12 to
// 24 the factor is 0.5, and a frame that was half over is still half over.
void FrameClip::fps(double value) {
  double factor = fps_ / checked(value);
  for (auto& frame : frames_) frame.duration *= factor;
  time_ *= factor;
  fps_ = value;
}

bool FrameClip::isComplete() const {
  return !loop_ && currentFrame_ == numFrames() - 1 && time_ >= frames_.back().duration;
}

void FrameClip::play() { playing_ = true; }

void FrameClip::stop() {
  playing_ = false;
  currentFrame(0);
}

void FrameClip::advanceTime(double seconds) {
  Juggler* home = holder();
  for (double left = seconds; playing_ && !isComplete() && holder() == home;) {
    // Without this, a loop with no duration would run through passes forever, since a pass would
    // use up no time.
    if (loop_ && totalTime() < 0.001) return;
    time_ += std::exchange(left, 0);
    int next = currentFrame_;
    bool passOver = false;
    // With three frames of 0.1 s, starting at 0, a step of 0.25 leaves 0.15 after the first and
    // 0.05 after the second, so the third is shown.
    while (!passOver && time_ >= frames_[frame(next)].duration - TOLERANCE) {
      double duration = frames_[frame(next)].duration, rest = std::max(time_ - duration, 0.0);
      passOver = next + 1 == numFrames();
      if (!passOver) {
        ++next;
        time_ = rest;
      } else if (loop_) {
        next = 0;
        time_ = 0;
        left = rest;
      } else {
        // Sets the time to exactly the duration, since `isComplete` compares without a tolerance.
        time_ = duration;
      }
    }
    if (next != currentFrame_) show(next);
    if (!passOver) return;
    tellCompleted();  // a listener may stop or dispose of the clip, so the loop checks that before it goes on
    if (left == 0) return;
  }
}

void FrameClip::set(Key key, const Value& value) {
  switch (key) {
    case Key::FPS:
      return fps(value.toNumber());
    case Key::CURRENT_FRAME:
      return currentFrame(value.toInt());
    case Key::LOOP:
      return loop(value.toBoolean());
    default:
      Image::set(key, value);
  }
}

Value FrameClip::get(Key key) const {
  switch (key) {
    case Key::FPS:
      return fps_;
    case Key::CURRENT_FRAME:
      return currentFrame_;
    case Key::LOOP:
      return loop_;
    default:
      return Image::get(key);
  }
}

}  // namespace platform
