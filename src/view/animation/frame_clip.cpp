/*
 * Extends the platform's frame clip with visibility, sound and transparent padding frames. `play`
 * shows the clip and starts its sound, and `stop` hides it again. The sound object is created on
 * the first request for it, and `set` routes property keys to the methods that callers can also
 * use directly.
 */
#include "view/animation/frame_clip.h"

#include <algorithm>

#include "qorbin/log/errors.h"
#include "view/animation/juggler.h"

namespace view {

namespace {

/// A transparent texture, which all clips use for their empty frames.
struct Clear : Object {
  static inline Singleton<Clear> ME;
  Ref<Texture> texture = Texture::fromBitmap("MorveskFrameClip.empty", make<Bitmap>(1, 1, true, 0));
};

}  // namespace

// With `blinkFrames` at 3, the clip gets three picture frames and then three empty ones. At 0 or
// below it still gets one picture frame, but no empty ones.
Ref<MorveskFrameClip> MorveskFrameClip::createBlinker(const Picture& picture, int blinkFrames) {
  auto clip = make<MorveskFrameClip>(
      std::vector<Ref<Texture>>(static_cast<std::size_t>(std::max(blinkFrames, 1)), picture.texture()));
  clip->addEmptyFrames(blinkFrames);
  return clip;
}

void MorveskFrameClip::play() {
  if (soundBean_) soundBean_->play();
  visible(true);
  currentFrame(0);
  FrameClip::play();
}

void MorveskFrameClip::stop() {
  if (soundBean_ && synchronousStop_) soundBean_->stop();
  visible(false);
  FrameClip::stop();
}

void MorveskFrameClip::moveToLastFrame() {
  currentFrame(std::max(0, numFrames() - 1));
  visible(true);
}

void MorveskFrameClip::nextFrame() {
  // Wraps around: in a clip of 10 frames, frame 9 is followed by frame 0. The clip must have at
  // least one frame.
  currentFrame((currentFrame() + 1) % numFrames());
  visible(true);
}

SoundBean& MorveskFrameClip::getSoundBean(bool unique, bool synchronousStop) {
  // `unique` counts only in the call that creates the sound object, whereas this flag is
  // overwritten by each call, even by the default false.
  synchronousStop_ = synchronousStop;
  if (!soundBean_) soundBean_ = unique ? make<UniqueSoundBean>() : make<SoundBean>();
  return *soundBean_;
}

void MorveskFrameClip::addEmptyFrame(double durationInSeconds, bool addAsFirstFrame) {
  addFrameAt(addAsFirstFrame ? 0 : numFrames(), Clear::ME->texture, durationInSeconds);
}

void MorveskFrameClip::addEmptyFrames(int numFrames, bool addIntheBeginning) {
  for (int i = 0; i < numFrames; ++i) addEmptyFrame(1 / fps(), addIntheBeginning);
}

void MorveskFrameClip::dispose() {
  carry.clear();
  soundBean_.reset();
  juggler->remove(this);
  FrameClip::dispose();
}

void MorveskFrameClip::set(Key key, const Value& value) {
  auto* list = value.list();
  switch (key) {
    case EMPTY_FRAMES_AT_HEAD:
      return addEmptyFrames(value.toInt(), true);
    case EMPTY_FRAME_AT_HEAD:
      return addEmptyFrame(value.toNumber(), true);
    case FRAME_DURATION:
      if (!list || list->size() != 2) throw MorveskError("frameDuration takes a frame and its seconds");
      return setFrameDuration(list->front().toInt(), list->back().toNumber());
    case SOUND_BEAN:
      if (!list) return getSoundBean().linkSound(value.toText());
      if (list->size() != 2) throw MorveskError("soundBean takes a sound and its delay");
      return getSoundBean().linkSound(list->front().toText(), list->back().toNumber());
    default:
      FrameClip::set(key, value);
  }
}

void DisposableFrameClip::dispose() {
  MorveskFrameClip::dispose();
  // The list holds the frames given to the constructor, so the transparent texture that all clips
  // share for padding is not freed here.
  for (const auto& texture : textures_) {
    if (texture) texture->dispose();
  }
}

}  // namespace view
