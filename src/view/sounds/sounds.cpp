/*
 * Plays effects and one music track from a map of sounds, in which an id leads to an entry with
 * the sound, its presets and its latest channels. An effect goes through `playFx` and `playSound`
 * to `Entry::play`. Music goes through `playMusic`, which also remembers the track so that the
 * switches can stop and resume it. The music volume lives in `volume_`, where a tween can change
 * it, and `applyVolume` carries it to the channel. A sound must be registered before it is played,
 * while its presets may come earlier.
 */
#include "view/sounds/sounds.h"

#include "domain/texts/locale_manager.h"
#include "platform/core/missing.h"
#include "platform/data/unicode.h"
#include "qorbin/log/utils.h"
#include "view/animation/juggler.h"
#include "view/assets/embed_class.h"

namespace view {

namespace {

constexpr SoundTransform SILENT{0, 0};

}  // namespace

// --- the registry

Sounds::Entry& Sounds::entry(const std::string& id) {
  // A new id first gets a null reference here, so it is filled at once. Other methods look entries
  // up with `find` and use them without a null check.
  auto& entry = sounds_[id];
  if (!entry) entry = make<Entry>();
  return *entry;
}

void Sounds::registerFromEmbed(const std::string& id, const EmbedClass& table) {
  // Create the sound before the id is stored. If this throws, neither `ids_` nor `sounds_` has
  // changed, and `SoundEmbeds` can go on with the next id.
  auto sound = make<Sound>(table.create(id));
  ids_.insert(id);
  registerFromSound(id, std::move(sound));
}

/// When a sound is registered again while it plays, its channel is kept. Otherwise nobody could stop it any
/// more.
void Sounds::registerFromSound(const std::string& id, Ref<Sound> sound) {
  auto& entry = this->entry(id);
  entry.sound = std::move(sound);
  if (playerVolumee_ < 1) entry.transform = SoundTransform{playerVolumee_, 0};
  // A track can be chosen while music is off, before it was ever played. `resumeMusic` gives up on
  // an entry without a channel, so this one lets `music(true)` start such a track.
  if (!entry.channel) entry.channel = make<SoundChannel>();
}

void Sounds::registerProps(const std::vector<std::string>& ids, int loops, Transform transform) {
  // The preset is stored with the player's factor of this moment: a volume of 0.4 at a factor of
  // 0.5 is kept as 0.2.
  transform = scaled(transform);
  for (const auto& id : ids) {
    entry(id).transform = transform;
    entry(id).loops = loops;
  }
}

// Presets go together with the sound. A track that is playing can still be stopped, because
// `musicPlaying_` has its own reference to the entry.
void Sounds::unregister(const std::string& id) {
  ids_.erase(id);
  sounds_.erase(id);
  musicExceptions_.erase(id);
}

std::string Sounds::toString() const {
  std::string text;
  for (const auto& id : ids_) text += id + "=>" + id + (sounds_.contains(id) ? " [LOADED]" : "") + "\n";
  return text;
}

std::string Sounds::locale() const {
  return upperCase(LocaleManager::ME->resolveVoiceLocale().languageRoot()) + "_";
}

// At a factor of 1 or more a missing transform stays missing, so the caller can fall back to a
// preset. Below 1 the result always has a value: 0.8 at a factor of 0.5 gives 0.4, with the pan
// unchanged.
Sounds::Transform Sounds::scaled(Transform transform) const {
  if (playerVolumee_ >= 1) return transform;
  auto value = transform.value_or(SoundTransform());
  value.volume *= playerVolumee_;
  return value;
}

// The caller must hold a reference to the entry, because the callback may unregister the sound.
// Without a sound the callback is not called.
Ref<SoundChannel> Sounds::Entry::play(const Started& callback, int loops, const Transform& given,
                                      const std::string& id) {
  if (!sound) {
    Utils::log("/********** sound not set:" + id + " ********/");
    return nullptr;
  }
  auto preset = transform.value_or(SoundTransform());
  channel = sound->play(loops ? loops : this->loops, given.value_or(preset));
  callback(channel);
  return channel;
}

// --- effects

void Sounds::playFx(const std::string& id, Started callback, int loops, Transform transform,
                    const std::string& category) {
  if (id.empty()) throw MorveskError("no id");
  // Also start a loop while effects are off, but without sound. The player may switch them on before it
  // stops.
  if (fxEnabled_ || isLoop(id, loops)) playSound(id, callback, loops, transform, category);
}

// Loops given in the call win over the preset: 1 is no loop even when the preset is `LOOP`, and 0
// asks the preset.
bool Sounds::isLoop(const std::string& id, int loops) const {
  auto found = sounds_.find(id);
  return loops == LOOP || (loops == 0 && found != sounds_.end() && found->second->loops == LOOP);
}

void Sounds::playSound(const std::string& id, const Started& callback, int loops, Transform transform,
                       const std::string& category) {
  // `insert` both checks and claims the category. When "A" and "B" share a category, "B" is
  // dropped if "A" came first in this frame. The test of `muted_` comes first, so a muted call
  // claims nothing.
  if (muted_ || !startedThisFrame_.insert(category.empty() ? id : category).second) return;
  auto found = sounds_.find(id);
  if (found == sounds_.end()) {
    Missing::note(Missing::SOUND, id);
    return Utils::log("/******** missing sound " + id + " ********/");
  }
  auto entry = found->second;  // keeps the sound alive, because the callback may unregister it
  // Remembered even while effects are off, because `fx(true)` gives this volume to the silent
  // channel.
  entry->effectTransform = scaled(transform).value_or(entry->transform.value_or(SoundTransform()));
  entry->effect = entry->play(callback, loops, fxEnabled_ ? entry->effectTransform : SILENT, id);
}

void Sounds::playFxDelay(const std::string& id, double delay, Started callback, int loops,
                         Transform transform, const std::string& category) {
  playFx(id, std::move(callback), loops, transform, category);
  // The id is captured by value, since the caller's string may be gone when the delay is over.
  juggler->delayCall({this, [this, id] { stopFx(id); }}, delay);
}

void Sounds::stopFx(const std::string& id) {
  auto found = sounds_.find(id);
  if (found == sounds_.end()) return;
  // Forget the channel before stopping it, so that a second call finds nothing to stop.
  auto channel = std::exchange(found->second->effect, nullptr);
  if (!channel) return;
  juggler->removeTweens(channel);
  channel->stop();
}

bool Sounds::fxIsPlaying(const std::string& id) const {
  auto found = sounds_.find(id);
  return found != sounds_.end() && found->second->effect && found->second->effect->sounding();
}

void Sounds::stopAllSounds() {
  // Goes through a copy, so `sounds_` may change while the effects are being stopped.
  for (const auto& [id, entry] : std::map(sounds_)) stopFx(id);
  stopMusic();
}

// --- music

bool Sounds::playMusic(const std::string& id, Started callback, int loops, Transform musicSndTransform,
                       bool gamePlaying) {
  if (muted_) return false;
  // A fade-out must end before the new track is stored, or its end would stop the new track.
  endFade();
  currentMusicID_ = id;
  gamePlaying_ = gamePlaying;
  if (musicPlaying_ && musicPlaying_->channel) {
    juggler->removeTweens(musicPlaying_->channel.get());
    musicPlaying_->channel->stop();
  }
  auto found = sounds_.find(id);
  if (found == sounds_.end() || !found->second->sound) {
    Missing::note(Missing::SOUND, id);
    Utils::log("/********* missing sound " + id + " *********/");
    return false;
  }
  musicPlaying_ = found->second;
  // The track is now chosen but silent. `music(true)` can start it later through `resumeMusic`.
  if (!musicEnabled_) return true;
  // keeps the track alive, because the callback may start another one in its place
  auto entry = musicPlaying_;
  entry->play(callback, loops, scaled(musicSndTransform), id);
  // The music volume replaces the transform with which the track was started, and the pan becomes
  // 0.
  applyVolume();
  return true;
}

void Sounds::returnToMusic(const std::string& id) {
  auto found = sounds_.find(id);
  bool there = found != sounds_.end() && found->second->sound;
  if (there) {
    playMusic(id, {}, LOOP);
  } else {
    stopMusic();
  }
}

void Sounds::resumeMusic() {
  try {
    // A track that is fading out is meant to end, so it is stopped here and not started again.
    if (fading_) return endFade();
    if (!musicPlaying_ || !musicPlaying_->channel) return;
    auto& entry = *musicPlaying_;
    if (!musicEnabled_ || muted_) return entry.channel->stop();
    // If "intro" has the exception "loop", "loop" is played and becomes the current id. The next
    // resume then looks for an exception of "loop".
    if (auto other = musicExceptions_.find(currentMusicID_); other != musicExceptions_.end()) {
      playMusic(std::string(other->second), {}, LOOP, entry.transform);
      return;
    }
    entry.channel->stop();
    // `play` is called with 0 loops below and so takes this value. A resumed track loops from now
    // on, however it was started.
    entry.loops = LOOP;
    entry.play({}, 0, {}, currentMusicID_);
    applyVolume();
  } catch (const std::exception& error) {
    Utils::log("musicEnabled: " + logText(musicEnabled_), "musicSoundPlaying: " + currentMusicID_, error);
  }
}

void Sounds::stopMusic(bool fadeOut, bool gamePlaying) {
  endFade();
  juggler->removeTweens(volume_);
  volume_->value = wantedMusicVolume();
  gamePlaying_ = gamePlaying;
  // The id is cleared at once, so `getCurrentMusicId` gives "" already during the fade-out.
  currentMusicID_.clear();
  if (!fadeOut || !musicSounds()) return dropMusic();
  fading_ = true;
  tweenVolume(0, 1, {this, &Sounds::endFade});
}

/// Ends a fade-out: stops the track, and restores the volume for the next one.
void Sounds::endFade() {
  // Does nothing outside a fade-out, so callers need not check. The flag is cleared first, and the
  // volume must be set again because the tween leaves it at or near 0.
  if (!std::exchange(fading_, false)) return;
  juggler->removeTweens(volume_);
  volume_->value = wantedMusicVolume();
  dropMusic();
}

void Sounds::dropMusic() {
  if (auto entry = std::exchange(musicPlaying_, nullptr); entry && entry->channel) entry->channel->stop();
}

double Sounds::wantedMusicVolume() const {
  // Factors of 1 or more, such as the initial 1.0001, count as full volume. A music volume of 0.6
  // at a factor of 0.5 gives 0.3.
  return playerVolumee_ < 1 ? currentMusicVolume_ * playerVolumee_ : currentMusicVolume_;
}

void Sounds::setMusicVolume(double volume, double transitionDuration, Callback<> callback) {
  juggler->removeTweens(volume_);
  // Calls off a fade-out: the track plays on, at the new volume.
  fading_ = false;
  currentMusicVolume_ = volume;
  double wanted = wantedMusicVolume();
  bool changes = musicSounds() && musicPlaying_->channel->transform().volume != wanted;
  if (changes && transitionDuration > 0) return tweenVolume(wanted, transitionDuration, std::move(callback));
  volume_->value = wanted;
  if (changes) applyVolume();
}

void Sounds::tweenVolume(double to, double seconds, Callback<> complete) {
  auto done = [complete] { complete(); };
  // The tween changes only the number in `volume_`. Each update needs `applyVolume` to make the
  // change heard.
  juggler->tween(volume_, seconds,
                 {{VALUE, to}, {ON_UPDATE, {this, &Sounds::applyVolume}}, {ON_COMPLETE, {this, done}}});
}

void Sounds::applyVolume() {
  if (!musicPlaying_ || !musicPlaying_->channel) return;
  musicPlaying_->transform = SoundTransform{volume_->value, 0};
  musicPlaying_->channel->transform(*musicPlaying_->transform);
}

void Sounds::VolumeTicket::set(Key key, const Value& to) {
  if (key != VALUE) return Object::set(key, to);
  value = to.toNumber();
}

Value Sounds::VolumeTicket::get(Key key) const { return key == VALUE ? Value(value) : Object::get(key); }

// Includes the player's factor, unlike `currentMusicVolume_`. It is 0 while music is off or no
// track has a channel.
double Sounds::getMusicVolume() const {
  return musicSounds() && musicPlaying_->transform ? musicPlaying_->transform->volume : 0;
}

std::string Sounds::getCurrentMusicId() const {
  auto other = musicExceptions_.find(currentMusicID_);
  return other == musicExceptions_.end() ? currentMusicID_ : other->second;
}

Ref<SoundChannel> Sounds::getSoundChannel() const { return musicPlaying_ ? musicPlaying_->channel : nullptr; }
Ref<Sound> Sounds::getSound() const { return musicPlaying_ ? musicPlaying_->sound : nullptr; }

// --- switches

void Sounds::music(bool on) {
  musicEnabled_ = on;
  // While `gamePlaying_` is set, only the switch changes, and the current track is neither stopped
  // nor restarted.
  if (!gamePlaying_) resumeMusic();
}

/// Effects that are playing now go on without sound while the switch is off. Those in a loop, such as a
/// turning wheel, may last longer than that.
void Sounds::fx(bool on) {
  fxEnabled_ = on;
  for (const auto& [id, entry] : sounds_) {
    if (entry->effect) entry->effect->transform(on ? entry->effectTransform : SILENT);
  }
}

void Sounds::muteSounds() {
  muted_ = true;
  // `musicPlaying_` is kept, so `unmuteSounds` can start the track again.
  if (musicPlaying_ && musicPlaying_->channel) musicPlaying_->channel->stop();
}

void Sounds::unmuteSounds() {
  muted_ = false;
  resumeMusic();
}

void Sounds::playerVolume(double value) {
  playerVolumee_ = value;
  // set this even when no track plays: a track that is resumed later starts at this volume
  volume_->value = wantedMusicVolume();
  if (!musicPlaying_ || !musicPlaying_->channel) return;
  musicPlaying_->transform = SoundTransform{value * currentMusicVolume_, 0};
  musicPlaying_->channel->transform(*musicPlaying_->transform);
}

// --- packs of sounds

void SoundEmbeds::registerFromClass(const std::string& key, const EmbedClass* table) {
  if (!table) return;
  auto& ids = hash_[key];
  for (const auto& id : table->members()) {
    try {
      Sounds::ME->registerFromEmbed(id, *table);
      // Added only after the registration succeeded, so a sound that failed does not belong to the
      // group.
      ids.push_back(id);
    } catch (const std::exception& error) {
      Utils::log("*** missing sound " + id + "/" + table->name() + " ***", error);
    }
  }
}

void SoundEmbeds::registerFromSound(const std::string& key, const std::string& id, Ref<Sound> sound) {
  for (const auto& [other, ids] : hash_) {
    // The same group may replace its own sound. An id of another group is left alone, because
    // disposing of either group would remove it for both.
    if (other != key && std::ranges::count(ids, id)) return;
  }
  Sounds::ME->registerFromSound(id, std::move(sound));
  hash_[key].push_back(id);
}

void SoundEmbeds::dispose(const std::string& key) {
  // Takes the group out of the map first, so an unknown key or a second call does nothing.
  auto ids = hash_.extract(key);
  if (ids.empty()) return;
  for (const auto& id : ids.mapped()) Sounds::ME->unregister(id);
}

}  // namespace view
