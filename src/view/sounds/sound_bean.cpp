/*
 * Plays sounds after a delay and lets clips share one bean for each sound id. `play` schedules
 * `start`, which asks for the sound and receives its channel by callback, so `stop` handles both
 * the waiting call and the channel. `UniqueSoundBean` passes its calls on to the shared bean.
 */
#include "view/sounds/sound_bean.h"

#include "qorbin/log/errors.h"
#include "view/animation/juggler.h"

namespace view {

namespace {
struct UniqueBeans : Object {
  static inline Singleton<UniqueBeans> ME;
  std::map<std::string, Ref<SoundBean>> byId;
};
}  // namespace

void SoundBean::linkSound(const std::string& id, double delayInSeconds, int loops) {
  if (!id_.empty()) throw MorveskError("no id");
  id_ = id;
  delayInSeconds_ = delayInSeconds;
  loops_ = loops;
}

void SoundBean::start() {
  // The call has fired; if it stayed here, `playUnique` would think that the sound still waits.
  scheduled_.reset();
  Sounds::ME->playFx(id_, {this, [this](const Ref<SoundChannel>& channel) { soundChannel_ = channel; }},
                     loops_);
}

void SoundBean::play() {
  stop();
  if (!id_.empty()) scheduled_ = juggler->delayCall({this, &SoundBean::start}, delayInSeconds_);
}

void SoundBean::stop() {
  if (auto call = std::exchange(scheduled_, nullptr)) juggler->remove(call);
  if (auto channel = std::exchange(soundChannel_, nullptr)) channel->stop();
}

void SoundBean::playUnique() {
  // `soundChannel_` stays set after the sound has ended, so `sounding()` must be asked too.
  if (!scheduled_ && !(soundChannel_ && soundChannel_->sounding())) play();
}

void UniqueSoundBean::linkSound(const std::string& id, double delayInSeconds, int loops) {
  id_ = id;
  auto& bean = UniqueBeans::ME->byId[id];
  // The first link decides: after a delay of 0.5, a second link with 2 keeps 0.5.
  if (!bean) {
    bean = make<SoundBean>();
    bean->linkSound(id, delayInSeconds, loops);
  }
  myUniqueBean_ = bean;
}

void UniqueSoundBean::unlinkSound() { throw MorveskError("override"); }
void UniqueSoundBean::play() { shared().playUnique(); }
void UniqueSoundBean::stop() { shared().stop(); }

SoundBean& UniqueSoundBean::shared() const {
  if (!myUniqueBean_) throw MorveskError("no myUniqueBean");
  return *myUniqueBean_;
}

}  // namespace view
