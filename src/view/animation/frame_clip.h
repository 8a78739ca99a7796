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
  /// A property list can also set EMPTY_FRAMES_AT_HEAD (a count), EMPTY_FRAME_AT_HEAD (seconds),
  /// FRAME_DURATION (a frame and its seconds) and SOUND_BEAN (a sound, or a sound and its delay in seconds).
  void set(Key key, const Value& value) override;

  std::vector<Value> carry;  ///< values that the caller wants to keep with the clip

 private:
  Ref<SoundBean> soundBean_;
  bool synchronousStop_ = false;
};

/// A frame clip that owns its textures.
class DisposableFrameClip : public MorveskFrameClip {
 public:
  explicit DisposableFrameClip(const Pictures& frames)
      : MorveskFrameClip(frames), textures_(frames.textures()) {}
  void dispose() override;

 private:
  std::vector<Ref<Texture>> textures_;
};

}  // namespace view
