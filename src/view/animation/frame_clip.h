#pragma once

#include "view/images/image.h"
#include "view/sounds/sound_bean.h"

namespace view {

/// A sequence of pictures, usually 30 a second. It is visible only while it plays, and always starts with its
/// first frame.
class MorveskFrameClip : public FrameClip {
 public:
  explicit MorveskFrameClip(const Pictures& frames, int fps = 0)
      : FrameClip(frames.textures(), fps > 0 ? fps : 30) {}
  /// A clip that shows the picture for `blinkFrames` frames, and then nothing for the same time.
  static Ref<MorveskFrameClip> createBlinker(const Picture& picture, int blinkFrames);

  void play() override;
  void stop() override;
  void moveToFirstFrame() { currentFrame(0); }
  void moveToLastFrame();
  void nextFrame();

  /// The sound that starts with the clip. With `synchronousStop` it also ends with the clip.
  SoundBean& getSoundBean(bool unique = false, bool synchronousStop = false);

  void addEmptyFrame(double durationInSeconds, bool addAsFirstFrame = false);
  void addEmptyFrames(int numFrames, bool addIntheBeginning = false);

  bool isDisposed() const { return disposed_; }
  void dispose() override;
  /// Sets a property, such as a sound that plays with the clip: `{SOUND_BEAN, "ring"}`.
  /// `{EMPTY_FRAMES_AT_HEAD, 5}` adds five empty frames at the start, and `{EMPTY_FRAME_AT_HEAD, 0.5}` adds
  /// one that lasts half a second. FRAME_DURATION takes a frame's index and its duration in seconds.
  void set(Key key, const Value& value) override;

  std::vector<Value> carry;  ///< values that the caller wants to keep with the clip

 private:
  Ref<SoundBean> soundBean_;
  bool synchronousStop_ = false;
};

/// A sequence of pictures that frees its textures when it is disposed of.
class DisposableFrameClip : public MorveskFrameClip {
 public:
  explicit DisposableFrameClip(const Pictures& frames)
      : MorveskFrameClip(frames), textures_(frames.textures()) {}
  void dispose() override;

 private:
  std::vector<Ref<Texture>> textures_;
};

}  // namespace view
